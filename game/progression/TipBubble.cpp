#include "game/progression/TipBubble.h"

#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Touches.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/economy/RewardManager.h"

using namespace engine;

REGISTER(TipBubble)

void TipBubble::Show(const std::vector<Reward>& rewards) {
    if (!cells_.prefab) Clear();
    for (const Reward& reward : rewards)
        cells_.Next<RewardItemView>()->SetItemInfo(
            GameModule::RewardManager->GetRewardIconByPath(reward.IconPath),
            RewardAmountMinutesUtility::GetString(reward.Amount, reward.Minutes));
}

void TipBubble::Show(const std::vector<Reward>& rewards, const Object& beside) {
    Show(rewards, beside.ToWorld(Vec3(beside.LocalRect().Center(), 0)), beside.Size().y / 2);
}

void TipBubble::Show(const std::vector<Reward>& rewards, Vec3 position, float clearance) {
    if (rewards.empty()) return;
    Clear();
    Show(rewards);
    Object& bubble = GetObject();
    bubble.SetActive(true);
    bubble.SetSiblingIndex(-1);
    ArrangeNow(&bubble);
    const Rect room = bubble.Parent()->LocalRect();
    const Vec2 size = bubble.Size();
    Vec3 place = bubble.Parent()->ToLocal(position);
    place.y += place.y + clearance + size.y > room.Max().y ? -clearance - size.y : clearance;
    place.x = std::clamp(place.x, std::min(room.Min().x + size.x / 2, 0.f), std::max(room.Max().x - size.x / 2, 0.f));
    bubble.SetLocalPosition(place);
    Tween::KillAll(this);
    bubble.SetLocalScale(0.5f);
    Tween::Scale(this, 1).Over(0.2f).Ease(Ease::OutBack);
}

void TipBubble::Close() {
    SetActive(false);
    Clear();
}

/// The mouse wheel scrolls without a touch.
void TipBubble::Awake() {
    for (const auto& list : GetObject().Parent()->GetAllInChildren<ScrollView>())
        list->onScroll.Add(this, [this](Vec2) {
            if (IsActive()) Close();
        });
}

void TipBubble::Update() {
    if (Touches::HasNewPress()) Close();
}
