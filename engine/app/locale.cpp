/*
 * Joins language and country of SDL's first preferred locale with "_", or gives the language alone
 * without a country.
 */
#include "engine/app/locale.h"

#include <SDL_locale.h>

namespace engine {

std::string SystemLocale() {
  std::string name;
  SDL_Locale* locales = SDL_GetPreferredLocales();
  if (locales && locales->language) {
    name = locales->language;
    if (locales->country) name = name + "_" + locales->country;
  }
  SDL_free(locales);
  return name;
}

}  // namespace engine
