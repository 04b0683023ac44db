// The pieces of the level editor's bars.
#pragma once

#include <string>

#include "game/state/config_tools.h"
#include "game/tools/tool_field.h"
#include "ui/editor_binding.h"

// A kind of thing in the level, and how many.
class Orvane_UIEditorEntityNode final : public Orvane_UIEditorEntityNodeBinding {
 public:
  void SetInfo(const Orvane_LevelEntityInfo& info);
  ToolField Count;
};

class Orvane_UIEditorEntityAddNode final : public Orvane_UIEditorEntityAddNodeBinding {};

// One of the level's variants, or what adds another.
class Orvane_UIEditorLevelVarient final : public Orvane_UIEditorLevelVarientBinding {
 public:
  int VariantIndex = -1;
  void SetVariant(int index);  // -1: "+"
  void SetSelected(bool on) { select_go()->SetActive(on); }
};

// A factor for the level's other things, and what is drawn then.
class Orvane_UIEditorModeScaleNode final : public Orvane_UIEditorModeScaleNodeBinding {
 public:
  ToolField Scale;
  void SetStats(EntityConfigMgr::MeshSize size);
};

// A toy's picture as large as fits into the side, or its name where there is none.
void ShowEntityPicture(const std::string& id, UIElement picture, UIElement name, float side);
