#include "game/views.h"

#include "engine/ui/templates.h"
#include "game/core/ui_mgr.h"
#include "game/platform/language_view.h"
#include "game/platform/quit_view.h"

namespace {

template <class T>
void OfferWidget(const char* name) {
  engine::templates::OfferClass(name, [] { return std::make_unique<T>(); });
}

}  // namespace

void OfferViews() {
  UIMgr::Offer<Orvane_UILanguageView>(dz_Language, "Orvane_UILanguageView");
  UIMgr::Offer<Orvane_UIQuitView>(dz_Quit, "Orvane_UIQuitView");

  OfferWidget<Orvane_UILanguageNodeWidget>("Orvane_UILanguageNodeWidget");
}
