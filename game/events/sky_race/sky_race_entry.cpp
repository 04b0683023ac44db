/*
 * Shows the sky race on home. RaceEntry gets the elements by their roles and does the common work;
 * added here is the plane, whose propeller and hops run as one sequence that Tick starts again.
 */
#include "game/events/sky_race/sky_race_entry.h"

#include "game/events/sky_race/sky_race_mgr.h"

using engine::Ease;

SkyRaceEntry::SkyRaceEntry() : RaceEntry(Orvane_SkyRaceMgr::GetInstance(), q_UI_ICON_COMMON_SKY_RACE_PLANE) {}

void SkyRaceEntry::Attached() {
  SkyRaceEntryBinding::Attached();
  SetParts({.disc = bg_sky_race_normal_bg_go(),
            .gold_disc = bg_sky_race_claim_bg_go(),
            .drop = bg_sky_race_drop_pos_rect(),
            .rank = bg_rank_bg(),
            .rank_txt = bg_rank_bg_sky_race_rank_txt(),
            .dot = bg_sky_race_hint_go(),
            .foot = bg_sky_race_entry_desc_rect(),
            .time = bg_sky_race_entry_desc_rect_sky_race_txt(),
            .claim = bg_sky_race_claim_btn()});
}

void SkyRaceEntry::Tick() {
  RaceEntry::Tick();
  // Waits for the running sequence to end, or each tick would start another on the same plane.
  // With no view to open, no new one begins.
  if (View() != dz_None && !engine_.Running()) engine_ = StartEngine();
}

engine::Tween SkyRaceEntry::StartEngine() {
  engine::Object* fan = bg_sky_race_plane_rect_sky_race_fan_rect();
  engine::Rect* plane = &bg_sky_race_plane_rect().rect();
  engine::Sequence all;
  auto turn = [&](double at, double seconds, float from, float to, Ease ease) {
    auto set = [fan](float turns) { fan->SetLocalAngles({0, 0, turns * 360}); };
    all.Insert(at, engine::FromTo(from, to, seconds, set).SetTarget(fan).SetEase(ease));
  };
  // Each part starts where the last one ended. The fan runs 0.05 turns, or 18 degrees, past the
  // tenth and swings back; ending on a whole turn, it can start from 0 again without a jump.
  turn(0, 0.5, 0, 3, Ease::kInQuint);
  turn(0.5, 0.5, 3, 9, Ease::kLinear);
  turn(1, 1, 9, 10.05f, Ease::kOutQuint);
  turn(2, 0.5, 10.05f, 10, Ease::kInCubic);
  // Both hops return to this height, so the plane does not climb from one start to the next.
  float rest = plane->AnchoredPosition().y;
  for (double at : {0.0, 0.6}) {
    all.Insert(at, engine::MoveY(plane, rest + 3, 0.3).SetEase(Ease::kOutSine));
    all.Insert(at + 0.3, engine::MoveY(plane, rest, 0.3).SetEase(Ease::kInSine));
  }
  // The motion takes 2.5 seconds and the rest as long, so a new start comes about every 5.
  return all.AppendInterval(2.5);
}
