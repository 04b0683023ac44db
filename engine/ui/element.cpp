/*
 * Complains of an element used as a kind its layout did not give it, with its path below the
 * topmost ancestor.
 */
#include "engine/ui/element.h"

#include "engine/data/complain.h"

namespace engine {

void Element::ComplainOfKind(const char* tag) const {
  std::string path = object_->Name();
  for (const Object* o = object_->Parent(); o && o->Parent(); o = o->Parent()) path = o->Name() + "/" + path;
  Complain("used as a <" + std::string(tag) + ">, which its layout does not make it: " + path);
}

}  // namespace engine
