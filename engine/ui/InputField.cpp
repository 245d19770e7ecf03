/*
 * Edits a text while its field holds the focus, which one field at a time can have. Each focused
 * frame, Update puts together the typed text and passes it to Set, which cuts it to the limit and
 * reports real changes; Show then brings label, caret and hint up to date.
 */
#include "engine/ui/InputField.h"

#include "engine/core/Application.h"

namespace engine {

REGISTER(InputField)

namespace {
PerRun<Ref<InputField>> focused;

// In UTF-8 the bytes after a letter's first have the form 10xxxxxx, so counting the others counts
// letters.
bool IsInside(char byte) { return (byte & 0xc0) == 0x80; }  // of a letter that takes several bytes
int LetterCount(const std::string& text) {
    return int(std::ranges::count_if(text, [](char byte) { return !IsInside(byte); }));
}
// Takes off a whole letter: of "aé" (61 C3 A9) first A9 goes in the loop, then C3, and "a" stays.
void DropLast(std::string& text) {
    while (!text.empty() && IsInside(text.back())) text.pop_back();
    if (!text.empty()) text.pop_back();
}
}  // namespace

void InputField::Awake() {
    Control::Awake();
    if (const Ref<Object> child = GetObject().FindBelow("Text")) label_ = child->Get<engine::Label>();
    hint_ = GetObject().FindBelow("Hint");
    if (label_) text_ = label_->text;
    Show();
}

bool InputField::IsFocused() const { return *focused == this; }
bool InputField::IsWriting() { return bool(*focused); }

void InputField::Focus(bool on) {
    if (on == IsFocused()) return;
    const Ref<InputField> before = *focused;
    *focused = on ? this : nullptr;
    // Only after the focus has moved, so that the earlier field draws itself without a caret.
    if (on && before) before->Show();
    Show();
}

bool InputField::TakeBackKey() {
    const bool wasFocused = IsFocused();
    Focus(false);
    return wasFocused;
}

void InputField::OnDisable() {
    Control::OnDisable();
    Focus(false);
}

void InputField::Set(std::string text) {
    while (limit > 0 && LetterCount(text) > limit) DropLast(text);
    // Compared after the cut, so typing into a full field doesn't call onChange.
    if (text == text_) return;
    text_ = std::move(text);
    Show();
    onChange(*this, text_);
}

void InputField::Update() {
    if (!IsFocused()) return;
    std::string text = text_ + Input::Typed();
    if (Input::KeyPressed("backspace")) DropLast(text);
    Set(text);
    if (Input::KeyPressed("return")) {
        // Before onEnter, so that a handler can give the focus back or pass it on.
        Focus(false);
        onEnter(*this, text_);
    } else if (Input::IsPressed() && !(Touches::Pressed() && Touches::Pressed()->IsWithin(&GetObject()))) {
        Focus(false);
    }
    Show();
}

void InputField::Show() {
    // The caret shows in the first half of each second of real time, which is why Update calls
    // this even when the text stays the same.
    const bool caret = IsFocused() && std::fmod(Time::RealNow(), 1) < 0.5;
    if (label_) label_->text = text_ + (caret ? "|" : "");
    if (hint_) hint_->SetActive(text_.empty() && !IsFocused());
}

}  // namespace engine
