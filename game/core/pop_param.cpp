#include "game/core/pop_param.h"

#include "game/core/event_system.h"

void HintAt(engine::Object* target, const char* key) {
  ZEventSystem::Dispatch(bw_OnMainPop,
                         {Value::Of(Orvane_PopParam{.Target = target, .Message = key, .IsLangKey = true})});
}
