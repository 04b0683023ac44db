// What both looks of the endless treasure share: packs that are taken in order, for nothing or for money, and the time
// that is left for them.
#pragma once

#include "engine/data/every.h"
#include "game/core/binding.h"
#include "game/core/pop_param.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/store.h"
#include "game/shop/endless_treasure/endless_treasure_mgr.h"

// "x3", or how long something is free, with its picture in its own size.
void ShowTreasureAward(const UIElement& picture, const UIElement& count, const Orvane_PropConfig& award);
void ShowPackButton(const UIElement& price, const UIElement& free, ProductId product);
void ShowPackLocked(const UIElement& price, const UIElement& free, bool locked);  // a grey button has grey ink
void TellTreasureShown();  // the store's books; the banner makes room

template <class Binding, UIViewId id>
class TreasureView : public Binding {
 public:
  void OnShow() override {
    TellTreasureShown();
    Build();
    Look();
  }
  void OnUpdate() override {
    if (look_.Due()) Look();
  }
  void OnClose() override { PlatformMgr::BringBackBanner(); }

  void OnPaySuccess(const Args& args) {
    ProductId product = args.Enum(0, fp_None);
    bool taken = product != fp_None && built_for_ < Orvane_EndlessTreasurePackTable::GetEndlessTreasurePackCount() &&
                 PackOf(built_for_).Product == product && Treasure().Stage() == built_for_ + 1;
    if (!taken) return;
    PlatformMgr::DeliveredGoods.clear();  // the pack shows what was in it
    PackTaken(std::exchange(built_for_, built_for_ + 1));
  }

 protected:
  static Orvane_EndlessTreasureMgr& Treasure() { return Orvane_EndlessTreasureMgr::GetInstance(); }
  static const EndlessTreasurePack& PackOf(int stage) {
    return Orvane_EndlessTreasurePackTable::Packs()[static_cast<size_t>(stage)];
  }
  static void Close() { UIMgr::GetInstance().CloseView(id); }

  virtual void ShowPacks() = 0;
  virtual void ShowTimeLeft() = 0;
  virtual void PackTaken(int stage) = 0;  // it is stored; the view moves on

  void Build() {
    built_for_ = Treasure().Stage();
    ShowPacks();
  }
  void ClickPack(int stage, const UIElement& button) {
    if (stage != Treasure().Stage()) return HintAt(button, "EndlessLockDesc");
    CommonUtil::PlayClickSound();
    if (PackOf(stage).Product != fp_None) return PlatformMgr::Purchase(PackOf(stage).Product, fo_Endless);
    if (Treasure().ClaimFreePack(stage)) PackTaken(std::exchange(built_for_, stage + 1));
  }

 private:
  void Look() { Treasure().IsEndlessTreasureOpen() ? ShowTimeLeft() : Close(); }
  int built_for_ = 0;
  engine::Every look_{1};
};

template <class View>
class TreasureViewCtrl final : public UIViewCtrl<View> {
 public:
  TreasureViewCtrl() { this->Hear(bw_OnPaySuccess, &View::OnPaySuccess); }
};
