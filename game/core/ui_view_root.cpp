/*
 * Builds the three canvases and the root object that lie around all views, and runs what belongs
 * to no single view: input block, notices, syncing mark, loading picture, curtain and background.
 * Locks, syncing and background are counted, so each show needs its hide, and the thing goes away
 * when the count is back at 0. Before rendering, the root's size is compared with the last one; a
 * change drops the cached sizes and the captured picture and has the views laid out again.
 */
#include "game/core/ui_view_root.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "engine/app/app.h"
#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/draw/texture.h"
#include "engine/ui/pointer.h"
#include "engine/ui/templates.h"
#include "game/core/hooks.h"
#include "game/core/localization.h"
#include "game/core/ui_mgr.h"

using engine::Ease;
using engine::Object;

namespace {

constexpr glm::vec4 kGrey{0.1796875f, 0.1796875f, 0.1796875f, 1};
constexpr glm::vec4 kDim{0.02f, 0.10f, 0.26f, Orvane_UIViewRoot::ShowBgAlpha};
constexpr glm::vec4 kClear{0};

engine::Canvas& MakeCanvas(const char* name, engine::Canvas::Stage stage) {
  Object& object = Object::Create(name);
  // The canvases are made once and have to outlast the scenes.
  object.SurviveLoads();
  object.Add<engine::Rect>();
  engine::Canvas& canvas = object.Add<engine::Canvas>();
  canvas.SetStage(stage);
  return canvas;
}

}  // namespace

// --- Coming up -------------------------------------------------------------------------------------------------------

Orvane_UIViewRoot& Orvane_UIViewRoot::Create() {
  engine::Canvas& back = MakeCanvas("BackCanvas", engine::Canvas::Stage::kBack);
  engine::Canvas& middle = MakeCanvas("MiddleCanvas", engine::Canvas::Stage::kMiddle);
  engine::Canvas& ui = MakeCanvas("UICanvas", engine::Canvas::Stage::kRoot);
  Object* parts = engine::templates::Make("UI_ROOT", &ui.GetObject());
  auto& root = parts->Add<Orvane_UIViewRoot>();
  // Set after the component is added: Attached uses none of these, while the hook below may.
  root.back_canvas_ = &back;
  root.middle_canvas_ = &middle;
  root.ui_canvas_ = &ui;
  if (Hooks.root_made) Hooks.root_made();
  engine::app::OnPause([](bool pause) {
    // Looks the instance up at each pause instead of holding on to this root.
    if (Instance()) Instance()->OnApplicationPause(pause);
  });
  return root;
}

void Orvane_UIViewRoot::Attached() {
  instance_ = this;
  root_transform_ = Part("RootTransform").GetRect();
  // The template's parts are put into their resting state here, so it does not matter how they
  // were left in it.
  Part("UIBlock").SetActive(false);
  Part("Loading").SetActive(false);
  Part("ui_syncing").SetActive(false);
  Part("GameLoadingCg").Get<engine::CanvasGroup>()->SetAlpha(0);
  Part("ui_bg").Get<engine::RawImage>()->SetColor(kClear);
  // Holds `this`; Destroyed has to take it back.
  engine::canvases::OnWillRender([this] { OnWillRenderCanvases(); });
  WantUpdates(true);
}

// The callback would otherwise call into a root that is gone.
void Orvane_UIViewRoot::Destroyed() { engine::canvases::OnWillRender(nullptr); }

// The path must name an existing child: the result is used unchecked.
Object& Orvane_UIViewRoot::Part(const char* path) const { return *GetObject().Find(path); }

// --- Input lock ------------------------------------------------------------------------------------------------------

void Orvane_UIViewRoot::LockInput() {
  // After two locks and one unlock the block still stands.
  ++input_locks_;
  Part("UIBlock").SetActive(true);
}

void Orvane_UIViewRoot::UnlockInput() {
  // A surplus unlock stops at 0, so it cannot cancel the next lock.
  input_locks_ = std::max(0, input_locks_ - 1);
  Part("UIBlock").SetActive(input_locks_ > 0);
}

// --- Toasts and marks ------------------------------------------------------------------------------------------------

Orvane_UIViewRoot::Notice& Orvane_UIViewRoot::FreeNotice() {
  // Finished notices are used again; a new one is made when all are still rising.
  for (auto& notice : notices_) {
    if (!notice->busy) return *notice;
  }
  Object* object = engine::templates::Make("UI_NOTICE", &Part("NoticeRoot"));
  // Each notice is allocated on its own, so its address holds when the list grows; the animation
  // in ShowNotice keeps a pointer to it.
  notices_.push_back(std::make_unique<Notice>());
  Notice& notice = *notices_.back();
  notice.rect = object->GetRect();
  notice.text = object->Find("notice_txt")->Get<engine::Text>();
  notice.group = object->Get<engine::CanvasGroup>();
  return notice;
}

