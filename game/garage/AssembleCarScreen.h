#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/ui/IHome.h"
#include "game/framework/procedure/IGarage.h"
#include "game/garage/OutOfLivesDialog.h"

/// The garage between levels: the car, the player's balances, and the way into the next level and back.
class AssembleCarScreen : public engine::Component, public IGarage, public Match3Core::IHome {
    FIELDS(AssembleCarScreen, engine::Component, levelCountLabel, playButton, outOfLives, ButtonCallback_PlayButtonClick,
           ButtonCallback_OnSettingsButtonPress, ButtonCallback_OnLivesClicked)
public:
    engine::Ref<engine::Label> levelCountLabel;
    engine::Ref<engine::Object> playButton;
    engine::Ref<OutOfLivesDialog> outOfLives;

    void Init();
    void ButtonCallback_PlayButtonClick();
    void ButtonCallback_OnSettingsButtonPress();
    void ButtonCallback_OnLivesClicked();

    // --- levels ---
    void StartGame() override;
    void EnterGame();
    void OfferLives() override;
    void OnMatch3Finsh();

    // --- what the flow of the game asks ---
    bool IsLoadingRoom() const override { return false; }
    bool IsRoomLoaded() const override { return true; }
    bool IsGuiding() const override { return false; }
    void UnloadCarScenes() override {}
    void ShowLights(bool on) override {}
    void ShowCarScene() override { SetActive(true); }

    void Awake() override;
    void OnEnable() override;
};
