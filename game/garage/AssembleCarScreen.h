#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/framework/procedure/IGarage.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/CompletionDialog.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/garage/OutOfLivesDialog.h"
#include "game/Match3Core/ui/IHome.h"

class CarModelCustomization;
class CarVariantInteractionButton;
class CarWorkbench;
namespace QzMatch3 {
struct Match3GameParams;
}

/// The garage between levels: the car, the player's balances, the parts to buy, and the way into the next level and
/// back.
class AssembleCarScreen : public engine::Component, public IGarage, public Match3Core::IHome {
    FIELDS(AssembleCarScreen, engine::Component, workbench, display, controls, loading, progressBar, retry, blockMask,
           tasksButton, playButton, returnToCurrentCar, levelCountLabel, ButtonCallback_PlayButtonClick,
           ButtonCallback_OnSettingsButtonPress, ButtonCallback_OnLivesClicked, ButtonCallback_Tasks,
           ButtonCallback_OnShowCarsListButtonPress, ButtonCallback_OnShowMoneyGuidance, ButtonCallback_OnRetry,
           BackToCurrentCar, FastFix)
public:
    using Task = CompletionDialog::InitArguments::Task;

    engine::Ref<CarWorkbench> workbench;         // the tools, and what floats over the car
    engine::Ref<engine::Object> display;         // all that is seen of this screen while a car is shown,
    engine::Ref<engine::Object> controls;        // and of that what the player does not need while working on it
    engine::Ref<engine::Object> loading, retry;  // in place of the display
    engine::Ref<engine::Slider> progressBar;
    engine::Ref<engine::Object> blockMask;  // no touches while the camera travels
    engine::Ref<engine::Button> tasksButton;
    engine::Ref<engine::Object> playButton;
    engine::Ref<engine::Object> returnToCurrentCar;  // below a finished car, while another one needs work
    engine::Ref<engine::Label> levelCountLabel;

    static engine::Ref<AssembleCarScreen> Instance();

    // --- the car on show ---
    void Init();
    void LoadScene(CarsDB::Car* car);
    /// To the one that needs work.
    void BackToCurrentCar();
    CarsDB::Car* loadedCar = nullptr;  // none while the first one loads
    bool IsLoading = false;
    engine::Ref<CarScene> scene() const { return loadedCar ? loadedCar->sceneBehaviour : nullptr; }
    bool isRoomLoaded() const { return scene() && loadedCar == CarsDB::instance()->Active(); }

    // --- touching the car ---
    /// Makes the buttons over the car anew, and lets the player touch it again.
    void InitScene(bool updateCamera);
    void HideAllButtons();
    void StartReactingToClick();
    void StopReactingToClick();

    // --- parts ---
    /// Those that can be bought now.
    std::vector<Task> BuildableTasks() const;
    void RefreshRedDot() const;
    void ButtonCallback_Tasks();
    void BuyPart(const Task& task);
    /// The finished car was looked at: its show begins.
    void OpenShowCarScene();
    /// For developers: parts are on the car at once.
    void FastFix(bool on) { isFastFix = on; }
    bool isFastFix = false;

    // --- the display ---
    void ShowLoaded() { SetDisplay(true); }
    void HideLoaded() { SetDisplay(false); }
    bool IsLoadedActive() const;
    /// The player stands before the car, and may do what they like.
    bool IsAtRest() const { return controls->IsActive() && !work_; }
    // For pictures without buttons.
    void HidePartOfUI() { controls->SetActive(false); }
    void ShowPartOfUI() { controls->SetActive(true); }
    /// The introduction of a car begins: nothing is left over it.
    void OnPlayIntroSequence();
    /// The features whose entry buttons hang here may have changed.
    void RefreshMainBtn();

    void ButtonCallback_PlayButtonClick();
    void ButtonCallback_OnSettingsButtonPress();
    void ButtonCallback_OnLivesClicked();
    void ButtonCallback_OnShowCarsListButtonPress();
    void ButtonCallback_OnShowMoneyGuidance();
    void ButtonCallback_OnRetry() { Init(); }

    // --- levels ---
    /// Once for each level that was won, or lost; right after the game's event for it.
    engine::Event<> OnReturnToMain, OnFailedReturnToMain;
    /// Leaves for the next level, or offers lives when there is none.
    void StartGame(const QzMatch3::Match3GameParams& initParams);
    void StartGame() override;
    void EnterGame();
    void OfferLives() override;
    void OnLevelSettled(bool isWin) override { isWin ? OnReturnToMain() : OnFailedReturnToMain(); }
    /// Leaves for the season battle.
    void StartSeasonGame();

    // --- what the flow of the game asks ---
    bool IsLoadingRoom() const override { return IsLoading && !retry->IsActiveSelf(); }
    bool IsRoomLoaded() const override { return isRoomLoaded() || retry->IsActiveSelf(); }
    bool IsGuiding() const override;
    void UnloadCarScenes() override;
    void ShowLights(bool on) override;
    void ShowCarScene() override;

    void Awake() override;
    void OnEnable() override;
    void Update() override;
    void OnDisable() override;

private:
    void OnMatch3Finsh();
    void OfferLives(int levelIndex);
    void ShowLives(int levelIndex, std::function<void()> onLives);
    void SetDisplay(bool shown);
    void RefreshDisplay();
    engine::Routine DoLoadScene(CarsDB::Car* car);

    void AddButtons();
    void OnInputHandlerClick(engine::Vec2 position);
    void ChooseVariant(const std::string& group, const engine::Ref<CarModelCustomization>& customization);
    engine::Routine DoChooseVariant(CarModelInfo::VariantGroup group, engine::Ref<CarModelCustomization> customization);
    void StopTouching();

    engine::Routine Purchase(Task task);
    engine::Routine NoMoneyGuide();
    engine::Routine ShowNewPart(engine::Ref<CarModelPart> part);
    engine::Routine ShowCarSpray(engine::Ref<CarModelPart> part);
    void CheckCarFixTutorial();
    engine::Routine ShowSummary();
    engine::Routine CompleteRoom();

    std::vector<engine::Ref<CarVariantInteractionButton>> interactionButtons;
    engine::Ref<engine::RunningRoutine> loading_, work_;
    bool wantsDisplay_ = false;
};
