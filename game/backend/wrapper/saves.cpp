// What the backend keeps of the player: his values, and points that it adds up.
#include <algorithm>
#include <set>

#include "engine/data/store.h"
#include "game/backend/client/account.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/backend/wrapper/work.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"

using backend_work::ChangeTurn;
using backend_work::CodeOf;
using backend_work::Log;
using namespace HaldorDefine;

namespace {

// Points that were won and have not reached the backend. While they are on their way, "Haldor_Sent_…" holds how many:
// they are sent again unchanged, under the same number, until the backend has confirmed them, and it counts a number
// once. So neither a lost answer nor a killed game makes points vanish or count twice.
struct Counter {
  const char* field;
  PrefKey key;
  std::string Sent() const { return std::string("Haldor_Sent_") + field; }
};
const Counter kCounters[] = {
    {"BattleCnt", cv_Z4K9BattleCnt}, {"TeamTreasureCnt", cv_Z4K9TeamTreasureCnt}, {"CRScore", cv_Z4K9CRScore}};
constexpr char kUploadNo[] = "Haldor_UploadNo";

const Counter* CounterOf(const std::string& field) {
  auto found =
      std::find_if(std::begin(kCounters), std::end(kCounters), [&](const auto& c) { return field == c.field; });
  return found == std::end(kCounters) ? nullptr : found;
}

// What the counters hold now leaves with the next upload. Numbers only rise, also when the store was lost: they start
// with the time.
void SendNext(const std::set<std::string>& fields) {
  for (const Counter& counter : kCounters) {
    const int points = PrefsStore::GetInt(counter.key);
    if (fields.contains(counter.field) && points > 0) engine::store::SetInt(counter.Sent(), points);
  }
  constexpr int64_t kBegin = 1'700'000'000;  // the backend takes 32 bits
  const int64_t now = TimeUtil::ToUnixSeconds(TimeUtil::GetUtcNow()) - kBegin;
  engine::store::SetInt(kUploadNo, std::max(engine::store::Int(kUploadNo) + 1, now));
}

DataFields PointsUnderWay() {
  DataFields points;
  for (const Counter& counter : kCounters) {
    const int64_t sent = engine::store::Int(counter.Sent());
    if (sent > 0) points.push_back(IntDataField(counter.field, static_cast<int>(sent)));
  }
  if (!points.empty()) points.push_back(IntDataField("UploadNo", static_cast<int>(engine::store::Int(kUploadNo))));
  return points;
}

void TakeOffWhatArrived() {
  for (const Counter& counter : kCounters) {
    const int64_t sent = engine::store::Int(counter.Sent());
    if (sent == 0) continue;
    PrefsStore::SetInt(counter.key, std::max(0, PrefsStore::GetInt(counter.key) - static_cast<int>(sent)));
    engine::store::Delete(counter.Sent());
  }
}

std::string Envelope(const DataFields& fields) { return "{\"userData\":" + ToJson(fields) + "}"; }

engine::Task Upload(DataFields fields, bool* arrived) {
  const std::string json = Envelope(fields);
  std::erase_if(fields, [](const DataField& field) { return field.Key == "FbId"; });
  Log("保存数据:{0}", Envelope(fields));
  auto reply = HaldorSdk::UserSaveData(Orvane_BackendMgr::Instance().UserId(), json);
  co_await reply;
  *arrived = CodeOf(reply, "UserSaveData") == 200;
  if (*arrived) Log("保存数据成功:{0}", Envelope(fields));
}

}  // namespace

void Orvane_BackendMgr::SaveData(const DataFields& fields) {
  if (PrefsStore::GetBool(cv_Z4K9DisableSaveData)) return;
  Merge(fields, &save_);
  if (!std::exchange(save_waits_, true)) backend_work::Start(UploadSave(), false);
}

// Takes its fields when its turn has come and somebody is logged in: until then they gather, also for the next save.
// What is lost on the way is made good by the whole save of the next start.
engine::Task Orvane_BackendMgr::UploadSave() {
  ChangeTurn turn;
  co_await engine::NextFrame{};
  co_await turn.Mine();
  co_await GetUserId();
  save_waits_ = false;
  if (!HasLogin()) co_return;
  bool arrived = false;
  co_await Upload(std::exchange(save_, {}), &arrived);
}

void Orvane_BackendMgr::SaveDataWithCallback(const DataFields& fields) {
  if (PrefsStore::GetBool(cv_Z4K9DisableSaveData)) return;
  const bool waits = !points_.empty();
  for (const DataField& field : fields) {
    CounterOf(field.Key) ? void(points_.insert(field.Key)) : SaveData({field});
  }
  if (!waits && !points_.empty()) backend_work::Start(UploadPoints(), false);
}

engine::Task Orvane_BackendMgr::UploadPoints() {
  ChangeTurn turn;
  co_await engine::NextFrame{};
  co_await turn.Mine();
  co_await GetUserId();
  bool arrived = HasLogin();
  while (arrived) {
    if (PointsUnderWay().empty()) {
      SendNext(points_);
      co_await engine::NextFrame{};  // stored before it leaves
    }
    DataFields points = PointsUnderWay();
    if (points.empty()) break;
    co_await Upload(std::move(points), &arrived);
    if (arrived) TakeOffWhatArrived();
  }
  points_.clear();
}

void Orvane_BackendMgr::DropPoints(const std::string& field) {
  const Counter* counter = CounterOf(field);
  if (!counter) return;
  PrefsStore::SetInt(counter->key, 0);
  engine::store::Delete(counter->Sent());
}
