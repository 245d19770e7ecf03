#include "engine/ui/Button.h"

#include "engine/ui/Label.h"

namespace engine {

REGISTER(Button)

void Button::Awake() {
    Control::Awake();
    if (!image) image = face->Get<Image>();
    if (image) plain_ = shown_ = image->sprite;
    Show();
}

void Button::Update() {
    if (off_ != !interactable) Show();
}

void Button::Show() {
    off_ = !interactable;
    if (!image) return;
    if (!(image->sprite == shown_)) plain_ = image->sprite;  // its owner gave it another one
    const Ref<Sprite>& other = off_ ? offSprite : IsDown() ? pressedSprite : plain_;
    // A layout that says "pressedSprite=" means none, and gets the nameless sprite, which is white.
    image->sprite = shown_ = other && other->texture ? other : plain_;
    if (!offOutline) return;
    for (const Ref<Label>& words : face->GetAllInChildren<Label>(true))
        words->offOutline = off_ && offSprite ? offOutline : std::nullopt;
}

}  // namespace engine
