#include "game/shop/endless_treasure/treasure_view.h"

#include "game/core/event_system.h"
#include "game/core/looks.h"
#include "game/core/pop_param.h"
#include "game/core/res_mgr.h"
#include "game/platform/platform_mgr.h"
#include "game/shop/gift_packages.h"

void ShowTreasureAward(const UIElement& picture, const UIElement& count, const Orvane_PropConfig& award) {
  picture.image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(CommonUtil::GetResourceIcon(award.type)));
  picture.image().SetNativeSize();
  count.text().SetText((ObjectUtil::HasItemKind(award.type) ? "" : "x") + award.GetCountText());
}

void ShowPackButton(const UIElement& price, const UIElement& free, ProductId product) {
  price->SetActive(product != fp_None);
  free->SetActive(product == fp_None);
  if (product != fp_None) price.text().SetText(PlatformMgr::GetProductPriceText(product));
}

void TellTreasureShown() {
  PlatformMgr::HideBanner();
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_endlessTreasure);
}

void HintAtLock(const UIElement& button) {
  Orvane_PopParam hint{.Target = static_cast<engine::Object*>(button), .Message = "EndlessLockDesc", .IsLangKey = true};
  ZEventSystem::Dispatch(bw_OnMainPop, {Value::Of(hint)});
}
