#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"

namespace engine {

/// Something to press that then does something.
class Button : public Control {
    FIELDS(Button, Control, onClick, image, pressedSprite, offSprite, offOutline)
public:
    Action<> onClick;
    Ref<Image> image;                 // what changes its sprite: the face's own, if not given
    Ref<Sprite> pressedSprite;        // none: stays as it is
    Ref<Sprite> offSprite;            // while not interactable
    std::optional<Color> offOutline;  // then also around the letters on it

    void Awake() override;
    void Update() override;

protected:
    void OnClick() override { onClick(*this); }
    void OnPressed() override { Show(); }

private:
    void Show();

    bool off_ = false;
    Ref<Sprite> plain_, shown_;
};

}  // namespace engine
