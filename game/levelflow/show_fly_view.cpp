/*
 * Lets the icons of a reward fly over the screen. FlyElements sets up one sequence for the whole
 * flock, and AddElement puts a pop and a curved way into it for each icon. The state of an icon is
 * a Flight, shared by its tweens: Start hangs a trail on it, and Arrive lets the trail go and
 * returns the widget to its list. The handle tells the caller when the whole flock is done.
 */
#include "game/levelflow/show_fly_view.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/data/random.h"
#include "game/core/particle_mgr.h"
#include "game/core/view_flow.h"

using engine::Ease;

namespace {

constexpr int kMost = 5;
constexpr float kScatter = 20, kScatterEdge = 340;  // each icon begins near the one before, on the screen
constexpr float kBulge = 100, kHalfWidth = 360;     // the way bends to the left, never off the screen
// Seconds: the pop before the way, then the least and the most that the way may take.
constexpr double kPop = 0.2, kShortest = 0.48, kLongest = 0.72;
constexpr float kTrailScale = 100;
constexpr double kTrailFades = 2;  // after the arrival

}  // namespace

void Orvane_UIFlyElementWidget::SetSprite(const engine::Sprite* sprite, float scale) {
  element_img().image().SetSprite(sprite);
  element_img().image().SetNativeSize();
  element_img()->SetLocalScale(scale);
}

// One icon on its way. Tweens share it: it ends with them.
struct Orvane_UIShowFlyView::Flight {
  Orvane_UIFlyElementWidget* element;
  // A copy, because the callbacks and scales are needed long after the caller's parameter may be
  // gone.
  Orvane_ShowFlyParam param;
  glm::vec2 points[4];
  std::shared_ptr<ParticleObject> trail;
};

void Orvane_UIShowFlyView::OnInit() {
  Orvane_UIShowFlyViewBinding::OnInit();
  elements_.Init(m_UI_FLY_ELEMENT_WIDGET, &GetObject());
}

std::shared_ptr<FlyHandle> Orvane_UIShowFlyView::FlyElements(const Orvane_ShowFlyParam& param) {
  if (param.count <= 0) return nullptr;
  engine::Random& random = engine::LooksRandom();
  glm::vec2 from = engine::canvases::ToLocal(*GetRect(), param.from);
  glm::vec2 to = engine::canvases::ToLocal(*GetRect(), param.to);
  engine::Sequence flights;
  double at = param.delay;
  for (int left = std::min(param.count, kMost); left > 0; --left) {
    // The scatter shrinks towards the edge: at x = 330 it is 10, so the next icon stays within
    // 340, and from 340 on it is 0.
    float scatter = std::clamp(kScatterEdge - std::abs(from.x), 0.0f, kScatter);
    from.x += random.Float(-scatter, scatter);
    from.y += random.Float(-scatter, scatter);
    AddElement(flights, at, param, from, to);
    // Icons follow each other by about a tenth of a second; the fifth starts some 0.4 seconds
    // after the first.
    at += random.Float(0.08f, 0.12f);
  }
  auto handle = FlyHandle::Get();
  // It stands for the whole flock, so it is 1 for five icons as well.
  handle->Count = 1;
  flights.OnComplete([handle] { FlyHandle::Release(handle); });
  return handle;
}

void Orvane_UIShowFlyView::AddElement(engine::Sequence& flights, double at, const Orvane_ShowFlyParam& param,
                                      glm::vec2 from, glm::vec2 to) {
  // With a start at x = -300 and an end at 0 the bulge is 60, not 100. The control points then
  // reach -360 at the furthest, and a Bézier curve stays within the hull of its points.
  float bulge = std::min({kBulge, from.x + kHalfWidth, to.x + kHalfWidth});
  auto flight = std::make_shared<Flight>(
      Flight{&elements_.Take(), param, {from, {from.x - bulge, from.y}, to - bulge, to}, nullptr});
  flight->element->SetSprite(param.icon, 1);
  flight->element->GetRect()->SetAnchoredPosition(from);
  engine::Object* object = &flight->element->GetObject();
  // Hidden by its size until its turn comes, since the widgets are all taken at once.
  object->SetLocalScale(0);
  flights.Insert(at, engine::ScaleTo(object, param.popScale, kPop).SetEase(Ease::kOutSine));

  // A thousand pixels a second within limits: 600 take 0.6 seconds, 300 take 0.48 and 900 take
  // 0.72.
  double seconds = std::clamp(glm::distance(from, to) / 1000.0, kShortest, kLongest);
  engine::Tween way = engine::FromTo(0, 1, seconds, [flight, object](float t) {
    const auto& p = flight->points;
    object->SetLocalScale(glm::mix(flight->param.popScale, flight->param.arriveScale, t));
    object->GetRect()->SetAnchoredPosition(CommonUtil::CubicBezier(t, p[0], p[1], p[2], p[3]));
  });
  way.SetEase(Ease::kInCubic).OnStart([this, flight] { Start(*flight); }).OnComplete([this, flight] {
    Arrive(*flight);
  });
  // The way begins when the pop has ended, so the two tweens don't fight over the scale.
  flights.Insert(at + kPop, way);
}

void Orvane_UIShowFlyView::Start(Flight& flight) {
  // Called when the icon sets off, 0.2 seconds after it began to appear.
  if (flight.param.onStart) flight.param.onStart();
  engine::Object* element = &flight.element->GetObject();
  // Long enough for the slowest way and the glow after it, 2.72 seconds in all. There may be no
  // trail, and the icon then flies without one.
  flight.trail = ParticleMgr::GetInstance().Play(m_EFFECT_SOURCE_TRAIL, 0, 0, kLongest + kTrailFades, false, element);
  if (!flight.trail) return;
  flight.trail->SetSortingLayer(GetCanvas().SortingLayer());
  // One below the canvas, so the trail is drawn behind the icons.
  flight.trail->SetOrder(GetCanvas().SortingOrder() - 1);
  flight.trail->GetRoot()->SetLayerOfTree(GetObject().Layer());
  flight.trail->GetRoot()->SetLocalScale(kTrailScale);
}

void Orvane_UIShowFlyView::Arrive(Flight& flight) {
  if (flight.param.onArrive) flight.param.onArrive();
  if (flight.trail && flight.trail->GetRoot()) {  // what still glows stays where the icon arrived
    // Must come before GiveBack, or the trail would stay a child of a widget that the next flight
    // may take.
    flight.trail->GetRoot()->SetParent(&GetObject(), true);
    flight.trail->Stop();
  }
  elements_.GiveBack(*flight.element);
}
