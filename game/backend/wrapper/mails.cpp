// The player's mailbox. A mail that was taken goes to the trash at once and stays there until the backend lists it no
// more, so that nothing is taken twice.
#include "game/backend/client/mail.h"

#include <algorithm>

#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/cache.h"
#include "game/backend/wrapper/work.h"
#include "game/core/event_system.h"

using backend_work::CodeOf;
using backend_work::Log;
using backend_work::LogError;
using HaldorDefine::EmailData;
using HaldorDefine::EmailType;

namespace {

// Every kind that has a list. KeepMails and CompleteEmail walk this table, and Convert refuses
// what is not in it, so a new kind of mail must be added here as well as to the enum.
constexpr EmailType kTypes[] = {EmailType::Normal,     EmailType::LevelUp,      EmailType::FeedbackAward,
                                EmailType::GameNotify, EmailType::TeamGiveLife, EmailType::Trash};

struct EmailList {
  std::vector<EmailData> Emails;
  void Members(auto& member) { member("Emails", Emails); }
};

// The enum's number is part of the key, "EmailCache_999" for the trash, so changing a number
// orphans what was cached under it.
std::string CacheOf(EmailType type) { return "EmailCache_" + std::to_string(static_cast<int>(type)); }

bool Holds(const std::vector<EmailData>& mails, const std::string& id) {
  return std::any_of(mails.begin(), mails.end(), [&](const EmailData& mail) { return mail.Id == id; });
}

// None for a kind that the game does not know.
std::optional<EmailData> Convert(const UserEmail& mail) {
  EmailData data{mail.id.value_or(""), static_cast<EmailType>(mail.category), {}};
  // Trash is in kTypes but is the game's own mark. A mail that arrived with 999 as its category
  // would otherwise count as already taken.
  if (data.Type == EmailType::Trash || std::find(std::begin(kTypes), std::end(kTypes), data.Type) == std::end(kTypes)) {
    Log("非法的邮件类型:{0}", mail.category);
    return std::nullopt;
  }
  const std::string content = mail.content.value_or("");
  // Unreadable content does not cost the player the mail; it just stays without a nickname.
  if (data.Type == EmailType::TeamGiveLife && !json_record::FromJson(content, &data.TeamGiveLifeData)) {
    LogError("解析社团生命赠送信息失败:{0}", content);
  }
  return data;
}

}  // namespace

// The cache is read on the first request for a kind; try_emplace reports whether the list is new.
// After that the list in memory counts, and SetMails keeps the cache in step.
std::vector<EmailData>& Orvane_BackendMgr::MailsOf(EmailType type) {
  auto [mails, unread] = mails_.try_emplace(type);
  if (unread) {
    EmailList cached;
    backend_cache::Load(CacheOf(type), &cached);
    mails->second = std::move(cached.Emails);
  }
  return mails->second;
}

const std::vector<EmailData>& Orvane_BackendMgr::GetEmailListByType(EmailType type) { return MailsOf(type); }
int Orvane_BackendMgr::GetMailCount(EmailType type) { return static_cast<int>(MailsOf(type).size()); }

// Only what changed.
void Orvane_BackendMgr::SetMails(EmailType type, std::vector<EmailData> mails) {
  std::vector<EmailData>& old = MailsOf(type);
  // Equal lists end here, so a query that brings nothing new writes no cache.
  if (old == mails) return;
  old = std::move(mails);
  backend_cache::Save(CacheOf(type), EmailList{old});
}

engine::Task Orvane_BackendMgr::QueryEmail(bool showWaiting) { return backend_work::Start(AskMails(), showWaiting); }

engine::Task Orvane_BackendMgr::AskMails() {
  // Numbers the queries so that just the latest may change the lists. If query 2 starts before the
  // answer to 1 is in, asked is 1 and mails_asked_ is 2, and answer 1 is not kept.
  const int asked = ++mails_asked_;
  Log("开始查询邮件");
  co_await GetUserId();
  bool success = false;
  if (HasLogin()) {
    auto reply = HaldorSdk::EmailQuery(UserId());
    co_await reply;
    success = CodeOf(reply, "EmailQuery") == 200;
    if (success && asked == mails_asked_) KeepMails(*reply.Value());  // an overtaken answer may list what is gone
  }
  if (success) ZEventSystem::Dispatch(bw_OnRefreshFreeLife);
}

void Orvane_BackendMgr::KeepMails(const Res_EmailQuery& reply) {
  std::map<EmailType, std::vector<EmailData>> mails;
  for (const UserEmail& raw : reply.userEmailsList.value_or(std::vector<UserEmail>())) {
    std::optional<EmailData> mail = Convert(raw);
    if (!mail) continue;
    // Looks into the trash as it was before this answer, since the new lists are stored only after
    // the loop.
    const bool taken = Holds(MailsOf(EmailType::Trash), mail->Id);
    // The backend still lists a mail that was taken here, so it is told again. The data given the
    // first time is not kept with the mail, hence the empty text.
    if (taken) backend_work::Start(SendMailTaken(mail->Id, ""), false);
    mails[taken ? EmailType::Trash : mail->Type].push_back(std::move(*mail));
  }
  // Goes through all kinds, not just those in the answer: mails[type] makes an empty list for a
  // missing one, which clears it. In the same way the trash sheds what is no longer listed.
  for (EmailType type : kTypes) SetMails(type, std::move(mails[type]));
}

engine::Task Orvane_BackendMgr::CompleteEmail(std::string emailId, const std::string& data, bool showWaiting) {
  Log("完成邮件，Id:{0} data:{1}", emailId, data);
  // A copy, because SetMails compares with the stored list; adding to that list directly would
  // make both equal and skip the save.
  std::vector<EmailData> trash = MailsOf(EmailType::Trash);
  for (EmailType type : kTypes) {
    if (type == EmailType::Trash) continue;
    std::vector<EmailData> rest;
    for (const EmailData& mail : MailsOf(type)) (mail.Id == emailId ? trash : rest).push_back(mail);
    SetMails(type, std::move(rest));
  }
  SetMails(EmailType::Trash, std::move(trash));
  // The lists have changed already, so the event goes out without waiting for the backend. If the
  // request fails, the mail stays in the trash and KeepMails sends it again when it is next
  // listed.
  engine::Task wait = backend_work::Start(SendMailTaken(emailId, data), showWaiting);
  ZEventSystem::Dispatch(bw_OnRefreshFreeLife);
  return wait;
}

// Takes its texts by value, since it runs on after the caller's strings may be gone.
engine::Task Orvane_BackendMgr::SendMailTaken(std::string id, std::string data) {
  backend_work::ChangeTurn turn;
  co_await turn.Mine();
  co_await GetUserId();
  if (!HasLogin()) co_return;
  auto reply = HaldorSdk::EmailComplete(UserId(), id, data);
  co_await reply;
  if (CodeOf(reply, "EmailComplete") == 200) Log("完成邮件成功");
}
