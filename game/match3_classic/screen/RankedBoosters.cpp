/*
 * Shows the boosters given for a rank level, in the dialog or as a short display that switches
 * itself off.
 */
#include "game/match3_classic/screen/RankedBoosters.h"

#include "game/match3_classic/model/Chip.h"
#include "game/match3_classic/screen/StageScreens.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(RankedBoostersContainer)
REGISTER(RankedBoostersStartAnimation)

void RankedBoostersContainer::Booster::SetActive(bool active) const { QzUtil::SetActive(container, active); }

void RankedBoostersContainer::Booster::SetImages(
    const GiftsDefinitionDB::BuildupBooster::BoosterGift& boosterGift) const {
    for (size_t i = 0; i < images.size(); ++i) {
        // Spare pictures are hidden: with 3 images and a gift of 2 boosters, the third goes off.
        QzUtil::SetActive(images[i], i < boosterGift.boosterConfig.size());
        if (i < boosterGift.boosterConfig.size())
            QzUtil::SetSprite(images[i], DisplaySprite(boosterGift.boosterConfig[i].chipType()));
    }
}

void RankedBoostersContainer::Init(int rankLevel) const {
    // Level 0 means no rank and hides the whole container.
    QzUtil::SetActive(mainContainer, rankLevel > 0);
    const auto gifts = rankLevel > 0 ? GiftsDefinitionDB::instance() : nullptr;
    const auto* gift = gifts ? gifts->buildupBooster.GetBoosterGiftForLevel(rankLevel) : nullptr;
    if (!gift) return;
    for (int i = 0; i < int(boosters.size()); ++i) {
        // Levels count from 1 and the list from 0, so level 2 shows boosters[1] and hides the
        // others.
        boosters[size_t(i)].SetActive(rankLevel == i + 1);
        if (rankLevel == i + 1) boosters[size_t(i)].SetImages(*gift);
    }
}

void RankedBoostersStartAnimation::Show(int rankLevel) {
    boosters->Init(rankLevel);
    // Starting from zero gives a repeated Show its full timeToLive again.
    elapsed_ = 0;
    SetActive(true);
}

void RankedBoostersStartAnimation::Update() {
    if ((elapsed_ += engine::Time::Delta()) > timeToLive) SetActive(false);
}

}  // namespace QzMatch3
