#include "game/Match3Core/ui/TogglePlay.h"

#include "game/Match3Core/runtime/AudioManager.h"

REGISTER(TogglePlay)

void TogglePlay::OnTap(const engine::Touch&) {
    if (toggle && toggle->IsInteractable()) Match3Core::AudioManager::Instance().PlayAudioEffect("general_button");
}
