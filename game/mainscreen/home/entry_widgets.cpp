#include "game/mainscreen/home/entry_widgets.h"

#include "engine/data/clock.h"
#include "game/core/common_texts.h"
#include "game/state/item_mgr.h"

void Orvane_UIMainDoubleCollectHint::Attached() {
  Orvane_UIMainDoubleCollectHintBinding::Attached();
  WantUpdates(true);
  Refresh();
}

void Orvane_UIMainDoubleCollectHint::Refresh() {
  float seconds = Orvane_ItemMgr::GetInstance().GetInfinitySeconds(fr_InfinityDoubleCollect);
  show_go()->SetActive(seconds > 0);
  if (seconds > 0) CommonUtil::ShowCountdown(&show_go_double_collect_hint_time_left_txt().text(), seconds);
}

void Orvane_UIMainDoubleCollectHint::Update() {
  double now = engine::TheClock().Now();
  if (now - refreshed_ < 1) return;
  refreshed_ = now;
  Refresh();
}

void Orvane_UIMainShowEntryCollectWidget::Show(const engine::Sprite* sprite, int count, float scale) {
  engine::Image& image = show_img().image();
  image.SetSprite(sprite);
  image.SetNativeSize();
  image.GetRect()->SetSize(image.GetRect()->Size() * scale);
  count_txt().text().SetText(count < 2 ? "" : "+" + std::to_string(count));
}
