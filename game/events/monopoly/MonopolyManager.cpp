#include "game/events/monopoly/MonopolyManager.h"

#include "engine/render/Graphics.h"
#include "game/events/monopoly/MonopolyBoard.h"
#include "game/events/monopoly/MonopolyPanel.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/IGarage.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(MonopolyManager)

int MonopolyDice::Roll() const {
    int eyes = 0;
    for (int i = 0; i < diceCount; ++i) eyes += Random::Effects().Range(1, 6);
    return eyes;
}

// --- the record ---

::MonopolyModel& MonopolyManager::MonopolyModel() {
    auto& model = GameModelManager::GetGameModel().monopolyModel;
    if (!model || !model->curMapId) {
        model = std::make_shared<::MonopolyModel>();
        model->curMapId = 1;
        model->curSpinCount = 3;
    }
    if (model->mapModelDic.empty()) model->mapModelDic[1].gridLevelList.resize(10);
    return *model;
}

void MonopolyManager::SaveModel() { GameModelManager::Save(); }

void MonopolyManager::SetTotalStep(int steps) {
    MonopolyModel().curStep = steps;
    SaveModel();
}

void MonopolyManager::OnGameSuccess() {
    if (!IsUnlock()) return;
    ++MonopolyModel().curSpinCount;
    SaveModel();
}

void MonopolyManager::AddSpinCount() {
    MonopolyModel().curSpinCount += 5;
    SaveModel();
    if (const auto tour = Instance()) tour->monopolyPanel->ShowSpins();
}

void MonopolyManager::ClearModel() {
    GameModelManager::GetGameModel().monopolyModel.reset();
    SaveModel();
}

// --- when ---

TimeSpan MonopolyManager::OpenDays() { return {MonopolyModel().unlockTime, 3 * Clock::day}; }
int64_t MonopolyManager::EndUnlockTime() { return OpenDays().End(); }
bool MonopolyManager::IsUnlock() { return OpenDays().IsRunning(); }

void MonopolyManager::Unlock() {
    MonopolyModel().unlockTime = Clock::Now();
    SaveModel();
}

void MonopolyManager::CheckUnlock() {
    if (!TimeSpan{MonopolyModel().unlockTime, 7 * Clock::day}.IsRunning()) Unlock();
}

// --- places ---

::MonopolyModel::MonopolyMapModel* MonopolyManager::Visits() {
    const auto visits = MonopolyModel().mapModelDic.find(MonopolyModel().curMapId);
    return visits == MonopolyModel().mapModelDic.end() ? nullptr : &visits->second;
}

int32_t* MonopolyManager::LevelOf(int gridId) {
    if (!Visits()) return nullptr;
    const MonopolyMapData::MapData& board = monopolyMapData->Map(MonopolyModel().curMapId);
    std::vector<int32_t>& levels = Visits()->gridLevelList;
    levels.resize(std::max(levels.size(), board.mapGridList.size()));
    return &levels.at(board.IndexOf(gridId));
}

int MonopolyManager::GetCurrentMapGridLevel(int gridId) { return Visits() ? *LevelOf(gridId) : -1; }

void MonopolyManager::SetCurrentMapGridLevel(int gridId, int level) {
    if (Visits()) *LevelOf(gridId) = level;
}

void MonopolyManager::GridLevelUp(int gridId, int level) {
    SetCurrentMapGridLevel(gridId, GetCurrentMapGridLevel(gridId) + level);
    SaveModel();
}

bool MonopolyManager::IsClaimReward(int gridId) {
    return Visits() && std::ranges::count(Visits()->mapRewardList, gridId);
}

void MonopolyManager::ClaimReward(int gridId, bool isRepeatedReward) {
    if (!isRepeatedReward && (!Visits() || IsClaimReward(gridId))) return;
    const int mapId = MonopolyModel().curMapId;
    const std::vector<Reward> rewards = isRepeatedReward
                                            ? std::vector{monopolyMapData->GetMapGridRepeatReward(mapId, gridId)}
                                            : monopolyMapData->GetMapGridUnlockReward(mapId, gridId);
    GameModule::RewardManager->SaveRewards(rewards);
    Tasks::Run(ShowOnArrival(Ref<MonopolyManager>(this), rewards));
    if (isRepeatedReward) return;
    Visits()->mapRewardList.push_back(gridId);
    SaveModel();
    monopolyPanel->Refresh();
}

/// Who has left meanwhile sees it at home.
Routine MonopolyManager::ShowOnArrival(Ref<MonopolyManager> tour, std::vector<Reward> rewards) {
    co_await Until([&] {
        if (!tour) return IGarage::MayShowUnasked();
        return !tour->isDriving_ && GameModule::UI->IsClose(UIType::RewardPopup);
    });
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards});
}

// --- the board ---

void MonopolyManager::Begin() {
    const int mapId = MonopolyModel().curMapId;
    FitCamera();
    map->Init(monopolyMapData->Map(mapId));
    monopolyPanel->Init(monopolyMapData->GetMapUnlockRewardList(mapId));
    player->Init(map);
}

/// The panel always fills the picture, so the town keeps its size beside it.
void MonopolyManager::FitCamera() {
    const float aspect = float(Graphics::Current().Width()) / float(Graphics::Current().Height());
    const float designed = orthographicCamera->size;
    orthographicCamera->size = aspect >= 1.7777778f ? 9.422223f / aspect : 5.3f;
    town->SetLocalScale(town->LocalScale() * orthographicCamera->size / designed);
}

void MonopolyManager::Spin() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    if (SpinCount() <= 0) return;
    --MonopolyModel().curSpinCount;
    Start(Turn(MonopolyOnClickSpinEvent::Create()));
}

/// All of a throw counts at once, should the player leave on the way.
Routine MonopolyManager::Turn(Pooled<MonopolyOnClickSpinEvent>) {
    monopolyPanel->ShowSpins();
    monopolyPanel->spinBtn->interactable = false;
    const int from = TotalStep(), eyes = dice.Roll();
    isDriving_ = true;
    SetTotalStep(from + eyes);
    const Ref<MonopolyGrid> place = map->ReachDestination(from + eyes);

    monopolyPanel->RollDice(eyes);
    co_await player->MoveStep(eyes, from);
    isDriving_ = false;
    place->LevelUp();
}

void MonopolyManager::FinishAnimation() { monopolyPanel->AwaitThrow(); }

void MonopolyManager::LevelUpCompleted(int gridId) { monopolyPanel->ScrollAnim(gridId); }
