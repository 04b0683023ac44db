#include "game/mainscreen/prop_widgets.h"

#include "game/core/looks.h"
#include "game/core/res_mgr.h"

void Orvane_UIPropQuadWidget::SetProp(const Orvane_PropConfig& prop) {
  prop_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(CommonUtil::GetResourceIcon(prop.type)));
  bool plain = prop.type == fr_Coin || ObjectUtil::HasItemKind(prop.type);
  coin_txt()->SetActive(plain);
  count_txt()->SetActive(!plain);
  (plain ? coin_txt() : count_txt()).text().SetText((plain ? "" : "x") + prop.GetCountText());
}
