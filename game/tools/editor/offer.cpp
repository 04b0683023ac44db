/*
 * Makes the editor's views and widgets known to the game by handing their types, with the matching
 * names, to OfferView and OfferWidget. Nothing is opened here.
 */
#include "game/tools/editor/offer.h"

#include "game/core/offer.h"
#include "game/tools/editor/adjust_entity_view.h"
#include "game/tools/editor/editor_pickers.h"
#include "game/tools/editor/editor_view.h"

void OfferEditor() {
  // A view goes with a dz_ id and a name, and where it has a controller of its own, that type
  // comes second.
  OfferView<Orvane_UIEditorView, Orvane_UIEditorViewCtrl>(dz_Editor, "Orvane_UIEditorView");
  OfferView<Orvane_UIEditorEntitySelectView, Orvane_UIEditorEntitySelectViewCtrl>(dz_EditorEntitySelect,
                                                                                  "Orvane_UIEditorEntitySelectView");
  // This view names no controller type, so OfferView has to manage with the view alone.
  OfferView<Orvane_UIEditorAllEntitySpriteView>(dz_EditorAllEntitySprite, "Orvane_UIEditorAllEntitySpriteView");
  OfferView<Orvane_UIEditorNoticeView, Orvane_UIEditorNoticeViewCtrl>(dz_EditorNotice, "Orvane_UIEditorNoticeView");
  OfferView<Orvane_UIAdjustEntityView, Orvane_UIAdjustEntityViewCtrl>(dz_AdjustEntity, "Orvane_UIAdjustEntityView");
  // Widgets have no id; the string is all they are offered under, so each must differ from the
  // others.
  OfferWidget<Orvane_UIEditorEntityNode>("Orvane_UIEditorEntityNode");
  OfferWidget<Orvane_UIEditorEntityAddNode>("Orvane_UIEditorEntityAddNode");
  OfferWidget<Orvane_UIEditorLevelVarient>("Orvane_UIEditorLevelVarient");
  OfferWidget<Orvane_UIEditorModeScaleNode>("Orvane_UIEditorModeScaleNode");
  OfferWidget<Orvane_UIEditorEntitySelectCategoryNode>("Orvane_UIEditorEntitySelectCategoryNode");
  OfferWidget<Orvane_UIEditorEntitySelectNode>("Orvane_UIEditorEntitySelectNode");
  OfferWidget<Orvane_UIAdjustEntityNodeWidget>("Orvane_UIAdjustEntityNodeWidget");
}
