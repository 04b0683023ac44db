/*
 * Passes a flight on to the overlay that draws it, and gives back null when that view can't be
 * had.
 */
#include "game/levelflow/show_fly.h"

#include "game/core/ui_mgr.h"

std::shared_ptr<FlyHandle> CommonUtil::FlyWithParam(const Orvane_ShowFlyParam& param) {
  auto* overlay = UIMgr::GetInstance().GetView<IShowFly>(dz_ShowFly);
  return overlay ? overlay->FlyElements(param) : nullptr;
}
