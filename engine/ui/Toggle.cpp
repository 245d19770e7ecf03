#include "engine/ui/Toggle.h"

namespace engine {

REGISTER(Toggle)
REGISTER(ToggleGroup)

void Toggle::Awake() {
    Control::Awake();
    if (!group) group = GetInParents<ToggleGroup>();
    Show();
}

void Toggle::Update() {
    if (shown_ != isOn) Show();  // its owner may set the field
}

void Toggle::Show() {
    shown_ = isOn;
    if (on) on->SetActive(isOn);
    if (off) off->SetActive(!isOn);
}

void Toggle::OnClick() {
    if (!isOn || !group || group->mayBeNone) Set(!isOn);
}

void Toggle::Set(bool value, bool tell) {
    if (isOn == value) return;
    isOn = value;
    Show();
    if (group && isOn)
        for (const Ref<Toggle>& other : group->Toggles())
            if (!(other == this)) other->Set(false, tell);
    if (!tell) return;
    onChange(*this, isOn);
    if (group && isOn) group->onChange(this);
}

std::vector<Ref<Toggle>> ToggleGroup::Toggles() const {
    std::vector<Ref<Toggle>> mine;
    for (const Ref<Toggle>& toggle : GetObject().GetAllInChildren<Toggle>(true))
        if (!toggle->group || toggle->group == this) mine.push_back(toggle);
    return mine;
}

Ref<Toggle> ToggleGroup::Active() const {
    for (const Ref<Toggle>& toggle : Toggles())
        if (toggle->isOn) return toggle;
    return {};
}

}  // namespace engine
