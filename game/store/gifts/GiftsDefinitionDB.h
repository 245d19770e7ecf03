#pragma once
#include "game/persistence/economy/BoosterConfig.h"
#include "game/persistence/economy/Reward.h"
#include "game/shared/singleton/Singleton.h"

/// What the game gives away: a box after every few levels, and boosters for levels that are won at the first try.
class GiftsDefinitionDB : public AssetSingleton<GiftsDefinitionDB> {
public:
    /// A gift box. Boxes come strictly one after the other.
    struct GiftDefinition {
        FIELDS(GiftDefinition, engine::Record, stagesPassedToGive, gifts)
        int stagesPassedToGive = 0;  // after the box before
        std::vector<int> gifts;      // ids of the reward table

        int previousStagePassedToGive = 0, totalStagesPassedToGive = 0;

        int StagesPassed() const;  // of those that it takes
        bool isAvailableToCollect() const { return StagesPassed() >= stagesPassedToGive; }
        std::vector<Reward> Rewards() const;
        /// The next box takes its place. Whoever claims it opens the gift box, which grants what is in it.
        void ClaimGifts() const;
    };

    /// The longer a player wins at the first try, the more boosters the next level starts with.
    struct BuildupBooster {
        struct BoosterGift {
            FIELDS(BoosterGift, engine::Record, totalGamesWonInARow, boosterConfig)
            int totalGamesWonInARow = 0;
            std::vector<BoosterConfig> boosterConfig;
        };
        FIELDS(BuildupBooster, engine::Record, isEnabled, minStageBeforeEnabled, boosters)
        bool isEnabled = false;
        int minStageBeforeEnabled = 0;
        std::vector<BoosterGift> boosters;  // the lowest step first

        /// The step that the player has reached, from 1; 0 for none.
        int currentBoosterLevel() const;
        /// Null for level 0; the last step for levels beyond it.
        const BoosterGift* GetBoosterGiftForLevel(int level) const;
    };

    FIELDS(GiftsDefinitionDB, engine::Record, gifts, buildupBooster)
    std::vector<GiftDefinition> gifts;
    BuildupBooster buildupBooster;

    /// The next box; null when all were given.
    const GiftDefinition* currentGift() const;

protected:
    void UpdateData() override;
};
