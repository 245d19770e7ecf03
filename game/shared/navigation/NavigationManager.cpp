/*
 * Runs the screens as a stack. Push hides the top unless the new screen is modal, then adds and
 * shows the new one; Pop takes the top off, tells its listener, hides it and shows or hides the
 * one below. Awake clears the scene's screens away before it pushes the start layer. The back key
 * runs from UILayer through TryToGoBack to the top screen's OnGoBack, which may end in Pop.
 */
#include "game/shared/navigation/NavigationManager.h"

#include "engine/core/Application.h"
#include "engine/render/Camera.h"
#include "engine/services/Analytics.h"
#include "engine/services/Services.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

namespace QzMatch3 {

REGISTER(NavigationManager)
REGISTER(UILayer)

Ref<NavigationManager> NavigationManager::instance() {
    static PerRun<Ref<NavigationManager>> known;
    // Searches again on later calls as long as no manager has been found.
    if (!*known) known = FindFirst<NavigationManager>();
    return *known;
}

void NavigationManager::HistoryObject::SetActive(bool active) const { QzUtil::SetActive(gameObject, active); }

void NavigationManager::Awake() {
    for (const ObjectDefinition& one : objectsList)
        if (one.isScreen && QzUtil::isPartOfHierarchy(one.gameObject)) QzUtil::Hide(one.gameObject);
    // Comes after the hiding, which would otherwise take the start layer off the screen again.
    LoadStartLayer();
}

void NavigationManager::OnApplicationPause(bool paused) {
    if (!paused) Application::Current().services->socialNetwork->Send("ActivateApp");
}

void NavigationManager::LoadStartLayer() {
    if (const ObjectDefinition* start = GetObjectByName(layerToLoadAtStart)) Push(start->gameObject);
}

void NavigationManager::Push(const Ref<Object>& screen, bool isModal) {
    if (!history.empty() && !isModal) history.back().Hide();
    // Entered before it is shown: if showing A opens B, the history has to read A, B, with B on
    // top.
    history.push_back({screen});
    QzUtil::Show(screen);  // may itself open further screens
}

void NavigationManager::Push(const Ref<Component>& screen, bool isModal) {
    if (screen) Push(Ref<Object>(&screen->GetObject()), isModal);
}

void NavigationManager::Pop(bool activateNextScreen) {
    if (history.empty()) return;
    // A copy, because the entry is destroyed by the next line. The listener then already sees a
    // history without its screen.
    const HistoryObject removed = history.back();
    history.pop_back();
    if (removed.gameObject)
        if (const auto listener = removed.gameObject->Get<IRemoveFromHistoryEventListener>())
            listener->OnRemovedFromNavigationHistory();
    removed.Hide();
    // Works on a copy too, as showing a screen may push another and move the entries in memory.
    if (!history.empty()) HistoryObject(history.back()).SetActive(activateNextScreen);
}

void NavigationManager::PopMultiple(int count) {
    // Only the last step shows what it uncovers. Closing 3 of A, B, C, D hides C and B on the way
    // and shows A; a count beyond the history empties it.
    for (int left = std::min(count, int(history.size())); left > 0; --left) Pop(left == 1);
}

void NavigationManager::TryToGoBack() {
    const HistoryObject* current = CurrentScreen();
    if (!current || !current->gameObject) return;
    if (const auto layer = current->gameObject->Get<UILayer>()) layer->OnGoBack(*this);
}

// Compares with the object's own name, and the first match wins where two share one.
const NavigationManager::ObjectDefinition* NavigationManager::GetObjectByName(std::string_view name) const {
    for (const ObjectDefinition& one : objectsList)
        if (one.gameObject && one.gameObject->name == name) return &one;
    return nullptr;
}

Ref<Camera> NavigationManager::GetCamera() const { return GetObject<Camera>(); }

void NavigationManager::OnTermsOfServiceDone(bool accepted) {
    // Leaves before anything is stored, so a refusal is not remembered as consent.
    if (!accepted) return Application::Current().Quit();
    QzPlayerSettings::instance()->model.acceptedTermsOfService = true;
    QzPlayerSettings::instance()->Save();
    Pop(true);
    LoadStartLayer();
}

bool UILayer::TakeBackKey() {
    const Ref<NavigationManager> navigation = NavigationManager::instance();
    const auto* current = navigation ? navigation->CurrentScreen() : nullptr;
    // Only the screen on top takes the key; any other answers false. The top one answers true even
    // if its OnGoBack then decides to stay.
    if (!current || !(current->gameObject == &GetObject())) return false;
    navigation->TryToGoBack();
    return true;
}

void UILayer::OnGoBack(NavigationManager& navigation) {
    // The last screen stays: behind it there is nothing to go back to.
    if (!escToGoBack || navigation.history.size() < 2) return;
    navigation.Pop(true);
    QzSoundSystem::Play(backSound);
}

}  // namespace QzMatch3