void Orvane_UIViewRoot::ShowNotice(const std::string& text, bool localise) {
  if (text.empty()) return;
  Notice& notice = FreeNotice();
  notice.busy = true;
  if (localise) {
    LocalizationMgr::GetInstance().SetLocalizedText(notice.text.Get(), text, 1);
  } else {
    notice.text->SetText(text);
  }
  // A reused notice was left switched off, moved up and faded out by its last run.
  notice.rect->GetObject().SetActive(true);
  notice.rect->SetAnchoredPosition({0, 0});
  notice.group->SetAlpha(1);
  engine::Sequence rise;
  rise.AppendInterval(0.3);
  rise.Append(engine::MoveY(notice.rect.Get(), 100, 2).SetEase(Ease::kOutSine));
  // Joined to the move: after 0.3 s of rest both take 2 s, so a notice lasts 2.3 s.
  rise.Join(engine::Fade(notice.group.Get(), 0, 2).SetEase(Ease::kOutQuad));
  rise.OnComplete([slot = &notice] {
    slot->rect->GetObject().SetActive(false);
    // From here FreeNotice may hand it out again.
    slot->busy = false;
  });
}

void Orvane_UIViewRoot::CountSyncing(bool show, const char* words) {
  syncing_ = std::max(0, syncing_ + (show ? 1 : -1));
  Part("ui_syncing").SetActive(syncing_ > 0);
  // Hiding leaves the words alone, since another sync may still be showing them.
  if (!show) return;
  Part("ui_syncing/words_img").SetActive(words != nullptr);
  auto* text = Part("ui_syncing/sync_txt").Get<engine::Text>();
  words ? LocalizationMgr::GetInstance().SetLocalizedText(text, words, 1) : text->SetText("");
}

void Orvane_UIViewRoot::ShowSyncing(bool show, bool lock_input) {
  CountSyncing(show);
  // The hiding call must pass the same `lock_input` as the showing one, or the lock count no
  // longer matches.
  if (lock_input) show ? LockInput() : UnlockInput();
}

void Orvane_UIViewRoot::ShowLoginSyncing(bool show, bool is_login) {
  // The words matter when showing; CountSyncing returns before using them on hiding.
  CountSyncing(show, is_login ? "FbLogining" : "FbLogouting");
  show ? LockInput() : UnlockInput();
}

// --- Loading bar and curtain -----------------------------------------------------------------------------------------

void Orvane_UIViewRoot::ShowLoading() {
  Part("Loading").SetActive(true);
  Part("Loading/LoadingPro").Get<engine::Image>()->SetFillAmount(0);
  SetLoadingProgress(0);
}

void Orvane_UIViewRoot::SetLoadingProgress(float progress) {
  // Rounded down, so 0.999 reads 99% and 100% appears when the bar is full.
  int percent = static_cast<int>(std::floor(progress * 100));
  Part("Loading/LoadingProTxt").Get<engine::Text>()->SetText(std::to_string(percent) + "%");
}

engine::Task Orvane_UIViewRoot::LoadingProgressRoutine() {
  auto* bar = Part("Loading/LoadingPro").Get<engine::Image>();
  engine::Tween fill = engine::FillTo(bar, 1, 3).SetEase(Ease::kLinear);
  // The text follows the bar's own fill, so the two cannot drift apart during the 3 seconds.
  fill.OnUpdate([this, bar] { SetLoadingProgress(bar->FillAmount()); });
  co_await fill;
}

// The loading picture is the one behind home: what lies on it fades, and the logo goes to its place there.
void Orvane_UIViewRoot::HideLoading() {
  constexpr double kSeconds = 0.35;
  constexpr float kLogoHeight = -183, kLogoScale = 0.602f;
  Object& loading = Part("Loading");
  Object& logo = Part("Loading/logo_img");
  auto* all = loading.Get<engine::CanvasGroup>();
  // Taps pass through as soon as the fading starts.
  all->SetTakesTaps(false);
  engine::Sequence away;
  // All three start at 0 and last equally long, so they run side by side.
  away.Insert(0, engine::Fade(all, 0, kSeconds).SetEase(Ease::kInOutSine));
  away.Insert(0, engine::MoveY(logo.GetRect(), kLogoHeight, kSeconds).SetEase(Ease::kOutCubic));
  away.Insert(0, engine::ScaleTo(&logo, kLogoScale, kSeconds).SetEase(Ease::kOutCubic));
  away.OnComplete([&loading] { loading.SetActive(false); });
}

engine::Task Orvane_UIViewRoot::FadeRoutine(bool show) {
  auto* curtain = Part("GameLoadingCg").Get<engine::CanvasGroup>();
  // Starts from the opposite end, whatever the curtain showed before.
  curtain->SetAlpha(show ? 0 : 1);
  co_await engine::Fade(curtain, show ? 1 : 0, 0.2).SetEase(Ease::kLinear);
}

