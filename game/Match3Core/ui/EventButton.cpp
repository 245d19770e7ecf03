#include "game/Match3Core/ui/EventButton.h"

#include "game/shared/sound/QzSoundSystem.h"

namespace Match3Core {

REGISTER(EventButton)

void EventButton::Begin() {
    if (!btn) btn = Get<engine::Button>();
    if (btn) btn->onClick.Add(this, &EventButton::ClickCallback);
}

void EventButton::ClickCallback() { QzSoundSystem::Play(SFXType::ButtonDown); }

}  // namespace Match3Core
