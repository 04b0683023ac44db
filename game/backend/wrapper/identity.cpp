// Who plays: the id by which the backend knows the player, and the logins that bring it.
#include "engine/data/digest.h"
#include "engine/data/store.h"
#include "game/backend/client/account.h"
#include "game/backend/client/constants.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/work.h"
#include "game/platform/device_services.h"

using backend_work::CodeOf;
using backend_work::Log;
using backend_work::LogError;
using HaldorDefine::LoginType;

namespace {

constexpr char kUserId[] = "Haldor_UserId";

struct Account {
  const char* name;
  const char* category;
  std::string id;
};

Account AccountOf(LoginType type) {
  switch (type) {
    case LoginType::Device:
      return {"Device", Constants::Uid_Category_Device, PlatformMgr::GetDeviceId()};
    case LoginType::Facebook:
      return {"Facebook", Constants::Uid_Category_Facebook, PlatformMgr::GetFacebookId()};
    case LoginType::Apple:
      return {"Apple", Constants::Uid_Category_Apple, PlatformMgr::GetAppleId()};
  }
  return {"", "", ""};
}

// The id that came with the login; one without an id leaves the old one. The profile beside it is only looked at.
void Keep(const std::optional<ServerUserInfo>& user) {
  Log("登录成功");
  if (!user || user->userId.value_or("").empty()) return;
  engine::store::SetText(kUserId, *user->userId);
  // The log gets the MD5 of the id, not the id itself.
  Log("登录成功，userId:{0}", engine::Md5Hex(*user->userId));
  const std::string profile = user->data.value_or("");
  // By now the id is stored, so a profile that cannot be read costs a log line but not the login.
  if (!profile.empty() && !HaldorData::Read(profile)) LogError("解析登录数据失败");
}

}  // namespace

std::string Orvane_BackendMgr::UserId() const { return engine::store::Text(kUserId); }
void Orvane_BackendMgr::Logout() { engine::store::SetText(kUserId, ""); }
// The form in which members of a group are named, used there to find the own row.
std::string Orvane_BackendMgr::UserIdMD5() const { return engine::Md5Hex(UserId()); }

engine::Task Orvane_BackendMgr::Login(LoginType type, bool showWaiting) {
  return backend_work::Start(DoLogin(type), showWaiting);
}

engine::Task Orvane_BackendMgr::DoLogin(LoginType type) {
  co_await engine::Until{[this] { return !logging_in_; }};
  // Clears the flag however the coroutine ends, at each co_return or when it is destroyed while
  // waiting. Left set, it would keep all later logins waiting for good.
  struct Running {
    explicit Running(bool* flag) : flag(flag) { *flag = true; }
    ~Running() { *flag = false; }
    bool* flag;
  } running(&logging_in_);

  const Account account = AccountOf(type);
  Log("异步登录开始，登录类型{0}", account.name);
  // Looked at only after the wait above, so an id brought by the login before this one counts, and
  // the account is bound to that player. A device login skips this and always asks for the id of
  // the device.
  if (type != LoginType::Device && HasLogin()) {  // the account joins the player who is here
    Log("非设备登录类型，尝试绑定账户，账户ID:{0}", engine::Md5Hex(account.id));
    auto reply = HaldorSdk::UserUidBind(UserId(), account.category, account.id);
    co_await reply;
    const int code = CodeOf(reply, "UserUidBind", {Constants::code_100});
    // Both codes count as success here; for others the stored id stays as it is, and there is no
    // attempt to log in with the account instead.
    if (code == Constants::code_100 || code == Constants::code_200) Keep(reply.Value()->serverUserInfo);
    if (code == 0) LogError("登录结果result == null");
    co_return;
  }
  Log("使用UID进行登录，uid:{0}", engine::Md5Hex(account.id));
  auto reply = HaldorSdk::UserUidLogin(account.id, account.category);
  co_await reply;
  const int code = CodeOf(reply, "UserUidLogin");
  if (code == Constants::code_200) Keep(reply.Value()->serverUserInfo);
  if (code == 0) LogError("登录结果result == null");
}

// Who waited for another's login takes its id.
engine::Task Orvane_BackendMgr::GetUserId() {
  if (HasLogin()) co_return;
  co_await engine::Until{[this] { return !logging_in_; }};
  // The login that was awaited may have brought the id, and a second one would be needless. If it
  // failed, this one tries by device.
  if (HasLogin()) co_return;
  Log("没有userId，先进行登录");
  co_await DoLogin(LoginType::Device);
  // A failure is only logged and the task ends normally, so callers must check HasLogin() after
  // waiting for it.
  if (!HasLogin()) Log("登录失败");
}
