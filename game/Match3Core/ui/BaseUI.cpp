#include "game/Match3Core/ui/BaseUI.h"

#include "engine/core/World.h"
#include "engine/ui/Button.h"
#include "game/Match3Core/runtime/AudioManager.h"

namespace Match3Core {

REGISTER(BaseUIManager)

void PlayScreenSound(const char* name) { AudioManager::Instance().PlayAudioEffect(name); }

void BaseUI::WireClickSound() {
    for (const auto& button : GetObject().GetAllInChildren<engine::Button>(true))
        if (!std::exchange(button->sound, {}).empty())  // in place of the kit's, and once
            button->onClick.Add([] { PlayScreenSound("general_button"); });
}

void BaseUIManager::Awake() {
    if (const auto root = engine::FindObject("UI"); root && !root->IsWithin(&GetObject()))
        GetObject().SetParent(root.Get());
    GetObject().SetLocalScale(1);
    GetObject().SetLocalPosition({0, 0, 1});
    WireClickSound();
}

}  // namespace Match3Core
