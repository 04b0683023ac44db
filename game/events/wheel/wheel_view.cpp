/*
 * Turns the wheel to prizes that the manager has already granted. ShowWins, called on showing,
 * after a purchase and after a video, starts TurnToWins if it is not running; that task takes the
 * queued segments one by one, turns to each, and waits for the awards view to close before the
 * next. TurnTo plans the motion so that it ends on the segment, and the speed_ it sets decides how
 * quickly OnUpdate makes the lights blink.
 */
#include "game/events/wheel/wheel_view.h"

#include <algorithm>
#include <cmath>

#include "engine/data/random.h"
#include "game/core/common_texts.h"
#include "game/core/reward_tables.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/events/wheel/wheel_mgr.h"
#include "game/platform/video_entries.h"
#include "game/shop/gift_packages.h"
#include "game/widgets/side_by_side.h"

namespace {

// Eight prizes share the 360 degrees.
constexpr float kSegment = 45;

WheelMgr& Wheel() { return WheelMgr::GetInstance(); }

// Leaving the scope stops the sound, also when the task is destroyed in mid-turn; a copy would
// stop it a second time.
class SpinSound {
 public:
  SpinSound() { SoundMgr::GetInstance().PlaySound(o_SOUND_SPIN); }
  ~SpinSound() { SoundMgr::GetInstance().StopSound(o_SOUND_SPIN); }
  SpinSound(const SpinSound&) = delete;
  SpinSound& operator=(const SpinSound&) = delete;
};

// A part of a spin, whose speed changes evenly.
struct Stretch {
  float seconds, from, to;  // degrees a second
  // Mean speed so far, times the time. Going from 600 to 150 in 2.25 seconds, after 1.125 the
  // speed is 375, the mean 487.5 and the way about 548 degrees.
  float After(float time) const { return (from + (to - from) * time / seconds / 2) * time; }
  float Way() const { return After(seconds); }
};

}  // namespace

void Orvane_UIWheelView::OnInit() {
  Orvane_UIWheelViewBinding::OnInit();
  buy_x_ = main_rect_buy_btn().rect().AnchoredPosition().x;
  const UIElement places[] = {
      main_rect_wheel_rect_award_1_award_1_pos_rect(), main_rect_wheel_rect_award_2_award_2_pos_rect(),
      main_rect_wheel_rect_award_3_award_3_pos_rect(), main_rect_wheel_rect_award_4_award_4_pos_rect(),
      main_rect_wheel_rect_award_5_award_5_pos_rect(), main_rect_wheel_rect_award_6_award_6_pos_rect(),
      main_rect_wheel_rect_award_7_award_7_pos_rect(), main_rect_wheel_rect_award_8_award_8_pos_rect()};
  // Place i holds reward i, which is also how TurnTo counts its segments.
  for (size_t i = 0; i < std::size(places); ++i) {
    MakeWidget<Orvane_UIWheeAwardNode>(m_UI_WHEEL_AWARD_NODE, places[i])->SetAward(RewardTables::WheelRewards[i]);
  }
  for (engine::Object* light : main_rect_lights()->Children()) lights_.emplace_back(light->Children()[0]);
  main_rect_buy_btn_price_txt().text().SetText(std::to_string(WheelMgr::kPrice));

  OnTap(main_rect_buy_btn(), [this] { OnBuyClick(); });
  OnTap(main_rect_ad_rect_ad_btn(), [] { PlatformMgr::PlayRewardedVideo(bpj_lucky_wheel); });
  CloseOnTap(main_rect_close_btn(), dz_Wheel);
}

void Orvane_UIWheelView::OnShow() {
  PlatformMgr::ShowVideoEntry(bpj_lucky_wheel);
  video_ = PlatformMgr::HasVideoEntry(bpj_lucky_wheel);
  if (video_) PlatformMgr::TrackVideoButton(bpj_lucky_wheel);
  PlaceSideBySide({main_rect_buy_btn_icon_rect(), main_rect_buy_btn_price_txt()}, 10);
  engine::Rect& buy = main_rect_buy_btn().rect();
  buy.SetAnchoredPosition({video_ ? buy_x_ : 0, buy.AnchoredPosition().y});
  ShowVideoPause();
  Blink();
  ShowWins();
}

void Orvane_UIWheelView::OnUpdate() {
  constexpr float kSlowest = 0.7f, kQuickest = 0.1f, kFullSpeed = 700;
  double now = engine::TheClock().Now();
  // At a speed of 350 the lights change every 0.4 seconds; from 700 on, every 0.1.
  if (now - last_blink_ >= std::lerp(kSlowest, kQuickest, std::min(speed_ / kFullSpeed, 1.0f))) Blink();
  if (look_.Due()) ShowVideoPause();
}

