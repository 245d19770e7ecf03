#include "game/store/gifts/GiftsDefinitionDB.h"

#include "game/framework/core/GameModule.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/stages/Match3StagesDB.h"

namespace {
int PassedStages() { return Match3StagesDB::instance()->passedStages(); }
int32_t& LastGiven() { return QzPlayerSettings::instance()->givenGifts().lastStageWhenGivenGift; }
}  // namespace

void GiftsDefinitionDB::UpdateData() {
    int total = 0;
    for (GiftDefinition& gift : gifts) {
        gift.previousStagePassedToGive = total;
        total = gift.totalStagesPassedToGive = total + gift.stagesPassedToGive;
    }
}

const GiftsDefinitionDB::GiftDefinition* GiftsDefinitionDB::currentGift() const {
    for (const GiftDefinition& gift : gifts)
        if (gift.totalStagesPassedToGive > LastGiven()) return &gift;
    return nullptr;
}

int GiftsDefinitionDB::GiftDefinition::StagesPassed() const {
    return std::max(0, PassedStages() - previousStagePassedToGive);
}

std::vector<Reward> GiftsDefinitionDB::GiftDefinition::Rewards() const {
    std::vector<Reward> rewards;
    for (const int id : gifts) GameModule::RewardManager->TryGetRewardList(id, rewards);
    return rewards;
}

void GiftsDefinitionDB::GiftDefinition::ClaimGifts() const {
    LastGiven() = std::max(LastGiven(), totalStagesPassedToGive);
    QzPlayerSettings::instance()->Save();
}

int GiftsDefinitionDB::BuildupBooster::currentBoosterLevel() const {
    if (!isEnabled || PassedStages() < minStageBeforeEnabled) return 0;
    const int won = Match3StagesDB::instance()->PassedStagesInRow(minStageBeforeEnabled + 1);
    for (size_t level = boosters.size(); level > 0; --level)
        if (boosters[level - 1].totalGamesWonInARow <= won) return int(level);
    return 0;
}

const GiftsDefinitionDB::BuildupBooster::BoosterGift* GiftsDefinitionDB::BuildupBooster::GetBoosterGiftForLevel(
    int level) const {
    if (level == 0 || boosters.empty()) return nullptr;
    return &boosters[std::clamp(level - 1, 0, int(boosters.size()) - 1)];
}
