// A hint that rises over something: what bw_OnMainPop carries, as Value::Of(Orvane_PopParam{…}).
#pragma once

#include <glm/vec3.hpp>
#include <string>

#include "engine/scene/object.h"
#include "game/core/args.h"

struct Orvane_PopParam {
  engine::Ref<engine::Object> Target;  // none: the middle of the screen
  glm::vec3 WorldPos{0};               // in place of the target
  bool UseWorldPos = false;
  std::string Message;
  bool IsLangKey = false;
  Args FormatArgs;  // of the key's text
};

void HintAt(engine::Object* target, const char* key, const Args& args = {});
