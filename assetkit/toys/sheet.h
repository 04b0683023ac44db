// "assetkit toysheet build/assets/toys/Food_ sheet.png": all toys whose files begin so on one picture, to judge them
// by. Each one large as in its portrait, and below it at the board's own size from four sides.
#pragma once

#include <string>

namespace toys {

void PaintSheet(const std::string& files, const std::string& picture);

}  // namespace toys
