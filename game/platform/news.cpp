// What the publisher says by itself, and its answers to what it was asked for.
#include "engine/data/words.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/tick.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/interstitials.h"
#include "game/platform/orders.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/video_entries.h"
#include "outside/publisher/publisher.h"

namespace PlatformMgr {
namespace {

void OnAdTap() {
  TrackTA("ad_tap", [](Props& values) { values["view_reason"] = NameOf(CurVideoPlacement); });
}

void OnUnread(int count) {
  GameLog::LogFormat("AIHelp数量:{0}", count);
  SupportChatUnread = count;
  ZEventSystem::Dispatch(bw_RefreshAIHelpCount);
}

// What an ad earned, in dollars.
void CountIncome(PrefKey kind, const std::string& amount) {
  const float dollars = engine::ReadNumber<float>(amount).value_or(0);
  // Text that is no number has become 0 and ends here. The negated test also drops NaN, which
  // would spoil the stored sums for good.
  if (!(dollars > 0)) return;
  // An amount of 0.02 for a video raises both the sum of videos and the sum of all ads by 0.02.
  for (PrefKey key : {kind, cv_Z4K9TotalAdAmount}) PrefsStore::SetFloat(key, PrefsStore::GetFloat(key) + dollars);
}

void Hear(publisher::Call& news) {
  const std::string& what = news.operation;
  auto& details = news.details;
  // A detail that was not sent reads as empty text, so the order can be filled before the kind of
  // news is known.
  Order order{details["receipt"], details["product"], details["node"], details["scene"]};
  if (what == "VideoStart") return OnVideoStart(details["network"]);
  if (what == "VideoEnd") {
    // OnVideoEnd decides whether the income counts; an end for which it returns false adds
    // nothing.
    if (OnVideoEnd(details["complete"] == "1")) CountIncome(cv_Z4K9VideoAdAmount, details["amount"]);
    return;
  }
  if (what == "InterstitialStart") return OnInterstitialStart();
  if (what == "InterstitialEnd") {
    CountIncome(cv_Z4K9InterstitialAdAmount, details["amount"]);
    return OnInterstitialEnd();
  }
  if (what == "AdTap") return OnAdTap();
  if (what == "Paid") return Deliver(order);
  if (what == "Refused") return Refuse(order);
  if (what == "Unread") return OnUnread(engine::ReadNumber<int>(details["count"]).value_or(0));
  GameLog::LogErrorFormat("The publisher says {0}: {1}", what, details["text"]);
}

// Confirming comes before hearing in each tick, so an order delivered by this tick's news is
// confirmed in a later tick at the earliest.
class News final : public Singleton<News>, public ITickable {
 public:
  void Tick() override {
    AdsWrapper::TellTime();
    ConfirmDelivered();
    if (AdsWrapper::AskedThisFrame()) return;  // no answer comes in the frame that asked
    for (publisher::Call& news : publisher::TakeNews()) {
      // The try stands inside the loop because the whole batch has been taken already: one item
      // that throws must not cost the ones behind it.
      try {
        Hear(news);
      } catch (const std::exception& error) {
        GameLog::LogError(error.what());
      }
    }
  }
};

}  // namespace

void HearNews() { TickDispatcher::GetInstance().Add(&News::GetInstance(), 0); }

}  // namespace PlatformMgr
