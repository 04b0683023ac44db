// How a folder offers its views and widgets, in its offer.cpp: by the names that layouts call them.
#pragma once

#include <memory>

#include "engine/ui/templates.h"
#include "game/core/ui_mgr.h"

template <class TView, class TCtrl = UIViewCtrl<TView>>
void OfferView(UIViewId id, const char* view_class) {
  engine::templates::OfferClass(view_class, [] { return std::make_unique<TView>(); });
  UIMgr::GetInstance().AddCtrl(id, std::make_unique<TCtrl>());
}

template <class T>
void OfferWidget(const char* name) {
  engine::templates::OfferClass(name, [] { return std::make_unique<T>(); });
}
