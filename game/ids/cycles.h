// How long a ranking runs.
#pragma once

namespace HaldorDefine {

enum class CycleType { Month, Week, Day, Hour, Minute };

}  // namespace HaldorDefine
