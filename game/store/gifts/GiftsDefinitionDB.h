#pragma once
#include "game/persistence/economy/Gift.h"
#include "game/shared/singleton/Singleton.h"

/// What the game gives away: a box after every few levels, a gift for each day, and boosters for levels that are won at
/// the first try.
class GiftsDefinitionDB : public AssetSingleton<GiftsDefinitionDB> {
public:
    /// A gift box. Boxes come strictly one after the other.
    struct GiftDefinition {
        struct StagesPassedDescriptor {
            int currentStagesPassed = 0, stagesNeededToPass = 0;
        };
        FIELDS(GiftDefinition, engine::Record, stagesPassedToGive, gifts)
        int stagesPassedToGive = 0;  // after the box before
        GiftsDefinition gifts;

        int previousStagePassedToGive = 0, totalStagesPassedToGive = 0;
        GiftsDefinitionDB* db = nullptr;

        void Init(GiftsDefinitionDB* table, const GiftDefinition* previous);
        float progress() const;  // 0 to 1
        StagesPassedDescriptor stagesPassedDescriptor() const;
        bool isAvailableToCollect() const { return progress() >= 1; }
        /// The next box takes its place. Whoever claims it opens the gift box screen, which grants what is in it.
        void ClaimGifts() const { db->ClaimGift(totalStagesPassedToGive); }
    };

    struct CombinedGifts {
        int bombCount = 0, discoCount = 0, rocketCount = 0, hammerCount = 0, powerHammerCount = 0, coinsCount = 0;
    };

    /// One gift after the other; the last one repeats.
    struct DailyGifts {
        struct DailyGift {
            FIELDS(DailyGift, engine::Record, gifts)
            int index = 0;
            GiftsDefinition gifts;
        };
        FIELDS(DailyGifts, engine::Record, hoursTillDailyCoinsAvailable, gifts)
        int hoursTillDailyCoinsAvailable = 18;
        std::vector<DailyGift> gifts;

        void Init();
        int currentGiftIndex() const;
        void SetCurrentGiftIndex(int index);
        /// Null when there are none.
        const DailyGift* currentDailyGift() const;
        bool IsSelected(int index) const { return currentDailyGift() && currentDailyGift()->index == index; }
        bool IsTakenToday() const;
        void OnClaimedDailyCoins();
    };

    /// The longer a player wins at the first try, the more boosters the next level starts with.
    struct BuildupBooster {
        struct BoosterGift {
            FIELDS(BoosterGift, engine::Record, totalGamesWonInARow, boosterConfig)
            int totalGamesWonInARow = 0;
            int level = 0;  // its place on the ladder, from 1
            std::vector<BoosterConfig> boosterConfig;
        };
        FIELDS(BuildupBooster, engine::Record, isEnabled, minStageBeforeEnabled, boosters)
        bool isEnabled = false;  // ships off: dialogs show the ladder, but no stage places its boosters
        int minStageBeforeEnabled = 0;
        std::vector<BoosterGift> boosters;  // the lowest rung first

        /// The rung that the player has reached, or null.
        const BoosterGift* GetBoosterGift() const;
        int currentBoosterLevel() const { return GetBoosterGift() ? GetBoosterGift()->level : 0; }
        /// Null for level 0; the last rung for levels beyond it.
        const BoosterGift* GetBoosterGiftForLevel(int level) const;
    };
    using Boxes = std::vector<const GiftDefinition*>;

    FIELDS(GiftsDefinitionDB, engine::Record, gifts, dailyGifts, buildupBooster)
    std::vector<GiftDefinition> gifts;
    DailyGifts dailyGifts;
    BuildupBooster buildupBooster;

    /// The next box; null when all were given.
    const GiftDefinition* currentGift() const;
    int lastStageWhenGivenGift() const;
    void SetLastStageWhenGivenGift(int stages);
    void ClaimGift(int stages) { SetLastStageWhenGivenGift(std::max(stages, lastStageWhenGivenGift())); }

    void UpdateData() override;

    // --- the game itself calls none of these ---
    Boxes GiftsTillStage(int stageIndex) const;
    static CombinedGifts GetCombinedGifts(const Boxes& boxes);
    CombinedGifts GetCombinedGiftsTillStage(int stageIndex) const {
        return GetCombinedGifts(GiftsTillStage(stageIndex));
    }
};
