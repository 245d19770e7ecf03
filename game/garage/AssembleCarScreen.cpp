#include "game/garage/AssembleCarScreen.h"

#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(AssembleCarScreen)

using namespace engine;
using Match3Core::Match3Entry;

void AssembleCarScreen::Awake() {
    if (const auto entry = Match3Entry::Instance()) entry->OnGameFinished.Add(this, &AssembleCarScreen::OnMatch3Finsh);
}

void AssembleCarScreen::OnEnable() { Init(); }

bool AssembleCarScreen::IsGuiding() const { return GuideManager::Instance()->HasGuide() || GuideSystem::Instance()->IsPlaying(); }

namespace {
/// Swells by a factor and back, for ever.
void Breathe(const Ref<Object>& object, Vec3 by, float time) {
    if (!Tween::IsTweening(object)) Tween::Scale(object, object->LocalScale() * by).Over(time).Ease(Ease::InOutSine).Loops(-1, true);
}
}  // namespace

void AssembleCarScreen::Init() {
    levelCountLabel->text = std::to_string(Match3StagesDB::instance()->passedStages() + 1);
    QzSoundSystem::Play(MusicType::MainMenuMusic);
    Breathe(playButton, {1.04f, 1.04f, 1}, 0.7f);
}

void AssembleCarScreen::ButtonCallback_PlayButtonClick() { GameModule::UI->OpenPanel(UIType::EnterGamePanel); }

void AssembleCarScreen::ButtonCallback_OnSettingsButtonPress() {
    GameModule::UI->OpenPanel(ABTestConfig::AdsConfigV26 == 3 ? UIType::SettingsPrePanel : UIType::SettingsPanel);
}

void AssembleCarScreen::ButtonCallback_OnLivesClicked() {
    ProductAnalyticsTrack::IndependentEventRecord("homestamina1");
    EnergyManager& lives = *EnergyManager::instance();
    if (!lives.isFreeEnergy() && !lives.isFullLives()) OfferLives();
}

// --- levels ---

void AssembleCarScreen::StartGame() {
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{SceneType::Main, SceneType::MatchGame, [this] { EnterGame(); }});
}

void AssembleCarScreen::EnterGame() {
    EnergyManager::instance()->SpendLifeIfNotFreeEnergy();
    SetActive(false);
    Match3Entry::Instance()->GameStart();
    QzSoundSystem::Play(MusicType::GameMusic);
}

void AssembleCarScreen::OnMatch3Finsh() {
    Match3Core::UserDataManager::Instance()->Save();
    ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{SceneType::MatchGame, SceneType::Main, [this] { SetActive(true); }});
}

void AssembleCarScreen::OfferLives() {
    const auto* stage = Match3StagesDB::instance()->currentStage();
    outOfLives->Show(LivesPriceConfig::instance()->GetPriceForLevelOrDefault(stage ? stage->index : 0), [this] { ButtonCallback_PlayButtonClick(); });
}

// --- the car ---

Ref<AssembleCarScreen> AssembleCarScreen::Instance() { return FindFirst<AssembleCarScreen>(true); }
void AssembleCarScreen::LoadScene(CarsDB::Car* car) {}
void AssembleCarScreen::InitScene(bool updateCamera) {}
void AssembleCarScreen::HideAllButtons() {}
void AssembleCarScreen::StartReactingToClick() {}
void AssembleCarScreen::StopReactingToClick() {}
Vec3 AssembleCarScreen::TransformWorldCarPointToLocalUIPosition(Vec3 worldPoint) const { return {}; }
bool AssembleCarScreen::IsFacingCamera(Vec3 forward) const { return true; }
void AssembleCarScreen::ButtonCallback_Tasks() {}
void AssembleCarScreen::OnTaskSelected(const Task& task) {}
void AssembleCarScreen::IntantTaskSelect(const Task& task) {}
void AssembleCarScreen::OpenShowCarScene() {}
void AssembleCarScreen::ShowLoaded() {}
void AssembleCarScreen::HideLoaded() {}
bool AssembleCarScreen::IsLoadedActive() const { return true; }
void AssembleCarScreen::OnPlayIntroSequence() {}
void AssembleCarScreen::RefreshMainBtn() {}
void AssembleCarScreen::RefreshQuestProgress() {}
void AssembleCarScreen::StartSeasonGame() {}
