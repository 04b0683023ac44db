// What the canvas pass costs: a full screen of the interface that stands still, with 150 things in flight, and after
// changes of the tree. The lists for the device are counted in.
#include <functional>

#include "engine/draw/draw_list.h"
#include "engine/ui/canvas_pass.h"
#include "engine/ui/graphic.h"
#include "engine/ui/text.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

using namespace engine;

namespace speed {
namespace {

// Builds a tree of panels, labels and coins and reports, for several kinds of change, the thread
// time and allocations that a frame costs. MeasureCanvas builds the tree once and hands each
// change to Measure, which runs it, the canvas pass and the filling of a draw list. The changes
// share the tree, so the coins stay on their own canvas in the cases that follow the one that
// moved them.
Object& Add(const char* name, Object& parent, glm::vec2 at, glm::vec2 size) {
  Object& object = Object::Create(name, &parent);
  object.Add<Rect>().SetSizeDelta(size);
  object.GetRect()->SetAnchoredPosition(at);
  return object;
}

void Measure(const char* what, const char* aim, const std::function<void(int)>& change) {
  Numbers times, made;
  DrawList frame;
  for (int i = 0; i < 400; ++i) {
    // Allocations are counted frame by frame and the middle is reported, so a few frames with a
    // burst of them don't raise the figure as they would a mean.
    long before = Allocations();
    double start = ThreadMs();
    change(i);
    canvases::RunPass();
    frame.Clear();
    for (Sheet* sheet : CanvasPass::Sheets()) sheet->DrawFlat(frame);
    // The first 100 frames warm up and are dropped, which leaves 300 samples.
    if (i < 100) continue;
    times.push_back(ThreadMs() - start);
    made.push_back(static_cast<double>(Allocations() - before));
  }
  Tell(what, Figure("%.3f ms, %.0f allocations", times.Middle(), made.Middle()), aim);
}

}  // namespace

void MeasureCanvas() {
  Object& root = Object::Create("root");
  root.Add<Canvas>().SetStage(Canvas::Stage::kRoot);
  std::vector<Object*> panels;
  std::vector<Text*> texts;
  for (int panel = 0; panel < 25; ++panel) {
    Object& owner = Add("panel", root, {panel % 5 * 140 - 280, panel / 5 * 250 - 500}, {130, 240});
    owner.Add<Image>();
    if (panel % 5 == 0) owner.Add<RectMask>();
    panels.push_back(&owner);
    for (int i = 0; i < 8; ++i) {
      Object& row = Add("row", owner, {0, i * 30 - 100}, {120, 28});
      row.Add<Image>().SetColor({0.2f, 0.5f, 0.8f, 1});
      texts.push_back(&Add("label", row, {0, 0}, {110, 26}).Add<Text>());
      texts.back()->SetFontSize(14);
      texts.back()->SetOutline(3, {0, 0, 0, 1});
      texts.back()->SetText("Row " + std::to_string(panel * 8 + i));
    }
  }
  std::vector<Object*> flying;
  for (int i = 0; i < 150; ++i) {
    flying.push_back(&Add("coin", root, {i * 4 - 300, 0}, {40, 40}));
    flying.back()->Add<Image>();
  }
  Measure("an interface of 600 elements: nothing changes", "no allocation", [](int) {});
  Measure("  150 things move", "", [&](int frame) {
    for (size_t i = 0; i < flying.size(); ++i) {
      flying[i]->GetRect()->SetAnchoredPosition({i * 4.0f - 300, frame % 50 * 3.0f});
    }
  });
  Measure("  they move on a canvas of their own", "", [&](int frame) {
    // The canvas is made and the coins are moved over at frame 0, within the warm-up, so this work
    // stays out of the figures.
    if (frame == 0) {
      Canvas& canvas = Add("layer", root, {0, 0}, {720, 1280}).Add<Canvas>();
      canvas.SetOverrideSorting(true);
      canvas.SetSortingLayer(10);
      for (Object* coin : flying) coin->SetParent(&canvas.GetObject(), false);
    }
    for (size_t i = 0; i < flying.size(); ++i) {
      // The height climbs by 3 a frame, from 0 to 147, and starts over every 50 frames; each coin
      // therefore has a new position in every frame.
      flying[i]->GetRect()->SetAnchoredPosition({i * 4.0f - 300, frame % 50 * 3.0f});
    }
  });
  Measure("  a counter ticks", "", [&](int frame) { texts[3]->SetText("Row " + std::to_string(frame)); });
  // Odd frames show the panel and even ones hide it, so its state flips in every frame, together
  // with the eight rows below it.
  Measure("  something appears or goes", "", [&](int frame) { panels[7]->SetActive(frame % 2); });
}

}  // namespace speed
