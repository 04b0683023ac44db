/*
 * Fills a ranking row whose parts are looked up by name in its layout. Init must run first: it
 * finds the parts and reads medal sprites and colours. ShowPlayer and ShowTeam then put a portrait
 * or badge on the face element, made on first use and kept for later calls, and hand the common
 * rest to Show.
 */
#include "game/widgets/rank_row.h"

#include <sstream>

#include "game/core/looks.h"
#include "game/core/player_names.h"
#include "game/core/text_effects.h"
#include "game/core/time_util.h"

// The first path that exists wins, which lets layouts nest the same part differently. An empty
// element comes back when none does, and it tests false.
UIElement RankRow::Find(std::initializer_list<const char*> paths) const {
  for (const char* path : paths) {
    if (engine::Object* found = row_->Find(path)) return UIElement(found);
  }
  return {};
}

void RankRow::Init(engine::Object& row, const Look& look) {
  row_ = UIElement(&row);
  face_ = Find({"portrait_rect", "portrait_pos_rect", "logo_rect"});
  name_ = Find({"name_txt", "name_rect/name_txt"});
  gold_name_ = Find({"gold_name_txt", "name_rect/gold_name_txt"});
  place_ = Find({"rank_txt"});
  medal_ = Find({"rank_img"});
  back_ = Find({"bg_img"});
  // An empty string means no plate; the pointer itself must not be null, since it is read here.
  if (*look.plate) plate_ = Find({look.plate});
  std::istringstream medals(row.Data("RankImgs"));
  // Names are split at white space and kept in order of place, so their number decides how many
  // places get a medal. They are appended, as are the tints below, so Init is meant to run once
  // per row.
  for (std::string medal; medals >> medal;) medals_.push_back(medal);
  for (const Tint& tint : look.tints) {
    tints_.push_back({Find({tint.text}), CommonUtil::ColorFromRgb(tint.others), CommonUtil::ColorFromRgb(tint.own)});
  }
  for (const UIElement& name : {name_, gold_name_}) {
    if (name) name.text().SetOneLine(engine::Text::OneLine::kBeginning);  // others have names of any length
  }
}

void RankRow::Show(int place, const std::string& name, bool gold, bool own, int ranked) {
  back_.image().SetSprite(row_->Data(own ? "SelfBg" : "NormalBg"));
  if (plate_) plate_.image().SetSprite(row_->Data(own ? "SelfStarBg" : "NormalStarBg"));
  // With three medals place 3 takes medals_[2], and place 4 shows its number instead.
  const bool medal = place >= 1 && place <= static_cast<int>(medals_.size());
  medal_->SetActive(medal);
  place_->SetActive(!medal);
  if (medal) medal_.image().SetSprite(medals_[static_cast<size_t>(place) - 1]);
  // With 100 ranked, place 100 reads "100" and place 101 "100+". A ranked of 0 turns this off.
  const bool beyond = ranked > 0 && place > ranked;
  place_.text().SetText(beyond ? std::to_string(ranked) + "+" : std::to_string(place));
  name_->SetActive(!gold);
  name_.text().SetText(name);
  if (gold_name_) {
    gold_name_->SetActive(gold);
    if (gold) gold_name_.part<Orvane_GoldName>().SetName(name);
  }
  // Colours are set on every call, for own and others alike, so a row that is reused keeps nothing
  // of its last entry.
  for (const Tinted& tint : tints_) {
    engine::Text& text = tint.text.text();
    const glm::vec4 color = own ? tint.own : tint.others;
    text.Outlined() ? text.SetOutlineColor(color) : text.SetColor(color);
  }
}

void RankRow::ShowPlayer(int place, const HaldorData& player, const std::string& digest, bool own, int ranked) {
  if (!portrait_) {
    portrait_ = MakeWidget<Orvane_UIPortraitNode>(m_UI_PORTRAIT_NODE, face_);
    portrait_->SetRaycast(false);
    portrait_->GetObject().SetLocalScale(0.6f);
  }
  // Gold lasts until the date stored with the player; the one answer decides both frame and name,
  // so they agree.
  const bool gold = TimeUtil::GetLocalNow() < HaldorData::Str2Dt(player.GoldPortrait);
  portrait_->SetPortrait(player.PortraitId);
  portrait_->SetGoldFrame(gold);
  Show(place, PlayerNameGenerator::NameOrMadeUp(player.Name, digest), gold, own, ranked);
}

void RankRow::ShowTeam(int place, const std::string& name, const std::string& badge, bool own, int ranked) {
  if (!badge_) badge_ = MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, face_);
  badge_->SetBadgeId(badge);
  Show(place, name, false, own, ranked);
}

void RankRow::LeadTo(const std::string& team) {
  // The handler holds copies of the face and the team, and a later call replaces it.
  Orvane_ZEventListener::Get(row_)->OnClick = [face = face_, team] { ShowTeamBubble(face.rect(), team); };
}
