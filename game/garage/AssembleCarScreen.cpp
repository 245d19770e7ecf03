#include "game/garage/AssembleCarScreen.h"

#include "engine/storage/Storage.h"
#include "engine/ui/CanvasGroup.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/framework/ui/LoadingPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarLocation.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/SelectCarScreen.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/garage/MainEntryButtons.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/match3_classic/game/Match3GameParams.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(AssembleCarScreen)

using namespace engine;
using Match3Core::Match3Entry;

Ref<AssembleCarScreen> AssembleCarScreen::Instance() {
    static PerRun<Ref<AssembleCarScreen>> known;
    if (!*known) known = FindFirst<AssembleCarScreen>(true);
    return *known;
}

void AssembleCarScreen::Awake() {
    if (const auto entry = Match3Entry::Instance()) entry->OnGameFinished.Add(this, &AssembleCarScreen::OnMatch3Finsh);
    PostProcessingManager::Switched().Add(this, [this](bool) { RefreshDisplay(); });
    // A player who looked at an old car, or left right after finishing one, comes back to the car that needs work.
    CarsDB& cars = *CarsDB::instance();
    cars.CarSequenceCheck();
    if (cars.Active()->isPassed() && cars.FixingCar())
        RoomsBackend::instance()->SetSelectedRoomIndex(cars.IndexOf(cars.FixingCar()));
}

void AssembleCarScreen::OnEnable() { Init(); }

void AssembleCarScreen::OnDisable() {
    if (scene()) QzUtil::Hide(scene());
}

void AssembleCarScreen::Update() { QzUtil::SetActive(blockMask, workbench->camera && workbench->camera->IsMoving()); }

// --- the car on show ---

namespace {

/// Tells once for each car that its restoration has begun.
void ReportCar() {
    const int number = RoomsBackend::instance()->selectedRoomIndex() + 1;
    Preferences& preferences = Application::Current().storage->preferences;
    const std::string key = fmt::format("Car{}", number);
    if (preferences.GetInt(key)) return;
    preferences.SetInt(key, 1);
    ProductAnalyticsTrack::IndependentEventRecord(key + ":Start");
}

/// Swells by a factor and back, for ever.
void Breathe(const Ref<Object>& object, Vec3 by, float time) {
    if (!Tween::IsTweening(object))
        Tween::Scale(object, object->LocalScale() * by).Over(time).Ease(Ease::InOutSine).Loops(-1, true);
}

}  // namespace

void AssembleCarScreen::Init() {
    levelCountLabel->text = std::to_string(Match3StagesDB::instance()->passedStages() + 1);
    QzSoundSystem::Play(MusicType::MainMenuMusic);
    Breathe(playButton, {1.04f, 1.04f, 1}, 0.7f);
    if (isRoomLoaded()) {
        QzUtil::Show(scene());
        SetDisplay(true);
        InitScene(true);
    } else {
        LoadScene(CarsDB::instance()->Active());
    }
    ReportCar();
}

void AssembleCarScreen::LoadScene(CarsDB::Car* car) {
    if (loading_) loading_->Stop();
    IsLoading = true;
    SetDisplay(false);
    QzUtil::Hide(retry);
    QzUtil::Show(loading);
    loading_ = Start(DoLoadScene(car));
}

Routine AssembleCarScreen::DoLoadScene(CarsDB::Car* car) {
    Routine load = CarsDB::instance()->Load(car);
    while (load.Step()) {
        progressBar->value = car->scene->progress;
        co_await NextFrame();
    }
    QzUtil::Hide(loading);
    if (!car->isSceneLoaded()) {
        QzUtil::Show(retry);
        co_return;
    }
    loadedCar = car;
    const Ref<CarScene> scene = car->sceneBehaviour;
    scene->carModel->InitForRuntime();
    scene->camera->Init(workbench->inputHandler);
    workbench->car = scene->carModel;
    workbench->camera = scene->camera;
    RefreshMainBtn();  // some features open with a car
    SetDisplay(true);
    InitScene(true);
}

void AssembleCarScreen::BackToCurrentCar() {
    CarsDB& cars = *CarsDB::instance();
    if (!cars.FixingCar()) return;
    RoomsBackend::instance()->SetSelectedRoomIndex(cars.IndexOf(cars.FixingCar()));
    LoadingPanel::Instance()->PlaySwitchAnim(0.2f, [this] { Init(); });
}

// --- the display ---

void AssembleCarScreen::SetDisplay(bool shown) {
    wantsDisplay_ = shown;
    RefreshDisplay();
}

