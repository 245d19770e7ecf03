/*
 * Shows a skill's charges as lit marks. SkillManager announces a colour and its count, and the row
 * of that colour is cleared and lit anew, so it does not depend on what it showed before.
 */
#include "game/events/season_battle/SkillEnergy.h"

#include "engine/Engine.h"
#include "game/events/common/EventBasics.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"

using namespace engine;

REGISTER(BulletEnergy)
REGISTER(SkillEnergy)

void BulletEnergy::ClearAllFills() {
    for (const Ref<Object>& fill : fills) fill->SetActive(false);
}

void BulletEnergy::AddOneFills() {
    // Lights the first dark mark and stops; a full row stays as it is.
    for (const Ref<Object>& fill : fills)
        if (!fill->IsActiveSelf()) return fill->SetActive(true);
}

void SkillEnergy::Begin() {
    ClearAllFills();
    const auto duel = SeasonLevelGameManager::Instance();
    if (duel && duel->skillManager) duel->skillManager->OnSkillNumChanged.Add(this, &SkillEnergy::UpdateSkillFillUI);
}

void SkillEnergy::Update() {
    if (IsDeveloperKeyPressed("v")) AddOneFills();
}

void SkillEnergy::UpdateSkillFillUI(QzMatch3::ItemColor changed, int count) {
    if (changed != color) return;
    pulse_.Complete();  // one that still runs would wipe these marks
    ClearAllFills();
    for (int i = 0; i < count; ++i) AddOneFills();
    // Counts 1 and 2 just stay lit. At 3 the row shrinks to 0.8, goes dark while small and grows
    // back, 0.1 s in all.
    if (count != SkillManager::chargesOfTrigger) return;
    pulse_ = Tween::Sequence();
    pulse_.Append(Tween::Scale(this, 0.8f).Over(0.05f))
        .Call([this] { ClearAllFills(); })
        .Append(Tween::Scale(this, 1).Over(0.05f))
        .With(Ref<Managed>(this));
}
