/*
 * Draws the parts of a pack that both looks have in common, and does the platform's side of
 * showing the view, which OnClose of TreasureView ends by bringing the banner back.
 */
#include "game/shop/endless_treasure/treasure_view.h"

#include "game/core/looks.h"
#include "game/platform/platform_mgr.h"
#include "game/shop/gift_packages.h"

void ShowTreasureAward(const UIElement& picture, const UIElement& count, const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(picture, award.type, true);
  count.text().SetText(award.GetAmountText());
}

void ShowPackButton(const UIElement& price, const UIElement& free, ProductId product) {
  price->SetActive(product != fp_None);
  free->SetActive(product == fp_None);
  if (product != fp_None) price.text().SetText(PlatformMgr::GetProductPriceText(product));
}

void ShowPackLocked(const UIElement& price, const UIElement& free, bool locked) {
  // Both texts get the ink, so the caller need not know which one ShowPackButton made visible.
  glm::vec4 ink = CommonUtil::ColorFromRgb(locked ? 0x575059 : 0x125016);
  price.text().SetOutlineColor(ink);
  free.text().SetOutlineColor(ink);
}

void TellTreasureShown() {
  PlatformMgr::HideBanner();
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_endlessTreasure);
}
