/*
 * Keeps an index into a list of texts and opens a list of rows to change it. A tap on a row goes
 * through Set, which closes the list and then tells the handlers.
 */
#include "engine/ui/DropDown.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/RecyclingList.h"

namespace engine {

REGISTER(DropDown)

void DropDown::Awake() {
    Control::Awake();
    chosen_ = GetObject().FindBelow("Chosen");
    choice_ = GetObject().FindBelow("Choice");
    if (choice_) choice_->SetActive(false);
}

std::string DropDown::Chosen() const {
    return value >= 0 && value < int(options.size()) ? options[value] : std::string();
}

void DropDown::Update() {
    if (chosen_) chosen_->Get<Label>()->text = Chosen();  // the options may change at any time
    if (!choice_ || !choice_->IsActive() || !Input::IsPressed()) return;
    const Ref<Object> pressed = Touches::Pressed();
    // A press on the drop-down itself is left to OnClick; closed here already, the list would be
    // opened again by the tap.
    if (!pressed || !pressed->IsWithin(&GetObject())) Open(false);
}

bool DropDown::TakeBackKey() {
    // Read before closing, since the key counts as taken only if there was something to close.
    const bool wasOpen = choice_ && choice_->IsActive();
    Open(false);
    return wasOpen;
}

void DropDown::Set(int index) {
    Open(false);
    // Choosing the same row again closes the list, but no handler hears of it.
    if (index == value) return;
    value = index;
    onChange(*this, value);
}

void DropDown::Open(bool open) {
    if (!choice_ || open == choice_->IsActive()) return;
    choice_->SetActive(open);
    if (!open) return;
    const Ref<RecyclingList> list = choice_->GetInChildren<RecyclingList>();
    if (!list) return;
    list->Show(int(options.size()), [this](const Ref<Object>& row, int index) {
        row->GetInChildren<Label>()->text = options[index];
        const Ref<Button> button = row->GetInChildren<Button>();
        // The list may hand over a row that served another index, whose handler would otherwise
        // still fire.
        button->onClick.Clear();
        button->onClick.Add(this, [this, index] { Set(index); });
    });
    list->ScrollTo(value);
}

}  // namespace engine
