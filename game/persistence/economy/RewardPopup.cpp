#include "game/persistence/economy/RewardPopup.h"

#include "engine/Engine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/LayoutGroup.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/language/Translate.h"
#include "game/framework/pool/ObjectPoolManager.h"
#include "game/framework/resource/LoadAsset.h"
#include "game/framework/ui/UIUtility.h"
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
    for (int id : ids) GameModule::RewardManager->AppendRewards(id, rewards);
    return rewards;
}
}  // namespace

void FlyingRewardsPanel::OnInit(const PanelData&) {
    tagetPointsList = {tagetPoints1, tagetPoints2, tagetPoints3, tagetPoints4, tagetPoints5,
                       tagetPoints6, tagetPoints7, tagetPoints8, tagetPoints9, tagetPoints10};
    cell->SetActive(false);
}

void FlyingRewardsPanel::MakeCells(const std::vector<Reward>& rewards) {
    Tween::KillAll(rays);
    Tween::Rotate(rays, 360).Relative().Over(24).Ease(Ease::Linear).Loops(-1);
    ClearCells();
    const size_t count = std::min(rewards.size(), kMostCells);
    for (size_t i = 0; i < count; ++i) {
        const Ref<RewardItemView> made = Clone(cell, tagetPointsList.at(count - 1).at(i));
        goList.push_back(&made->GetObject());
        made->SetItemInfo(GameModule::RewardManager->GetRewardIconByPath(rewards[i].IconPath),
                          RewardAmountMinutesUtility::GetString(rewards[i].Amount, rewards[i].Minutes));
        made->GetObject().SetAnchoredPosition({0, 0});
        made->SetActive(false);
    }
}

Routine FlyingRewardsPanel::Reveal() {
    for (size_t i = 0; i < goList.size(); ++i) {
        Fly(goList[i], shootPos->Position());
        co_await Seconds(0.15f);
    }
}

void FlyingRewardsPanel::Fly(const Ref<Object>& shown, Vec3 from) {
    shown->SetActive(true);
    shown->SetPosition(from);
    shown->SetLocalScale(0);
    QzSoundSystem::Play(SFXType::GoalFly);
    Tween::MoveAnchored(shown, {0, 0}).Over(0.5f).Ease(Ease::OutCubic);  // its place may move with the window
    Tween::Scale(shown, 1).Over(0.5f).Ease(Ease::OutBounce);
}

void FlyingRewardsPanel::ClearCells() {
    for (const Ref<Object>& made : std::exchange(goList, {})) Destroy(made);
}

Tween FlyingRewardsPanel::Fade(float alpha) {
    const auto look = Get<CanvasGroup>();
    look->blocksTouches = alpha > 0;  // what it covered is at work again while its picture still fades
    Tween::KillAll(look);
    return Tween::Fade(look, alpha).Over(0.2f);
}

void FlyingRewardsPanel::FadeIn() {
    Get<CanvasGroup>()->SetAlpha(0);
    Fade(1);
}

void FlyingRewardsPanel::OnClose() {
    QzSoundSystem::Play(SFXType::CollectGoal);
    Fade(0).OnComplete([this] {
        ClearCells();
        SetActive(false);
    });
    StopRoutines();  // the reveal
    GameModule::Event->Fire(GetRewardEventArgs::Create());
    GameModelManager::Save();
}

void RewardPopup::OnOpen(const PanelData& userData) {
    FadeIn();
    QzSoundSystem::Play(SFXType::TipOpen);
    QzSoundSystem::Play(SFXType::Fireworks);
    const auto shown = userData.Get<RewardPopupUserData>();
    const bool isShow = shown.BgType == RewardBgType::ShowCar;
    constexpr float grey = 128 / 255.0f;
    bg->sprite = isShow || bgSprites.empty() ? nullptr : bgSprites.front();
    bg->color = isShow ? Color{0, 0, 0, 0.9f} : Color{grey, grey, grey, 1};
    if (isShow) Tween::Fade(bg, 1).Over(0.5f);
    if (shown.Rewardslist.empty()) return ClosePanel();
    MakeCells(shown.Rewardslist);
    Start(Reveal());
}

PanelData RewardPopup::SampleData() {
    return RewardPopupUserData{SampleRewards({100012, 107005, 102001, 102011, 101001, 103103, 104102})};
}

void RewardBoxPopup::OnInit(const PanelData& userData) {
    FlyingRewardsPanel::OnInit(userData);
    boxImageOriginPos = boxImage->GetObject().AnchoredPosition();
    Tween wobble = Tween::Sequence();
    for (float angle : {-10.0f, 0.0f, 10.0f, 0.0f}) wobble.Append(Tween::Rotate(boxImage, angle).Over(0.1f));
    wobble.Interval(1).Loops(-1);
}

void RewardBoxPopup::OnOpen(const PanelData& userData) {
    FadeIn();
    boxImage->GetObject().SetAnchoredPosition(boxImageOriginPos);
    boxImage->GetObject().SetLocalScale(1);
    boxOpenFx->SetActive(false);
    QzSoundSystem::Play(SFXType::BoxClose);
    QzSoundSystem::Play(SFXType::Fireworks);
    const auto shown = userData.Get<RewardBoxUserData>();
    if (shown.rewards.empty() || shown.rewards.size() > kMostCells) return ClosePanel();
    box = shown.box;
    isOpened = false;
    boxImage->sprite = LoadAsset<Sprite>(box + "_close");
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
    opening = Tween::Sequence()
                  .Append(Tween::Move(boxImage, boxTraget->Position()).Over(0.5f))
                  .Join(Tween::Scale(boxImage, 0.7f).Over(0.5f));
    co_await opening;
    QzSoundSystem::Play(SFXType::BoxOpen);
    boxOpenFx->SetActive(true);
    boxImage->sprite = LoadAsset<Sprite>(box + "_open");
    co_await Reveal();
    isOpened = true;
    tapToOpenButton->interactable = true;
    tapText->SetKey("TapToContinue");
}

void RewardBoxPopup::OnClose() {
    FlyingRewardsPanel::OnClose();
    opening.Kill();
}

PanelData RewardBoxPopup::SampleData() { return RewardBoxUserData{SampleRewards({112006}), "box06"}; }

void GetRewardsPopupPanel::Open(const PanelData& userData) {
    const auto info = userData.Get<RewardPanelInfo>();
    TitleText->text = Translate(info.Title);
    DescText->text = Translate(info.Desc);
    ButtonText->text = Translate(info.ButtonDesc);
    ReturnCells();
    for (const Reward& reward : info.Rewards) {
        const auto cell = GameModule::Pool->Get<RewardItemView>(PoolType::RewardPanelItem);
        TransformExtension::SetParentEx(cell->GetObject(), GridTrans.Get());
        cell->SetItemInfo(reward);
    }
    if (const auto grid = GridTrans->Get<LayoutGroup>()) grid->Rebuild();  // it may know these very cells
}

void GetRewardsPopupPanel::Close() {
    ReturnCells();
    SetActive(false);
}

void GetRewardsPopupPanel::ReturnCells() {
    for (const Ref<Object>& cell : std::vector(GridTrans->Children()))
        GameModule::Pool->Release(PoolType::RewardPanelItem, cell);
}

PanelData GetRewardsPopupPanel::SampleData() {
    return RewardPanelInfo{"Compensation",
                           "As this is a major update, we are offering you the following compensation rewards!",
                           "Get Them", SampleRewards({111002})};
}
