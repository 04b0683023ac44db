/*
 * Packs a language key, its arguments and a target into an Orvane_PopParam and dispatches it with
 * bw_OnMainPop.
 */
#include "game/core/pop_param.h"

#include "game/core/event_system.h"

void HintAt(engine::Object* target, const char* key, const Args& args) {
  const Orvane_PopParam hint{.Target = target, .Message = key, .IsLangKey = true, .FormatArgs = args};
  ZEventSystem::Dispatch(bw_OnMainPop, {Value::Of(hint)});
}
