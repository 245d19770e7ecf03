#pragma once
#include "game/framework/core/GameModule.h"
#include "tests/engine/EngineTest.h"

/// A fresh application whose modules stand in a scene of their own. `Step` runs whole frames, as in the game.
class FrameworkTest : public engine::EngineTest {
protected:
    /// Makes the modules of these classes and starts the registry.
    template <class... M> void StartModules() {
        engine::Ref<engine::Object> object = engine::NewObject("GameModule");
        object->Add<GameModule>();
        (object->Add<M>(), ...);
        app.Step();
    }
    /// Puts a layout or any other file before the game's own data.
    static void UseTestData() { engine::Assets::AddFolder(SOURCE_FOLDER "/tests/data"); }
};
