/*
 * Keeps what is typed into a field and shows it through a text, a placeholder and a blinking
 * caret. One shared reference names the field being written in: Focus takes it over after ending
 * the other field's turn, and Leave gives it back. Typing, Backspace and SetText share one path
 * that filters, compares, shows and then reports the change. While focused, a field asks for
 * updates, which draw the caret and notice when its view is no longer shown.
 */
#include <cmath>

#include "engine/data/clock.h"
#include "engine/data/complain.h"
#include "engine/data/utf8.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"

namespace engine {
namespace {

Ref<InputField> writing;

// What can be written, without line feeds, and no more than the limit.
std::string Fitting(const std::string& text, int limit) {
  // The limit counts characters, not bytes, and dropped control characters do not use it up. A
  // limit of 0 means none.
  std::u32string fitting;
  for (char32_t c : utf8::Decode(text)) {
    if (limit > 0 && fitting.size() >= static_cast<size_t>(limit)) break;
    if (c >= 0x20 && c != 0x7f) fitting.push_back(c);
  }
  return utf8::Encode(fitting);
}

}  // namespace

InputField* InputField::Writing() { return writing.Get(); }

void InputField::SetParts(Text* written, Object* placeholder, bool several_lines) {
  written_ = written;
  placeholder_ = placeholder;
  several_lines_ = several_lines;
  ShowLine(Text::OneLine::kBeginning);
  Show();
}

void InputField::ShowLine(Text::OneLine shown) {
  if (written_ && !several_lines_) written_->SetOneLine(shown);
}

void InputField::SetText(std::string text) {
  text = Fitting(text, limit_);
  // A full field stays silent: with a limit of 3, "abc" and a typed "d" come out as "abc" again,
  // and on_changed is not called.
  if (text == text_) return;
  text_ = text;
  Show();
  if (auto call = on_changed) Guard("an input field", [&] { call(text); });
}

void InputField::Type(const std::string& utf8) { SetText(text_ + utf8); }

void InputField::Backspace() {
  std::u32string characters = utf8::Decode(text_);
  if (characters.empty()) return;
  characters.pop_back();
  SetText(utf8::Encode(characters));
}

void InputField::Show() {
  if (written_) written_->SetText(text_);
  if (placeholder_) placeholder_->SetActive(text_.empty());
}

// --- Focus -----------------------------------------------------------------------------------------------------------

void InputField::PointerClick(const PointerEvent& event) {
  if (!pointer::IsSwipe(event)) Focus();
}

void InputField::Focus() {
  if (Focused()) return;
  if (InputField* other = Writing()) other->Blur();
  writing = this;
  ShowLine(Text::OneLine::kEnd);
  WantUpdates(true);
}

void InputField::Blur() {
  if (!Focused()) return;
  // The focus is given up before the call, so a handler that focuses a field again is not undone
  // here.
  Leave();
  std::string text = text_;
  if (auto call = on_end_edit) Guard("an input field", [&] { call(text); });
}

// Ends the focus without on_end_edit, for a field that is switched off or whose view was closed.
void InputField::Leave() {
  if (!Focused()) return;
  writing = nullptr;
  WantUpdates(false);
  if (caret_) caret_->SetActive(false);
  ShowLine(Text::OneLine::kBeginning);
}

void InputField::BecameInactive() { Leave(); }

void InputField::Update() {
  if (!canvases::SightOf(GetObject()).shown) return Leave();  // its view was closed
  ShowCaret();
}

void InputField::ShowCaret() {
  if (!written_) return;
  if (!caret_) {
    Object& caret = Object::Create("caret", &written_->GetObject());
    Rect& rect = caret.Add<Rect>();
    // Both anchors lie on the text's pivot, so the caret's position is counted from there.
    rect.SetAnchors(written_->GetRect()->Pivot(), written_->GetRect()->Pivot());
    rect.SetPivot({0, 0.5f});
    Image& line = caret.Add<Image>();
    line.SetTakesTaps(false);
    caret_ = &caret;
  }
  caret_->SetActive(std::fmod(TheClock().RealNow(), 1.0) < 0.5);
  caret_->Get<Image>()->SetColor(written_->Color());
  caret_->GetRect()->SetSizeDelta({3, written_->FontSize() * 1.1f});
  caret_->GetRect()->SetAnchoredPosition(written_->CaretPlace());
}

}  // namespace engine
