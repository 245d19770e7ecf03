#include "engine/Engine.h"
#include "engine/ui/Button.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

/// The back key presses this button, as long as a finger could.
class BackKey : public Component {
    FIELDS(BackKey, Component)
public:
    void Update() override {
        if (Input::KeyPressed("back") && !GameModule::UI->HasTakenBackKey())
            Touches::Tap(Ref<Object>(&GetObject()), 0.05f);
    }
};
REGISTER(BackKey)
