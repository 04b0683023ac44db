// What the rows of all rankings share: place or medal, portrait or badge, name or golden name, and how the player's own
// row differs. A part of the row's widget, whose layout has style="rank-row".
//
//   const RankRow::Look kLook{"cup_rect_img", {{"name_txt", 0x204969, 0x1F692E}, {"rank_txt", 0x5C2E1E, 0x1F692E}}};
//
//   void Orvane_UICupRankNode::Attached() {
//     Orvane_UICupRankNodeBinding::Attached();
//     row_.Init(GetObject(), kLook);
//     prize_ = MakeWidget<Orvane_UICupRankAward>(m_UI_CUP_RANK_AWARD, award_pos_rect());
//   }
//   void Orvane_UICupRankNode::SetRank(int place, const HaldorDefine::RankField& rank) {
//     row_.ShowPlayer(place, rank.Data, rank.EncryptUserId, rank.IsMe);
//     cup_rect_img_cup_txt().text().SetText(std::to_string(rank.Data.CupCnt));
//   }
#pragma once

#include <string>
#include <vector>

#include "game/backend/wrapper/haldor_define.h"
#include "game/widgets/prop_widgets.h"
#include "game/widgets/team_badge.h"

class RankRow {
 public:
  // A text's colour in the rows of others and in the own one, 0xRRGGBB: that of its outline, where it has one.
  struct Tint {
    const char* text;
    int others, own;
  };
  struct Look {
    const char* plate;  // its sprites are NormalStarBg and SelfStarBg; "" without one
    std::vector<Tint> tints;
  };

  void Init(engine::Object& row, const Look& look);

  // Places count from 1. Beyond the ranked ones "100+" is shown; 0: all are ranked.
  // Who has no name gets one made of his digest.
  void ShowPlayer(int place, const HaldorData& player, const std::string& digest, bool own, int ranked = 0);
  void ShowTeam(int place, const std::string& name, const std::string& badge, bool own, int ranked = 0);

  void LeadTo(const std::string& team);  // a tap offers to view it; nothing without one

 private:
  struct Tinted {
    UIElement text;
    glm::vec4 others, own;
  };
  UIElement Find(std::initializer_list<const char*> paths) const;
  void Show(int place, const std::string& name, bool gold, bool own, int ranked);

  UIElement row_, face_, name_, gold_name_, place_, medal_, back_, plate_;
  std::vector<std::string> medals_;
  std::vector<Tinted> tints_;
  engine::Ref<Orvane_UIPortraitNode> portrait_;
  engine::Ref<Orvane_UICommonTeamBadge> badge_;
};