// --- Background ------------------------------------------------------------------------------------------------------

void Orvane_UIViewRoot::SetBgCanvasSorting(int layer, int order) {
  auto* canvas = Part("ui_bg").Get<engine::Canvas>();
  if (!canvas) return;
  canvas->SetSortingLayer(layer);
  canvas->SetSortingOrder(order);
}

void Orvane_UIViewRoot::PushBackground(UIBgMode kind, bool instant) {
  ++background_count_;
  // The latest kind wins and stays after a pop, for the backgrounds still counted.
  background_kind_ = kind;
  ApplyBackground(instant);
}

void Orvane_UIViewRoot::PopBackground(bool instant) {
  background_count_ = std::max(0, background_count_ - 1);
  ApplyBackground(instant);
}

void Orvane_UIViewRoot::ApplyBackground(bool instant) {
  // An earlier fade would go on writing its own colour over this one.
  background_tween_.Kill();
  auto* picture = Part("ui_bg").Get<engine::RawImage>();
  bool shown = background_count_ > 0;
  // Taps are caught from the start of the fade-in and let through from the start of the fade-out.
  picture->SetTakesTaps(shown);
  glm::vec4 target = !shown ? kClear : background_kind_ == dv_Texture ? kGrey : kDim;
  if (instant) {
    picture->SetColor(target);
  } else if (shown) {
    // Coming takes 0.35 s, going 0.1 s.
    background_tween_ = engine::Recolor(picture, target, 0.35);
  } else {
    background_tween_ = engine::Recolor(picture, target, 0.1).SetEase(Ease::kLinear);
  }
  if (shown && background_kind_ == dv_Texture) CaptureBackground();
}

void Orvane_UIViewRoot::CaptureBackground() {
  // Made at the first capture and used again until a resize drops it, so it fits the screen.
  if (!captured_) captured_ = engine::Texture::Target(engine::device::ScreenSize());
  engine::canvases::InterfaceCamera().RenderInto(captured_);
  Part("ui_bg").Get<engine::RawImage>()->SetTexture(captured_);
}

// --- Sizes -----------------------------------------------------------------------------------------------------------

glm::vec2 Orvane_UIViewRoot::GetRootSize() {
  // The squared length is a test for "not measured yet". OnScreenResized sets the size back to 0,
  // and a rectangle that is still empty is measured again at the next call.
  if (glm::dot(root_size_, root_size_) < 1e-10f) root_size_ = GetRect()->Size();
  return root_size_;
}

glm::vec2 Orvane_UIViewRoot::GetMiddleCanvasSize() {
  if (glm::dot(middle_size_, middle_size_) < 1e-10f) middle_size_ = middle_canvas_->GetRect()->Size();
  return middle_size_;
}

void Orvane_UIViewRoot::OnWillRenderCanvases() {
  glm::vec2 size = GetRect()->Size();
  if (size == last_size_) return;
  // No size was seen before, so the hook can tell the first layout from a real change.
  bool first = last_size_ == glm::vec2(0);
  last_size_ = size;
  OnScreenResized(first);
}

void Orvane_UIViewRoot::OnScreenResized(bool first) {
  // Cleared before the hooks and views run, as they may ask for the new sizes.
  root_size_ = middle_size_ = glm::vec2(0);
  if (captured_) {
    // Taken off the image before the texture is let go.
    Part("ui_bg").Get<engine::RawImage>()->SetTexture(nullptr);
    captured_.reset();
  }
  if (Hooks.resizing) Hooks.resizing(first);
  FitLoading();
  // Between the two hooks: the first runs before the views are laid out, the second finds them
  // done.
  UIMgr::GetInstance().ApplyScreenLayout();
  if (Hooks.resized) Hooks.resized();
}

void Orvane_UIViewRoot::FitLoading() {
  engine::Rect& picture = *Part("Loading/LoadingRect").GetRect();
  glm::vec2 room = GetRect()->Size(), size = picture.Size();
  if (size.x <= 0 || size.y <= 0) return;
  // The larger ratio fills the room: 1000 x 2000 in 1200 x 1800 is scaled by 1.2, not 0.9, and
  // sticks out in height.
  picture.GetObject().SetLocalScale(std::max(room.x / size.x, room.y / size.y));
}

// --- App and keyboard ------------------------------------------------------------------------------------------------

void Orvane_UIViewRoot::OnApplicationPause(bool pause) {
  // The first call is swallowed, whether it pauses or resumes; the hook hears those after it.
  if (!pause_seen_) {
    pause_seen_ = true;
  } else if (Hooks.paused) {
    Hooks.paused(pause);
  }
}

void Orvane_UIViewRoot::Update() {
  if (engine::input::KeyWentDown("f10")) UIMgr::GetInstance().OpenView(dz_RateInGame);
}
