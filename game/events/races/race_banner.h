// A race's banner under a level's start: a way into it, then who is where, at last a prize to claim. From there one
// goes to the ranking and comes back.
#pragma once

#include "game/events/races/group_race.h"
#include "game/events/races/racer.h"
#include "game/levelflow/limit_time_banner.h"
#include "game/widgets/joining.h"

// A racer on it. The widget's layout also says how places and counts look.
class BannerRacer {
 public:
  struct Parts {
    RacerFace::Parts face;
    UIElement place, place_txt, plate, wins;
  };
  void Show(const RaceRankEntry& racer, int goal);
  engine::Object& Widget() const { return *widget_; }
  void OnTap(std::function<void()> tap) { parts_.face.card.button().OnClick = std::move(tap); }

 protected:
  ~BannerRacer() = default;
  void Init(engine::Object& widget, const Parts& parts);

 private:
  engine::Ref<engine::Object> widget_;
  Parts parts_;
  RacerFace face_;
};

template <class Binding>
class BannerRacerWidget final : public Binding, public BannerRacer {
 protected:
  void Attached() override {
    Binding::Attached();
    Init(this->GetObject(),
         {{this->bg_img(), this->portrait_pos_rect(), this->player_name_txt(), this->player_gold_name_txt()},
          this->rank_img(),
          this->rank_img_rank_txt(),
          this->pro_img(),
          this->pro_img_pro_txt()});
  }
};

class RaceBanner : public ILimitTimeBanner {
 public:
  void OnBannerShown() override;
  void OnBannerHidden() override {}
  void SetBannerWidth(float width) override;

 protected:
  struct Parts {
    UIElement start, start_btn, waiting;
    UIElement rank, racers, finish;  // without a finish line the racers stand in the middle, else beside it
    UIElement claim, claim_area, claim_btn;
  };
  explicit RaceBanner(GroupRace& race) : race_(race) {}
  ~RaceBanner();
  void Init(const Parts& parts, Orvane_PrefabName racer);
  virtual void ShowTexts() = 0;  // also the prize, when there is one

 private:
  void ShowMode();
  void PlaceRacers();

  GroupRace& race_;
  Parts parts_;
  std::vector<BannerRacer*> racers_;  // those that are shown come first
  JoinButton join_;
};
