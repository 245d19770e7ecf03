#pragma once
#include "engine/core/Fields.h"
#include "engine/core/World.h"
#include "engine/ui/BackKey.h"
#include "game/shared/sound/SoundTypes.h"

namespace engine {
class Camera;
}

namespace QzMatch3 {

/// A screen component that wants to know when its screen is taken off the history.
class IRemoveFromHistoryEventListener {
public:
    virtual ~IRemoveFromHistoryEventListener() = default;
    virtual void OnRemovedFromNavigationHistory() = 0;
};

/// Knows the screens of the main scene, which are there from the start and are only shown and hidden, and the history
/// of those that were opened. Other code finds the scene's registered objects through it.
class NavigationManager : public engine::Component {
public:
    struct ObjectDefinition {
        FIELDS(ObjectDefinition, engine::Record, gameObject, isScreen)
        engine::Ref<engine::Object> gameObject;
        bool isScreen = true;
    };
    struct HistoryObject {
        engine::Ref<engine::Object> gameObject;

        void SetActive(bool active) const;
        void Show() const { SetActive(true); }
        void Hide() const { SetActive(false); }
    };
    FIELDS(NavigationManager, engine::Component, objectsList, layerToLoadAtStart)

    static engine::Ref<NavigationManager> instance();

    /// The top of the history, or null.
    const HistoryObject* CurrentScreen() const { return history.empty() ? nullptr : &history.back(); }
    /// Opens a screen; below a modal one the screen before stays visible.
    void Push(const engine::Ref<engine::Object>& screen, bool isModal = false);
    void Push(const engine::Ref<engine::Component>& screen, bool isModal = false);
    /// Closes the current screen and shows or hides the one below.
    void Pop(bool activateNextScreen);
    /// What the back key does: it asks the current screen.
    void TryToGoBack();
    void LoadStartLayer();

    /// The component of the first registered object that has one of that class.
    template <class T> engine::Ref<T> GetObject() const {
        for (const ObjectDefinition& one : objectsList)
            if (one.gameObject)
                if (const auto found = one.gameObject->Get<T>()) return found;
        return {};
    }
    using engine::Component::GetObject;  // the manager's own
    const ObjectDefinition* GetObjectByName(std::string_view name) const;
    /// The camera of the interface: the first among the registered objects.
    engine::Ref<engine::Camera> GetCamera() const;

    std::vector<ObjectDefinition> objectsList;
    std::string layerToLoadAtStart;
    std::vector<HistoryObject> history;
    float levelStartTime = 0;

    void Awake() override;
    void OnApplicationPause(bool paused) override;  // tells the social network that the player is back

    // --- the game itself calls none of these ---
    /// Closes several without showing those that are uncovered on the way.
    void PopMultiple(int count);
    /// For a screen on top that asks for the terms of service: who refuses them cannot play.
    void OnTermsOfServiceDone(bool accepted);
};

/// Base of a screen that answers the back key while it is the current one.
class UILayer : public engine::Component, public engine::BackKeyHandler {
    FIELDS(UILayer, engine::Component, escToGoBack, backSound)
    bool escToGoBack = false;
    SFXType backSound = SFXType::CancelPress;

    virtual void OnGoBack(NavigationManager& navigation);
    bool TakeBackKey() final;
};

}  // namespace QzMatch3
