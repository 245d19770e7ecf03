/*
 * Ties the click of a Button on the same object to the navigation: a press pops the current screen
 * or pushes the one registered under screenName. Without a manager, or with a name that is not
 * registered, it does nothing and stays silent.
 */
#include "game/shared/navigation/NavigationButton.h"

#include "engine/ui/Button.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(NavigationButton)

void NavigationButton::Awake() {
    if (const Ref<Button> button = Get<Button>()) button->onClick.Add(this, &NavigationButton::Press);
}

void NavigationButton::Press() {
    const auto navigation = QzMatch3::NavigationManager::instance();
    if (!navigation) return;
    if (action == NavigationButton::ActionType::Pop) {
        QzSoundSystem::Play(pressSound);
        navigation->Pop(true);
    } else if (const auto* screen = navigation->GetObjectByName(screenName)) {
        navigation->Push(screen->gameObject, action == NavigationButton::ActionType::PushModal);
        QzSoundSystem::Play(pressSound);
    }
}
