#pragma once
#include "engine/ui/BackKey.h"
#include "engine/ui/Control.h"

namespace engine {

/// Shows one of several texts (in the label of the child "Chosen") and, when tapped, all of them to choose from: the
/// child "Choice", which holds a RecyclingList whose rows have a button and a label.
class DropDown : public Control, public BackKeyHandler {
    FIELDS(DropDown, Control, options, value, onChange)
public:
    std::vector<std::string> options;
    int value = 0;
    Action<int> onChange;

    /// Handlers hear of a change.
    void Set(int index);
    void Open(bool open);
    bool TakeBackKey() override;  // closes the choice

    void Awake() override;
    void Update() override;

protected:
    void OnClick() override { Open(!choice_ || !choice_->IsActive()); }

private:
    std::string Chosen() const;
    Ref<Object> chosen_, choice_;
};

}  // namespace engine
