#include "game/progression/TipBubble.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/economy/RewardManager.h"

using namespace engine;

REGISTER(TipBubble)

void TipBubble::Show(const std::vector<Reward>& rewards, const Object& beside) {
    if (rewards.empty()) return;
    cells_.Reset(cell);
    for (const Reward& reward : rewards) {
        const Ref<RewardItemView> shown = cells_.Next<RewardItemView>();
        shown->SetItemInfo(GameModule::RewardManager->GetRewardIconByPath(reward.IconPath),
                           RewardAmountMinutesUtility::GetString(reward.Amount, reward.Minutes));
    }
    SetActive(true);
    GetObject().SetSiblingIndex(-1);
    ArrangeNow(Ref<Object>(&GetObject()));
    // Above the thing, or below it where there is no room, and not beyond the sides.
    const Rect rect = beside.LocalRect(), room = GetObject().Parent()->LocalRect();
    const Vec2 size = GetObject().Size();
    const auto at = [&](float y) { return GetObject().Parent()->ToLocal(beside.ToWorld(Vec3(rect.Center().x, y, 0))); };
    Vec3 place = at(rect.Max().y);
    if (place.y + size.y > room.Max().y) place = at(rect.Min().y) - Vec3(0, size.y, 0);
    place.x = std::clamp(place.x, std::min(room.Min().x + size.x / 2, 0.f), std::max(room.Max().x - size.x / 2, 0.f));
    GetObject().SetLocalPosition(place);
    Tween::KillAll(this);
    GetObject().SetLocalScale(0.5f);
    Tween::Scale(this, 1).Over(0.2f).Ease(Ease::OutBack);
}

void TipBubble::Update() {
    if (Input::IsPressed()) SetActive(false);
}
