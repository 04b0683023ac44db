/*
 * Takes the player's consent, links to both documents and fits the scrolled text to its length.
 * Accepting stores the consent, passes it to AdsWrapper and closes the view.
 */
#include "game/account/privacy_view.h"

#include <algorithm>

#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/ads_wrapper.h"

void Orvane_UIPrivacyPolocyView::OnInit() {
  Orvane_UIPrivacyPolocyViewBinding::OnInit();
  OnTap(main_rect_accept_btn(), [this] { AcceptPrivacy(); });
  OnTap(main_rect_inner_privacy_polocy_txt(), AdsWrapper::OpenPrivacy);
  OnTap(main_rect_inner_term_conditions_txt(), AdsWrapper::OpenTerms);
}

// A long text scrolls, from its first line on.
void Orvane_UIPrivacyPolocyView::Refresh() {
  Orvane_UIPrivacyPolocyViewBinding::Refresh();
  engine::Text& text = main_rect_inner_desc_sr_viewport_desc_txt().text();
  engine::Rect& place = *text.GetRect();
  glm::vec2 room = text.GetObject().Parent()->GetRect()->Size();
  // At least as high as the viewport: in a room of 400, a text of 900 gets 900 and one of 250 gets
  // 400.
  place.SetSize({room.x, std::max(room.y, text.PreferredHeight(room.x))});
  place.SetAnchoredPosition({0, 0});
}

void Orvane_UIPrivacyPolocyView::AcceptPrivacy() {
  PrefsStore::SetInt(cv_Z4K9AcceptPrivacyPolocy, 1);
  AdsWrapper::SetPrivacyState(1);
  UIMgr::GetInstance().CloseView(dz_PrivacyPolocy);
}
