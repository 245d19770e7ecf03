#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/Label.h"
#include "game/Match3Core/ui/IHome.h"
#include "game/framework/procedure/IGarage.h"
#include "game/garage/CompletionDialog.h"
#include "game/garage/OutOfLivesDialog.h"
#include "game/garage/cars/CarsDB.h"
#include "game/shared/input/InputHandler.h"

class CarConfirmPurchase;
class CarSprayTool;
class CarVariationPanel;
class ExplodeSlider;
class ScrewdriverTool;
class TutorialHandController;

/// The garage between levels: the car, the player's balances, the parts to buy, and the way into the next level and back.
class AssembleCarScreen : public engine::Component, public IGarage, public Match3Core::IHome {
    FIELDS(AssembleCarScreen, engine::Component, levelCountLabel, playButton, outOfLives, ButtonCallback_PlayButtonClick,
           ButtonCallback_OnSettingsButtonPress, ButtonCallback_OnLivesClicked)
public:
    using Task = CompletionDialog::InitArguments::Task;

    engine::Ref<engine::Label> levelCountLabel;
    engine::Ref<engine::Object> playButton;
    engine::Ref<OutOfLivesDialog> outOfLives;

    // --- what works on the car ---
    engine::Ref<InputHandler> inputHandler;  // the touches of the view of the car
    engine::Ref<CarSprayTool> sprayTool;
    engine::Ref<ScrewdriverTool> screwdriverTool;
    engine::Ref<CarConfirmPurchase> confirmPurchase;
    engine::Ref<CarVariationPanel> variationPanel;
    engine::Ref<ExplodeSlider> slider;
    engine::Ref<TutorialHandController> tutorialHand;

    /// The one of this run; none before the garage was there.
    static engine::Ref<AssembleCarScreen> Instance();

    // --- the car on show ---
    void Init();
    void LoadScene(CarsDB::Car* car);
    CarsDB::Car* loadedCar = nullptr;  // none while the first one loads
    bool IsLoading = false;
    engine::Ref<CarScene> scene() const { return loadedCar ? loadedCar->sceneBehaviour : nullptr; }
    bool isRoomLoaded() const { return scene() && loadedCar == CarsDB::instance()->Active(); }

    // --- the buttons over the car ---
    /// Makes them anew, and lets the player touch the car again.
    void InitScene(bool updateCamera);
    void HideAllButtons();
    void StartReactingToClick();
    void StopReactingToClick();
    /// Where a place at the car stands on this screen, in its own units; the middle without a car.
    engine::Vec3 TransformWorldCarPointToLocalUIPosition(engine::Vec3 worldPoint) const;
    bool IsFacingCamera(engine::Vec3 forward) const;

    // --- parts ---
    void ButtonCallback_Tasks();
    void OnTaskSelected(const Task& task);
    /// The same without the list of tasks, after a car's story.
    void IntantTaskSelect(const Task& task);
    /// The car is finished and was looked at: its show begins.
    void OpenShowCarScene();

    // --- the display ---
    void ShowLoaded();
    void HideLoaded();
    bool IsLoadedActive() const;
    /// The introduction of a car begins: nothing is left over it.
    void OnPlayIntroSequence();
    /// What stands beside the car may have changed: entry buttons, the quest.
    void RefreshMainBtn();
    void RefreshQuestProgress();

    void ButtonCallback_PlayButtonClick();
    void ButtonCallback_OnSettingsButtonPress();
    void ButtonCallback_OnLivesClicked();

    // --- levels ---
    void StartGame() override;
    void EnterGame();
    void StartSeasonGame();
    void OfferLives() override;
    void OnMatch3Finsh();
    /// A level that this screen itself settles was won or lost.
    engine::Event<> OnReturnToMain, OnFailedReturnToMain;

    // --- what the flow of the game asks ---
    bool IsLoadingRoom() const override { return IsLoading; }
    bool IsRoomLoaded() const override { return true; }
    bool IsGuiding() const override;
    void UnloadCarScenes() override {}
    void ShowLights(bool on) override {}
    void ShowCarScene() override { SetActive(true); }

    void Awake() override;
    void OnEnable() override;
};
