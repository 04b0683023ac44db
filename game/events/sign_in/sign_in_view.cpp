/*
 * Shows the week of gifts and claims the present one. OnInit puts a node in each of seven places,
 * and the view then treats them alike through ISignNode. ShowDays gives each node its state from
 * SignIn; after a claim the refresh event leads there again through the controller, while the view
 * opens the awards and closes.
 */
#include "game/events/sign_in/sign_in_view.h"

#include "engine/data/words.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"

namespace {

void ShowDayNumber(const UIElement& text, int day) {
  LocalizationMgr::GetInstance().SetLocalizedFormat(&text.text(), "SignNodeDayDesc", LocalizationMgr::kDescription,
                                                    day);
}

}  // namespace

void Orvane_UISignAwardWidget::SetAward(int day, const Orvane_PropConfig& award) {
  prop_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(CommonUtil::GetSignInIcon(day, award.type)));
  prop_img().image().SetNativeSize();
  count_txt().text().SetText(award.GetCountText());
}

// --- A day: its gift stays wrapped until it is claimed ---------------------------------------------------------------

void ISignNode::Wobble(engine::Object* gift, bool on) {
  // The old loop has to end before the angle is reset, or it would go on turning the gift; without
  // the reset a gift stopped in mid-swing would stay tilted.
  wobble_.Kill();
  gift->SetLocalAngles({0, 0, 0});
  if (!on) return;
  engine::Sequence all;
  // A pause of 2.4 and five turns of 0.12 make a round of 3 seconds. The last turn ends at 0, so
  // the next round begins upright.
  all.AppendInterval(2.4);
  for (float angle : {8.0f, -8.0f, 6.0f, -6.0f, 0.0f}) all.Append(engine::RotateTo(gift, {0, 0, angle}, 0.12));
  wobble_ = all.SetTarget(gift).SetLoops(-1);
}

void Orvane_UISignNodeWidget::SetDay(int day) {
  day_ = day;
  // One prize is enough here, as days before the last have just one. Each call makes another award
  // widget, so SetDay is meant to run once for a node.
  MakeWidget<Orvane_UISignAwardWidget>(m_UI_SIGN_AWARD, border_img_ui_sign_awards_pos_rect())
      ->SetAward(day, SignIn::GiftOf(day).front());
  // The "Gifts" data lists the sprites in order of days, so it needs a word for every day that
  // uses this widget.
  border_img_gift_go().image().SetSprite(engine::Words(GetObject().Data("Gifts"))[static_cast<size_t>(day - 1)]);
}

void Orvane_UISignNodeWidget::ApplyTexts() { ShowDayNumber(border_img_day_txt(), day_); }

// A past day shows its award in place of the wrapped gift. Today and the days ahead both stay
// wrapped, but only today has the other border and wobbles.
void Orvane_UISignNodeWidget::SetState(SignDayState state) {
  bool today = state == SignDayState::kToday, past = state == SignDayState::kPast;
  border_img().image().SetSprite(GetObject().Data(today ? "CurBorder" : "NormalBorder"));
  border_img_day_txt().text().SetColor(CommonUtil::ColorFromRgb(today ? 0x6B3218 : 0xA8764C));
  border_img_gift_go()->SetActive(!past);
  Wobble(border_img_gift_go(), today);
  border_img_ui_sign_awards_pos_rect()->SetActive(past);
  complete_go()->SetActive(past);
}

void Orvane_UISignNodeSevenWidget::SetDay(int day) {
  std::vector<Orvane_PropConfig> gift = SignIn::GiftOf(day);
  awards_.Init(m_UI_SIGN_AWARD, ui_sign_awards_pos_rect());
  awards_.Show(gift.size(), [&](Orvane_UISignAwardWidget& award, size_t i) { award.SetAward(day, gift[i]); });
}

void Orvane_UISignNodeSevenWidget::ApplyTexts() { ShowDayNumber(day_txt(), SignIn::kDays); }

void Orvane_UISignNodeSevenWidget::SetState(SignDayState state) {
  bool today = state == SignDayState::kToday, past = state == SignDayState::kPast;
  bg_img().image().SetSprite(GetObject().Data(today ? "CurBorder" : "NormalBorder"));
  gift_go()->SetActive(!past);
  Wobble(gift_go(), today);
  ui_sign_awards_pos_rect()->SetActive(past);
}

// --- The week --------------------------------------------------------------------------------------------------------

void Orvane_UISignView::OnInit() {
  Orvane_UISignViewBinding::OnInit();
  UIElement places[] = {main_rect_pos1_rect(), main_rect_pos2_rect(), main_rect_pos3_rect(), main_rect_pos4_rect(),
                        main_rect_pos5_rect(), main_rect_pos6_rect(), main_rect_pos7_rect()};
  // AddDay appends to days_, so the size plus one counts from 1 up to 7.
  for (const UIElement& place : places) AddDay(static_cast<int>(days_.size()) + 1, place);
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_Sign); };
  CloseOnTap(main_rect_tittle_close_btn(), dz_Sign);
  // The day is read at the tap, so the button follows a change of day while the view exists.
  OnTap(main_rect_sign_btn(), [] { Claim(PrefsStore::GetInt(cv_Z4K9CurSign)); });
}

void Orvane_UISignView::AddDay(int day, const UIElement& place) {
  // Generic because ISignNode offers no GetObject, which the tap needs from the widget itself.
  auto add = [&](auto* node) {
    node->SetDay(day);
    OnTap(&node->GetObject(), [day] { Claim(day); });
    days_.push_back(node);
  };
  if (day < SignIn::kDays) {
    add(MakeWidget<Orvane_UISignNodeWidget>(m_UI_SIGN_NODE, place));
  } else {
    add(MakeWidget<Orvane_UISignNodeSevenWidget>(m_UI_SIGN_NODE_SEVEN, place));
  }
}

void Orvane_UISignView::Refresh() {
  Orvane_UISignViewBinding::Refresh();
  for (ISignNode* day : days_) day->ApplyTexts();
}

void Orvane_UISignView::ShowDays() {
  for (size_t i = 0; i < days_.size(); ++i) days_[i]->SetState(SignIn::StateOf(static_cast<int>(i) + 1));
  bool signed_today = PrefsStore::GetBool(cv_Z4K9HasSigned);
  main_rect_sign_btn()->SetActive(!signed_today);
  main_rect_sign_disable_btn()->SetActive(signed_today);
}

void Orvane_UISignView::Claim(int day) {
  // Taps on past days and on days ahead end here without a word.
  if (!SignIn::ClaimSignDay(day)) return;
  // Only shows the gift; ClaimSignDay has already paid it.
  UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(SignIn::GiftOf(day))});
  UIMgr::GetInstance().CloseView(dz_Sign);
}
