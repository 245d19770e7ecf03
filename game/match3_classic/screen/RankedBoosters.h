#pragma once
#include "engine/ui/Image.h"
#include "game/store/gifts/GiftsDefinitionDB.h"

namespace QzMatch3 {

/// The boosters that a player gets for stages won at the first try.
class RankedBoostersContainer : public engine::Component {
public:
    /// The look of one rank.
    struct Booster {
        FIELDS(Booster, engine::Record, container, images)
        engine::Ref<engine::Object> container;
        std::vector<engine::Ref<engine::Image>> images;

        void SetActive(bool active) const;
        void SetImages(const GiftsDefinitionDB::BuildupBooster::BoosterGift& boosterGift) const;
    };
    FIELDS(RankedBoostersContainer, engine::Component, boosters, mainContainer)
    std::vector<Booster> boosters;
    engine::Ref<engine::Object> mainContainer;

    void Init(int rankLevel) const;  // 0 shows nothing
};

/// Announces them at the beginning of a stage.
class RankedBoostersStartAnimation : public engine::Component {
    FIELDS(RankedBoostersStartAnimation, engine::Component, boosters, boosterDelay, timeToLive)
public:
    engine::Ref<RankedBoostersContainer> boosters;
    float boosterDelay = 1;  // so long the boosters wait for it
    float timeToLive = 0;

    void Update() override;

    // --- the game itself calls none of these ---
    /// No stage begins with ranked boosters.
    void Show(int rankLevel);

private:
    float elapsed_ = 0;
};

}  // namespace QzMatch3
