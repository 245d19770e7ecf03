#include "game/match3_classic/screen/PowerupsPanel.h"

#include "engine/Engine.h"
#include "engine/storage/Storage.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/match3_classic/screen/PowerupPlacement.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(PowerupsPanelPowerup)
REGISTER(PowerupsPanel)

const PowerupsDB& PowerupsDB::instance() { return *ConfigAsset<PowerupsDB>("PowerupsDB"); }

const PowerupsDB::PowerupDefinition* PowerupsDB::Powerup(PowerupType type) const {
    const auto found =
        std::find_if(powerups.begin(), powerups.end(), [&](const auto& one) { return one.type == type; });
    return found == powerups.end() ? nullptr : &*found;
}

void PowerupsPanelPowerup::Init(const PowerupsDB::PowerupDefinition& definition) {
    powerup = &definition;
    picture->sprite = Assets::Get<Sprite>(definition.picture);
    GetUnLockReward();
    const bool isOpen = definition.isUnlocked(), isOwned = definition.ownedCount() > 0;
    QzUtil::ChangeText(countLabel, definition.ownedCount());
    QzUtil::SetActive(owned, isOpen && isOwned);
    QzUtil::SetActive(forSale, isOpen && !isOwned);
    QzUtil::SetActive(locked, !isOpen);
    picture->color.a = isOpen ? 1 : 0.5f;
    ShowArrow(false);
}

/// On the stage that opens it, a powerup is given away, and is there again each time the stage is tried.
void PowerupsPanelPowerup::GetUnLockReward() {
    const bool isItsStage = Match3StagesDB::instance()->passedStages() + 1 == powerup->unLockLevel;
    Preferences& stored = Application::Current().storage->preferences;
    const std::string key = std::string(NameOf(powerup->type)) + "UnLockReward";
    const auto count = powerup->ownedCount();
    if (isItsStage && !stored.GetInt(key)) {
        stored.SetInt(key, 1);
        PlayerInventory::instance()->Add(powerup->type, powerup->unLockReward);
    } else if (isItsStage && GameScreen::Instance() && GameScreen::Instance()->stageState.userMovesCount() == 0 &&
               count < powerup->unLockReward) {
        PlayerInventory::instance()->SetOwned(powerup->type, powerup->unLockReward);
    }
    QzUtil::SetActive(free, isItsStage && powerup->ownedCount() >= powerup->unLockReward);
}

void PowerupsPanelPowerup::ShowArrow(bool isShown) {
    QzUtil::SetActive(arrow, isShown && powerup->isUnlocked() && powerup->ownedCount() > 0);
}

void PowerupsPanelPowerup::ButtonCallback_OnPressed() {
    if (!powerup->isUnlocked()) return;
    ShowArrow(false);
    QzSoundSystem::Play(SFXType::ButtonPress);
    static constexpr const char* events[] = {"10playha11", "22playch11", "37playsp11", "45playdi11"};
    ProductAnalyticsTrack::IndependentEventRecord(events[int(powerup->type)]);
    if (const auto screen = GameScreen::Instance()) screen->Callback_ShowActivatePowerup(*this);
}

void PowerupsPanel::Init(StageDifficulty difficulty) {
    for (size_t i = 0; i < backgrounds.size(); ++i) backgrounds[i]->SetActive(i == size_t(difficulty));
    buttonPool_.Reset(buttons->Children().front());
    powerups_.clear();
    for (const auto& definition : PowerupsDB::instance().powerups) {
        powerups_.push_back(buttonPool_.Next<PowerupsPanelPowerup>());
        powerups_.back()->Init(definition);
    }
}

void PowerupsPanel::Refresh() {
    for (const auto& button : powerups_) button->Init(*button->powerup);
}
void PowerupsPanel::ShowArrowsOnAvailablePowerups() {
    for (const auto& button : powerups_) button->ShowArrow(true);
}
Vec3 PowerupsPanel::GetPowerUpWordPostion(PowerupType type) const {
    for (const auto& button : powerups_)
        if (button->powerup->type == type) return {Vec2(button->Position()), 0};
    return Vec3(0);
}
void PowerupsPanel::ReinitPowerups() {
    for (const auto& button : powerups_) button->ShowArrow(false);
}

}  // namespace QzMatch3