/// Under the blurred garage of an open panel it would shine through.
void AssembleCarScreen::RefreshDisplay() {
    const bool isBlurred = PostProcessingManager::IsOpen();
    QzUtil::SetActive(display, wantsDisplay_ && !isBlurred);
    workbench->Get<CanvasGroup>()->SetAlpha(isBlurred ? 0 : 1);  // work goes on there
}

bool AssembleCarScreen::IsLoadedActive() const { return display->IsActiveSelf(); }

void AssembleCarScreen::OnPlayIntroSequence() {
    StopReactingToClick();
    HideAllButtons();
    HideLoaded();
}

void AssembleCarScreen::RefreshMainBtn() {
    for (const auto& group : GetObject().GetAllInChildren<MainButtonGroup>(true)) group->Refresh();
}

void AssembleCarScreen::ButtonCallback_PlayButtonClick() { GameModule::UI->OpenPanel(UIType::EnterGamePanel); }

void AssembleCarScreen::ButtonCallback_OnSettingsButtonPress() {
    GameModule::UI->OpenPanel(ABTestConfig::AdsConfigV26 == 3 ? UIType::SettingsPrePanel : UIType::SettingsPanel);
}

void AssembleCarScreen::ButtonCallback_OnLivesClicked() {
    ProductAnalyticsTrack::IndependentEventRecord("homestamina1");
    EnergyManager& lives = *EnergyManager::instance();
    const auto* stage = Match3StagesDB::instance()->currentStage();
    if (!lives.isFreeEnergy() && !lives.isFullLives()) ShowLives(stage ? stage->index : 0, {});
}

void AssembleCarScreen::ButtonCallback_OnShowCarsListButtonPress() {
    QzMatch3::NavigationManager::instance()->GetObject<SelectCarScreen>()->Show();
}

void AssembleCarScreen::ButtonCallback_OnShowMoneyGuidance() { GameModule::UI->OpenPanel(UIType::MoneyGuidance); }

// --- levels ---

void AssembleCarScreen::StartGame() { StartGame(QzMatch3::Match3GameParams()); }

void AssembleCarScreen::StartGame(const QzMatch3::Match3GameParams& initParams) {
    if (!EnergyManager::instance()->HasEnergyForOneLife()) return OfferLives(initParams.levelIndex);
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                     ChangeSceneData{SceneType::Main, SceneType::MatchGame, [this] { EnterGame(); }});
}

void AssembleCarScreen::EnterGame() {
    EnergyManager::instance()->SpendLifeIfNotFreeEnergy();
    SetActive(false);
    Match3Entry::Instance()->GameStart();
    QzSoundSystem::Play(MusicType::GameMusic);
}

void AssembleCarScreen::OnMatch3Finsh() {
    Match3Core::UserDataManager::Instance()->Save();
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{SceneType::MatchGame, SceneType::Main,
                                                                                 [this] { SetActive(true); }});
}

void AssembleCarScreen::OfferLives() { OfferLives(0); }

void AssembleCarScreen::OfferLives(int levelIndex) {
    Tween::Sequence().Interval(0.2f).RealTime().With(this).OnComplete(
        [this, levelIndex] { ShowLives(levelIndex, [this] { ButtonCallback_PlayButtonClick(); }); });
    ProductAnalyticsTrack::IndependentEventRecord("homenostamina1");
}

void AssembleCarScreen::ShowLives(int levelIndex, std::function<void()> onLives) {
    const auto& price = LivesPriceConfig::instance()->GetPriceForLevelOrDefault(levelIndex);
    QzMatch3::NavigationManager::instance()->GetObject<OutOfLivesDialog>()->Show(price, std::move(onLives));
}

void AssembleCarScreen::StartSeasonGame() {
    OnPlayIntroSequence();
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene,
                                     ChangeSceneData{SceneType::Main, SceneType::SeasonBattle, [this] {
                                                         ShowLights(false);
                                                         if (const auto& car = CarScene::Instance())
                                                             car->SetActive(false);
                                                         SetActive(false);
                                                         GameModule::Scene->LoadScene("SeasonLevel");
                                                         QzSoundSystem::Play(MusicType::GameMusic);
                                                     }});
}

// --- what the flow of the game asks ---

bool AssembleCarScreen::IsGuiding() const {
    return GuideManager::Instance()->HasGuide() || GuideSystem::Instance()->IsPlaying();
}

void AssembleCarScreen::UnloadCarScenes() { CarsDB::instance()->UnloadScenes(); }

void AssembleCarScreen::ShowLights(bool on) {
    const auto location = CarLocation::Instance();
    if (location) on ? location->ShowLight() : location->HideLight();
}

void AssembleCarScreen::ShowCarScene() {
    if (scene()) QzUtil::Show(scene());
}
