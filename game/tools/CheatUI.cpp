/*
 * Runs the testers' overlay, which outlives changes of scene and exists only once. It opens the
 * cheat panel, hides the interface for pictures, steps through the cars and passes the fast fix on
 * to PartFitting. Since the garage, the fitting and the navigation may be absent, they are looked
 * up on each call, and CheatUI leaves out what needs them. FastJumpTaskInEditor plays through the
 * task buttons by key, and CheatABTestShow prints the switches while it is enabled.
 */
#include "game/tools/CheatUI.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/PartFitting.h"
#include "game/garage/TasksButton.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/tools/CheatPanel.h"

REGISTER(CheatUI)
REGISTER(FastJumpTaskInEditor)
REGISTER(CheatABTestShow)

using namespace engine;
using QzMatch3::NavigationManager;

namespace {
constexpr int callsToHide = 5;
PerRun<Ref<CheatUI>> instance;
}  // namespace

Ref<CheatUI> CheatUI::Instance() { return *instance; }

void CheatUI::Awake() {
    // A second copy, as when its scene is loaded again, removes its own object and leaves the
    // first in place.
    if (*instance) return Destroy(Ref<Object>(&GetObject()));
    instance = this;
    GetObject().KeepAcrossScenes();
}

void CheatUI::doShow() {
    if (const auto navigation = NavigationManager::instance())
        for (const auto& screen : screens->Children())
            if (!navigation->GetObjectByName(screen->name)) navigation->objectsList.push_back({screen});
    cheat->SetActive(true);
}
void CheatUI::CloseCheat() { cheat->SetActive(false); }
void CheatUI::OpenAbTestShow() { AbTestPanel->SetActive(true); }
void CheatUI::CloseAbTestShow() { AbTestPanel->SetActive(false); }

void CheatUI::HideUI() {
    // Calls one to four only count. The fifth resets the counter and switches, so the next switch
    // takes five more.
    if (++clickCount < callsToHide) return;
    clickCount = 0;
    isHideUI = !isHideUI;
    openButton->SetActive(!isHideUI);
    const Ref<CheatPanel> panel = cheat->Get<CheatPanel>();
    isHideUI ? panel->Hide() : panel->Open();
    if (const auto garage = AssembleCarScreen::Instance()) isHideUI ? garage->HidePartOfUI() : garage->ShowPartOfUI();
}

void CheatUI::Callback_OnClick() {
    QzSoundSystem::Play(SFXType::FlyIn);
    RoomsBackend& rooms = *RoomsBackend::instance();
    const int lastCar = int(CarsDB::instance()->carsList.size()) - 1;
    // Stops at the last car instead of starting over: with four cars, index 3 stays 3.
    rooms.SetSelectedRoomIndex(std::clamp(rooms.selectedRoomIndex() + 1, 0, lastCar));
    RefreshGarage();
}

/// It knows nothing of changes that come past it. While the player is away it waits for the way back.
void CheatUI::RefreshGarage() {
    const auto garage = AssembleCarScreen::Instance();
    // An inactive garage is left alone, as is one that doesn't exist.
    if (!garage || !garage->IsActive()) return;
    garage->Init();
    garage->RefreshMainBtn();
}

void CheatUI::ResetVIP() {
    auto& shop = GameModelManager::GetGameModel().shopModel;
    if (!shop) return;
    // Clears both purchase marks; the save below makes that last beyond this run.
    shop->isPurchasedNoAds = shop->newStarterIsPurchased = false;
    GameModelManager::Save();
}

void CheatUI::ReStart() { Application::Current().Quit(); }

void CheatUI::SetLogText(const std::string& text) { cheat->Get<CheatPanel>()->SetLogText(text); }

void CheatUI::OpenFastFix() {
    if (const auto fitting = PartFitting::Instance()) fitting->FastFix(true);
}
void CheatUI::CloseFastFix() {
    if (const auto fitting = PartFitting::Instance()) fitting->FastFix(false);
}

void FastJumpTaskInEditor::Update() {
    if (Input::KeyPressed("f")) FastJumpTask();
}

void FastJumpTaskInEditor::FastJumpTask() {
    const auto garage = AssembleCarScreen::Instance();
    if (!garage || !garage->tasksButton || !garage->tasksButton->GetObject().IsActive()) return;
    // Does what a press of the tasks button does. The dialog is looked up right after it, so it
    // must be active within the same call for the task to be pressed.
    PartFitting::Instance()->ButtonCallback_Tasks();
    const auto list = NavigationManager::instance()->GetObject<CompletionDialog>();
    if (!list || !list->GetObject().IsActive()) return;
    if (const auto task = list->GetObject().GetInChildren<CompletionDialogTask>()) task->ButtonCallback_OnPress();
}

void CheatABTestShow::OnEnable() {
    abText->text.clear();
    // Built once per enabling; values that change later show up when the panel is enabled again.
    for (const auto& [name, value] : ABTestConfig::All()) abText->text += fmt::format("{} : {} \n", name, value);
}
