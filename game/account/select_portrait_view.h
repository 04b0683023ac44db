// dz_SelectPortrait: choosing one's portrait out of all there are.
#pragma once

#include <vector>

#include "game/account/player_block.h"
#include "game/core/popup_view.h"
#include "ui/name_binding.h"

class Orvane_UISelectPortraitView final : public PopupView<Orvane_UISelectPortraitViewBinding, dz_SelectPortrait> {
 public:
  void OnInit() override;
  void OnShow() override;
  // Leaves the mark in the grid alone, so a choice not yet confirmed survives a change of name.
  void RefreshPlayer() { player_.Refresh(); }

 private:
  void LayoutPortraitGrid();
  void SelectPortrait(int id);
  void ConfirmPortrait();
  void ScrollToSelected();

  std::vector<Orvane_UIPortraitNode*> nodes_;  // by id
  PlayerBlock player_;
  // The id marked in the grid, not yet the stored one.
  int selected_ = 0;
};

class Orvane_UISelectPortraitViewCtrl final : public UIViewCtrl<Orvane_UISelectPortraitView> {
 public:
  Orvane_UISelectPortraitViewCtrl() {
    // The name can change while this view is open, since a tap on the player block leads to
    // dz_ChangeName.
    for (ZEventType event : {bw_OnPortraitChange, bw_OnNameChange, bw_OnGoldPortraitChange}) {
      Hear(event, &Orvane_UISelectPortraitView::RefreshPlayer);
    }
  }
};
