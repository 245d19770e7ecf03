/*
 * Lets testers reset progress, add currency, rename the player and move between stages. The
 * settings screen opens the other two through the navigation manager, and the experiments screen
 * borrows its static reset. The screens keep no progress of their own: they change the game's
 * shared managers directly, and a reset or a change of stage also refreshes the garage.
 */
#include "game/tools/screens/TesterScreens.h"

#include "engine/core/Assets.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/cars/RoomsBackend.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/profile/QzUID.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/tools/CheatUI.h"

REGISTER(SettingsScreen)
REGISTER(ExperimentsScreen)
REGISTER(StageSelectionScreen)

namespace {
constexpr int manyStars = 1000;
}  // namespace

/// The lives come last: they stand in the new profile.
void SettingsScreen::ResetGameProgress() {
    Match3StagesDB::instance()->ResetAll();
    RoomsBackend::instance()->Reset();
    QzPlayerSettings::instance()->ResetEverything();
    EnergyManager::instance()->FillEnergy();
    QzUIDPrivate::Reset();
    CheatUI::RefreshGarage();
}

void SettingsScreen::OnEnable() {
    // Read anew each time the screen is enabled; without debug both buttons are hidden.
    for (const auto& button : {experimentsButton, stagesSelectionButton})
        button->SetActive(ConfigBase::instance()->debug());
}

void SettingsScreen::ButtonCallback_ResetGameProgress() {
    ResetGameProgress();
    Close();
}
void SettingsScreen::ButtonCallback_ResetAndGiveStars() {
    ResetGameProgress();
    // Given after the reset, for the wallet belongs to the player settings, which the reset starts
    // over.
    ButtonCallback_GiveStars();
    Close();
}
void SettingsScreen::ButtonCallback_GiveStars() {
    QzPlayerSettings::instance()->walletManager.AddCurrency(CurrencyType::diamonds, manyStars);
}
void SettingsScreen::ButtonCallback_ClearCache() {
    CarsDB::RemoveDownloads();
    engine::Assets::Clear();
}

void SettingsScreen::ButtonCallback_ShowExperimentsScreen() {
    QzMatch3::NavigationManager::instance()->GetObject<ExperimentsScreen>()->Show();
}
void SettingsScreen::ButtonCallback_ShowStageSelectionScreen() {
    QzMatch3::NavigationManager::instance()->GetObject<StageSelectionScreen>()->Show();
}

void ExperimentsScreen::OnEnable() {
    StartUntilHidden([this]() -> engine::Routine {
        co_await engine::NextFrame();  // the field is not awake yet when it is shown for the first time
        label->Set(QzPlayerSettings::instance()->GetName());
    });
}

void ExperimentsScreen::ButtonCallback_StartExperiment() {
    SettingsScreen::ResetGameProgress();
    engine::Log::Info("Tester name is {}", label->Text());
    // The name is set after the reset, so that it goes into the fresh settings.
    QzPlayerSettings::instance()->SetName(label->Text());
    Close();
}

void StageSelectionScreen::OnEnable() { Refresh(); }

void StageSelectionScreen::Refresh() {
    const auto* stage = Match3StagesDB::instance()->currentStage();
    // Without a current stage the label keeps its former text.
    if (!stage) return;
    const auto& level = stage->levelReference;
    stageLabel->text = fmt::format(fmt::runtime(stageNameFormat), stage->index, level.levelName, level.levelDBName);
}

void StageSelectionScreen::Go(int stages) {
    auto& players = *Match3Core::UserDataManager::Instance();
    const int last = int(Match3StagesDB::instance()->stages.size());
    // With 30 stages, a step right from 30 stays at 30, and a step left from 1 stays at 1. For an
    // empty list the inner max lifts the upper bound to 1, as std::clamp needs its bounds in
    // order.
    players.GetService().level = std::clamp(players.GetLevel() + stages, 1, std::max(last, 1));
    players.Save();
    Refresh();
    CheatUI::RefreshGarage();
}