void Orvane_UIWheelView::Blink() {
  last_blink_ = engine::TheClock().Now();
  phase_ = !phase_;
  for (size_t i = 0; i < lights_.size(); ++i) {
    lights_[i].image().SetSprite(GetObject().Data(i % 2 == phase_ ? "LightOnSp" : "LightOffSp"));
    lights_[i].image().SetNativeSize();
  }
}

void Orvane_UIWheelView::ShowButtons(bool on) {
  main_rect_buy_btn()->SetActive(on);
  main_rect_close_btn()->SetActive(on);
  main_rect_ad_rect()->SetActive(on && video_);
}

void Orvane_UIWheelView::ShowVideoPause() {
  Ticks pause = Wheel().GetVideoPause();
  main_rect_ad_rect_ad_btn()->SetActive(pause <= Ticks(0));
  main_rect_ad_rect_ad_cd_btn()->SetActive(pause > Ticks(0));
  CommonUtil::ShowCountdown(&main_rect_ad_rect_ad_cd_btn_ad_cd_txt().text(),
                            std::chrono::duration<double>(pause).count());
}

void Orvane_UIWheelView::OnBuyClick() {
  if (showing_.Running()) return;
  if (Wheel().BuySpin()) return ShowWins();
  UIMgr::GetInstance().OpenView(dz_Shop);
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_turntable);
}

void Orvane_UIWheelView::OnVideoOver(AdPlacement place) {
  if (place != bpj_lucky_wheel) return;
  ShowVideoPause();
  ShowWins();
}

// --- A spin ----------------------------------------------------------------------------------------------------------

void Orvane_UIWheelView::ShowWins() {
  // The task is started on the state's host and not on this view. A second one beside it would
  // turn the same wheel.
  if (!showing_.Running()) showing_ = StateTaskHost::GetInstance().tasks.Start(TurnToWins());
}

// One after another: a video may end while the wheel still turns.
engine::Task Orvane_UIWheelView::TurnToWins() {
  ShowButtons(false);
  while (std::optional<size_t> segment = Wheel().NextWin()) {
    {
      SpinSound sound;
      turn_ = TurnTo(*segment);
      co_await turn_;
    }
    std::vector<Orvane_PropConfig> won = {RewardTables::WheelRewards[*segment]};
    UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(won)});
    co_await CommonUtil::WaitViewClosed(dz_Awards);
  }
  ShowButtons(true);
}

// Faster and faster, on and on, slower, and gently to its end under the pointer.
engine::Tween Orvane_UIWheelView::TurnTo(size_t segment) {
  constexpr float kSlow = 150;
  float top = engine::LooksRandom().Float(600, 800);
  // For a top of 600: 0.5 seconds to reach it, 1 second at it and 2.25 down to 150, which makes
  // 150 + 600 + 843.75 = 1593.75 degrees.
  std::vector<Stretch> spin = {{top / 1200, 0, top}, {1, top, top}, {(top - kSlow) / 200, top, kSlow}};
  float start = main_rect_wheel_rect()->LocalAngles().z, end = start, seconds = 0;
  for (const Stretch& stretch : spin) end -= stretch.Way(), seconds += stretch.seconds;
  // Segment n is under the pointer at -45 * n. From a start of 0 the stretches above end at
  // -1593.75; for segment 2 the remainder is -63.75, so 296.25 degrees are left to reach -1890,
  // the same as -90.
  float last = std::fmod(end + kSegment * static_cast<float>(segment), 360.0f);
  // Must be above 0, or the last stretch would take no time and After would divide by 0.
  if (last <= 0) last += 360;
  // Its mean speed is half of 150, hence the doubled time: 296.25 degrees take 3.95 seconds.
  spin.push_back({last / kSlow * 2, kSlow, 0});
  seconds += spin.back().seconds;

  // What runs here is the time itself, and the angle is worked out anew from start on each call,
  // so errors do not pile up over the frames.
  return engine::FromTo(0, seconds, seconds,
                        [this, spin, start](float time) {
                          float angle = start;
                          for (const Stretch& stretch : spin) {
                            float spent = std::min(time, stretch.seconds);
                            angle -= stretch.After(spent);
                            speed_ = std::lerp(stretch.from, stretch.to, spent / stretch.seconds);
                            time -= spent;
                            if (time <= 0) break;
                          }
                          ShowAngle(angle);
                        })
      .SetEase(engine::Ease::kLinear)
      .SetTarget(this);
}

// The pointer is pushed aside by each line between two prizes, and falls back.
void Orvane_UIWheelView::ShowAngle(float degrees) {
  constexpr float kNod = 12;
  main_rect_wheel_rect()->SetLocalAngles({0, 0, degrees});
  // A line passes the pointer at -22.5, -67.5 and so on, where the fraction is 0 and the nod is 12
  // degrees. At -30 the nod is 6, and 15 degrees past the line it is gone.
  float lines = 0.5f - degrees / kSegment;
  main_rect_pointer_img()->SetLocalAngles({0, 0, kNod * std::max(0.0f, 1 - 3 * (lines - std::floor(lines)))});
}
