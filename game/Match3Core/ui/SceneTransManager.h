// No scene has one: to a level and back goes the game flow (ProcedureManager), behind the LoadingPanel.
#pragma once

#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/ui/BaseUI.h"

namespace Match3Core {

/// Ties a scene to its interface and its characters.
class BaseSceneManager : public engine::Component {
    FIELDS(BaseSceneManager, engine::Component, sceneUI, roleNode, HideUI, HideRoles)

public:
    engine::Ref<BaseUIManager> sceneUI;
    engine::Ref<engine::Object> roleNode;

    void HideUI();
    void HideRoles();
    void OnDisable() override { HideUI(); }
};

/// The same for the scene of a level, which takes its interface along when it goes.
class GameSceneManager : public BaseSceneManager {
    FIELDS(GameSceneManager, BaseSceneManager)

public:
    void Begin() override;
    void OnApplicationPause(bool paused) override;
    void OnDisable() override;
};

/// Switches between the board engine's own scenes, behind a curtain with a tip, for scenes that stand alone.
class SceneTransManager : public engine::Component {
    FIELDS(SceneTransManager, engine::Component, BuLian, EffectArray, TransTo, TransToSwitch, ShowTip, HideTip)

public:
    static engine::Ref<SceneTransManager> Instance();

    engine::Ref<BaseSceneManager> currentSceneManager;
    engine::Ref<engine::Object> BuLian;                    // the curtain
    std::vector<engine::Ref<engine::Object>> EffectArray;  // the tips
    bool isReadySwitch = false;

    /// The scene takes the place of all others ...
    void TransTo(UI::SceneType type);
    /// ... and then the curtain opens.
    void TransToSwitch(UI::SceneType type);
    /// Closes the curtain and runs `action` behind it.
    void ChangeSceneWithEffect(std::function<void()> action);
    void ShowTip();
    void HideTip();

    void Awake() override;

private:
    engine::Routine Load(UI::SceneType type);
    void PlayCurtain(const char* state);
};

}  // namespace Match3Core
