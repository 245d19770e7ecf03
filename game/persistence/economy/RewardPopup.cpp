#include "game/persistence/economy/RewardPopup.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(RewardPopup)
REGISTER(RewardBoxPopup)
REGISTER(GetRewardsPopupPanel)

namespace {

std::vector<Reward> SampleRewards(std::initializer_list<int> ids) {
    std::vector<Reward> rewards;
    for (int id : ids) GameModule::RewardManager->TryGetRewardList(id, rewards);
    return rewards;
}

/// The place of one of so many in rows of at most five, around the middle.
Vec2 PlaceInRows(size_t index, size_t count) {
    const size_t rows = count > 5 ? 2 : 1, perRow = (count + rows - 1) / rows;
    const size_t row = index / perRow, inRow = std::min(perRow, count - row * perRow);
    return {float(index % perRow) - float(inRow - 1) / 2, float(rows - 1) / 2 - float(row)};
}

}  // namespace

void FlyingRewardsPanel::MakeCells(const std::vector<Reward>& rewards) {
    Tween::KillAll(rays);
    Tween::Rotate(rays, 360).Relative().Over(24).Ease(Ease::Linear).Loops(-1);
    cells.Renew(cell, places);
    const size_t count = std::min(rewards.size(), kMostCells);
    for (size_t i = 0; i < count; ++i) {
        const Ref<RewardItemView> made = cells.Next<RewardItemView>();
        made->SetItemInfo(GameModule::RewardManager->GetRewardIconByPath(rewards[i].IconPath),
                          RewardAmountMinutesUtility::GetString(rewards[i].Amount, rewards[i].Minutes));
        made->GetObject().SetAnchoredPosition(PlaceInRows(i, count) * spacing);
        made->SetActive(false);
    }
}

Routine FlyingRewardsPanel::Reveal() {
    for (size_t i = 0; i < cells.usedObjects.size(); ++i) {
        Fly(cells.usedObjects[i], shootPos->Position());
        co_await Seconds(0.15f);
    }
    co_await Seconds(0.35f);  // until the last one stands
}

void FlyingRewardsPanel::Fly(const Ref<Object>& shown, Vec3 from) {
    const Vec3 place = shown->Position();
    shown->SetActive(true);
    shown->SetPosition(from);
    shown->SetLocalScale(0);
    QzSoundSystem::Play(SFXType::GoalFly);
    Tween::Move(shown, place).Over(0.5f).Ease(Ease::OutCubic);
    Tween::Scale(shown, 1).Over(0.5f).Ease(Ease::OutBounce);
}

void FlyingRewardsPanel::ClearCells() { cells.DestroyCopies(); }

void FlyingRewardsPanel::OnClose() {
    QzSoundSystem::Play(SFXType::CollectGoal);
    ClearCells();
    SetActive(false);  // ends the reveal, too
    GameModule::Event->Fire(GetRewardEventArgs::Create());
    GameModelManager::Save();
}

void RewardPopup::OnOpen(const PanelData& userData) {
    QzSoundSystem::Play(SFXType::TipOpen);
    QzSoundSystem::Play(SFXType::Fireworks);
    const auto shown = userData.Get<RewardPopupUserData>();
    const bool isShow = shown.BgType == RewardBgType::ShowCar;
    bg->color = Color{0, 0, 0, isShow ? 0.9f : 0.7f};
    if (isShow) Tween::Fade(bg, 1).Over(0.5f);
    if (shown.Rewardslist.empty()) return ClosePanel();
    MakeCells(shown.Rewardslist);
    Start(Reveal());
}

PanelData RewardPopup::SampleData() {
    return RewardPopupUserData{SampleRewards({100012, 107005, 102001, 102011, 101001, 103103, 104102})};
}

void RewardBoxPopup::OnInit(const PanelData&) {
    boxImageOriginPos = boxImage->GetObject().AnchoredPosition();
    Tween wobble = Tween::Sequence();
    for (float angle : {-10.0f, 0.0f, 10.0f, 0.0f}) wobble.Append(Tween::Rotate(boxImage, angle).Over(0.1f));
    wobble.Interval(1).Loops(-1);
}

void RewardBoxPopup::OnOpen(const PanelData& userData) {
    QzSoundSystem::Play(SFXType::BoxClose);
    QzSoundSystem::Play(SFXType::Fireworks);
    const auto shown = userData.Get<RewardBoxUserData>();
    if (shown.rewards.empty() || shown.rewards.size() > kMostCells) return ClosePanel();
    box = shown.box;
    isOpened = false;
    boxImage->sprite = Assets::Get<Sprite>(box + "_close");
    tapToOpenButton->interactable = true;
    tapText->SetKey("TapToOpen");
    MakeCells(shown.rewards);
}

void RewardBoxPopup::OnTap() {
    if (isOpened) return ClosePanel();
    Start(Open());
}

Routine RewardBoxPopup::Open() {
    tapToOpenButton->interactable = false;
    tapText->text.clear();
    Tween::Move(boxImage, boxTraget->Position()).Over(0.5f);
    co_await Tween::Scale(boxImage, 0.7f).Over(0.5f);
    QzSoundSystem::Play(SFXType::BoxOpen);
    boxOpenFx->SetActive(true);
    boxImage->sprite = Assets::Get<Sprite>(box + "_open");
    co_await Reveal();
    isOpened = true;
    tapToOpenButton->interactable = true;
    tapText->SetKey("TapToContinue");
}

void RewardBoxPopup::OnClose() {
    FlyingRewardsPanel::OnClose();
    boxImage->GetObject().SetAnchoredPosition(boxImageOriginPos);
    boxImage->GetObject().SetLocalScale(1);
    boxOpenFx->SetActive(false);
}

PanelData RewardBoxPopup::SampleData() { return RewardBoxUserData{SampleRewards({112006}), "box06"}; }

void GetRewardsPopupPanel::Open(const PanelData& userData) {
    const auto info = userData.Get<RewardPanelInfo>();
    TitleText->text = info.Title;
    DescText->text = info.Desc;
    ButtonText->text = info.ButtonDesc;
    cells.Reset(RewardItem, GridTrans);
    for (const Reward& reward : info.Rewards) cells.Next<RewardItemView>()->SetItemInfo(reward);
}

PanelData GetRewardsPopupPanel::SampleData() {
    return RewardPanelInfo{"Compensation",
                           "As this is a major update, we are offering you the following compensation rewards!",
                           "Get Them", SampleRewards({111002})};
}
