/*
 * Swings a hand over five fields and keeps the bonus of the field under it. Init takes the
 * elements from the victory view and must run before Start. From then on each step of the tween
 * goes through Turn, which sets field_, and Coins reads the amount from it.
 */
#include "game/levelflow/bonus_plate.h"

#include <string>

#include "game/core/reward_tables.h"

namespace {

constexpr float kSwing = 80;                            // degrees to either side
constexpr float kBorders[] = {44.5f, 11, -11, -44.5f};  // between the fields, from the left

// Counts the borders that lie above the angle: 80 gives 0, 20 gives 1, 0 gives 2 and -80 gives 4.
// An angle exactly on a border belongs to the field on its left, so 11 is still field 1.
int FieldAt(float angle) {
  int field = 0;
  for (float border : kBorders) field += angle < border;
  return field;
}

}  // namespace

void BonusPlate::Init(Orvane_UIVictoryViewBinding& view) {
  Lamp lamps[] = {{view.main_rect_plate_rect_img_light_1_go(), view.main_rect_plate_rect_img_light_1_off_go()},
                  {view.main_rect_plate_rect_img_light_2_go(), view.main_rect_plate_rect_img_light_2_off_go()},
                  {view.main_rect_plate_rect_img_light_3_go(), view.main_rect_plate_rect_img_light_3_off_go()},
                  {view.main_rect_plate_rect_img_light_4_go(), view.main_rect_plate_rect_img_light_4_off_go()},
                  {view.main_rect_plate_rect_img_light_5_go(), view.main_rect_plate_rect_img_light_5_off_go()}};
  std::copy(std::begin(lamps), std::end(lamps), lamps_);
  hand_ = view.main_rect_plate_rect_img_plate_bg_plate_spin_rect();
  coins_ = view.main_rect_plate_rect_img_ad_btn_award_coin_txt();
  UIElement labels[] = {view.main_rect_plate_rect_img_plate_bg_plate_award_coin_1_txt(),
                        view.main_rect_plate_rect_img_plate_bg_plate_award_coin_2_txt(),
                        view.main_rect_plate_rect_img_plate_bg_plate_award_coin_3_txt(),
                        view.main_rect_plate_rect_img_plate_bg_plate_award_coin_4_txt_(),
                        view.main_rect_plate_rect_img_plate_bg_plate_award_coin_5_txt()};
  // Label, lamp pair and table entry share one index, from the left; changing the order in one
  // place would show a wrong amount.
  for (size_t i = 0; i < std::size(labels); ++i) {
    labels[i].text().SetText(std::to_string(RewardTables::VictoryBonusCoins[i]));
  }
}

int BonusPlate::Coins() const { return RewardTables::VictoryBonusCoins[static_cast<size_t>(field_)]; }

void BonusPlate::Turn(float angle) {
  hand_->SetLocalAngles({0, 0, angle});
  field_ = FieldAt(angle);
  coins_.text().SetText(std::to_string(Coins()));
  for (int i = 0; i < static_cast<int>(std::size(lamps_)); ++i) {
    lamps_[i].on->SetActive(i == field_);
    lamps_[i].off->SetActive(i != field_);
  }
}

// Stopping first keeps a second call from leaving two swings on one hand. Turn then makes field_,
// lamps and amount agree before the first step. The tween's callback holds this, so the plate must
// stay in place while it swings.
void BonusPlate::Start() {
  Stop();
  Turn(kSwing);
  swing_ = engine::FromTo(kSwing, -kSwing, 1.5, [this](float angle) { Turn(angle); });
  swing_.SetEase(engine::Ease::kInOutCubic).SetLoops(-1, engine::Loop::kThereAndBack);
}
