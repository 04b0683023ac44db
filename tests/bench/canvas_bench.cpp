// What the canvas pass costs: a full screen of the interface that stands still, with 150 things in flight, and after
// changes of the tree. No window, no drawing; the lists for the device are counted in.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <new>
#include <vector>

#include "engine/draw/draw_list.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas_pass.h"
#include "engine/ui/graphic.h"
#include "engine/ui/text.h"

// Builds a tree of panels, rows, labels and coins under one root canvas, then times the canvas
// pass after different changes to it. Measure runs a change, the pass and the filling of a draw
// list 400 times and prints one row of figures. The replaced operator new feeds a counter that
// Measure reads around its timed frames. The cases share one tree and run in order, so what an
// earlier case did to it still holds in the later ones.
static long allocations = 0;
void* operator new(size_t size) {
  ++allocations;
  // malloc may return null for zero bytes, which would be taken here for a lack of memory, so at
  // least one byte is asked for.
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

using namespace engine;

namespace {

Object& Add(const char* name, Object& parent, glm::vec2 at, glm::vec2 size) {
  Object& object = Object::Create(name, &parent);
  object.Add<Rect>().SetSizeDelta(size);
  object.GetRect()->SetAnchoredPosition(at);
  return object;
}

void Measure(const char* what, const std::function<void(int)>& change) {
  std::vector<double> times;
  DrawList frame;
  long before = 0;
  for (int i = 0; i < 400; ++i) {
    // The first 100 frames count in neither figure, which keeps one-time work, such as the set-up
    // a case does at frame 0, out of the result.
    if (i == 100) before = allocations;
    auto start = std::chrono::steady_clock::now();
    change(i);
    canvases::RunPass();
    frame.Clear();
    for (Sheet* sheet : CanvasPass::Sheets()) sheet->DrawFlat(frame);
    double ms = std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    if (i >= 100) times.push_back(ms);
  }
  double made = static_cast<double>(allocations - before) / 300;
  std::sort(times.begin(), times.end());
  // Of 300 sorted times, index 150 is the middle and index 285 leaves 14 slower ones, about one in
  // 20. The triangles are those of the last frame, since the list is cleared before each filling.
  std::printf("%-34s %6.3f ms  (worst of 20: %.3f)  %7.1f allocations  %zu triangles\n", what, times[150], times[285],
              made, frame.indices.size() / 3);
}

}  // namespace

int main() {
  Object& root = Object::Create("root");
  root.Add<Canvas>().SetStage(Canvas::Stage::kRoot);
  std::vector<Object*> panels;
  std::vector<Text*> texts;
  for (int panel = 0; panel < 25; ++panel) {
    // Panel 7 stands in column 2, row 1: x = 2 * 140 - 280 = 0 and y = 1 * 250 - 500 = -250.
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
  std::printf("%d objects\n", scene::ObjectCount());
  Measure("nothing changes", [](int) {});
  Measure("150 things move", [&](int frame) {
    for (size_t i = 0; i < flying.size(); ++i) {
      flying[i]->GetRect()->SetAnchoredPosition({i * 4.0f - 300, frame % 50 * 3.0f});
    }
  });
  Measure("150 things move on their own canvas", [&](int frame) {
    if (frame == 0) {
      Canvas& canvas = Add("layer", root, {0, 0}, {720, 1280}).Add<Canvas>();
      canvas.SetOverrideSorting(true);
      canvas.SetSortingLayer(10);
      for (Object* coin : flying) coin->SetParent(&canvas.GetObject(), false);
    }
    for (size_t i = 0; i < flying.size(); ++i) {
      flying[i]->GetRect()->SetAnchoredPosition({i * 4.0f - 300, frame % 50 * 3.0f});
    }
  });
  Measure("a counter ticks", [&](int frame) { texts[3]->SetText("Row " + std::to_string(frame)); });
  Measure("something appears or goes", [&](int frame) { panels[7]->SetActive(frame % 2); });
}
