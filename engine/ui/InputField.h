#pragma once
#include "engine/ui/BackKey.h"
#include "engine/ui/Control.h"
#include "engine/ui/Label.h"

namespace engine {

/// A line of text that the player writes with the keyboard, after tapping on it. Shows it in the label of its child
/// "Text", and the child "Hint" while it is empty.
class InputField : public Control, public BackKeyHandler {
    FIELDS(InputField, Control, limit, onChange, onEnter)
public:
    int limit = 0;  // how many letters; 0 is any number
    Action<std::string> onChange, onEnter;

    const std::string& Text() const { return text_; }
    void Set(std::string text);
    bool IsFocused() const;
    static bool IsWriting();  // in one of them
    void Focus(bool focused);
    bool TakeBackKey() override;  // ends the writing

    void Awake() override;
    void Update() override;
    void OnDisable() override;

protected:
    void OnClick() override { Focus(true); }

private:
    void Show();

    Ref<engine::Label> label_;
    Ref<Object> hint_;
    std::string text_;
};

}  // namespace engine
