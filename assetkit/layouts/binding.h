// The class between a layout and the code of its view: one getter for each element that has a name.
#pragma once

#include <string>
#include <vector>

#include "assetkit/layouts/compile.h"

namespace layouts {

// The header with the bindings of a file's templates; those without a class have none. Throws when two paths would give
// the same getter.
std::string WriteBindings(const std::string& file, const std::vector<Template>& templates);

// A .paths file: a template's name on a line of its own, then indented the paths that code asks for, in quotation marks
// where one ends in a blank. Throws "file:line: reason" for the first that a template lacks.
void CheckPaths(const std::string& file, const std::string& text, const std::vector<Template>& templates);

}  // namespace layouts
