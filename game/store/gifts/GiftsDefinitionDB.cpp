/*
 * Works out which gifts are due from the player's saved progress: boxes for passed stages, a gift
 * a day, and boosters for wins in a row. `UpdateData` has to run first, as it derives the running
 * totals, indices and levels that the lookups read. The lookups return pointers into the lists of
 * this table, or null when nothing is due, and the setters write to the profile and save it at
 * once.
 */
#include "game/store/gifts/GiftsDefinitionDB.h"

#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/timing/TimeSpan.h"

using namespace engine;

using DB = GiftsDefinitionDB;

namespace {
int PassedStages() { return Match3StagesDB::instance()->passedStages(); }
QzPlayerSettings& Profile() { return *QzPlayerSettings::instance(); }
}  // namespace

void DB::UpdateData() {
    // Runs front to back, because each box builds on the total of the one before: boxes that take
    // 5 and 10 stages get the totals 5 and 15.
    for (size_t i = 0; i < gifts.size(); ++i) gifts[i].Init(this, i ? &gifts[i - 1] : nullptr);
    dailyGifts.Init();
    int level = 0;
    // Levels count from 1, which leaves 0 to mean no rung in `GetBoosterGiftForLevel`.
    for (BuildupBooster::BoosterGift& rung : buildupBooster.boosters) rung.level = ++level;
}

// --- boxes ---

void DB::GiftDefinition::Init(DB* table, const GiftDefinition* previous) {
    db = table;
    previousStagePassedToGive = previous ? previous->totalStagesPassedToGive : 0;
    totalStagesPassedToGive = previousStagePassedToGive + stagesPassedToGive;
}

DB::GiftDefinition::StagesPassedDescriptor DB::GiftDefinition::stagesPassedDescriptor() const {
    // Counts from the end of the previous box: with 8 stages passed, the box from 5 to 15 reads 3
    // of 10. There is no upper limit here, so a box left unopened can read 12 of 10; `progress`
    // clamps its own value.
    return {std::max(0, PassedStages() - previousStagePassedToGive), stagesPassedToGive};
}

float DB::GiftDefinition::progress() const {
    const auto [passed, needed] = stagesPassedDescriptor();
    // A box that takes no stages would divide by zero, so it reports 0.
    return needed ? std::clamp(float(passed) / float(needed), 0.f, 1.f) : 0;
}

int DB::lastStageWhenGivenGift() const { return Profile().givenGifts().lastStageWhenGivenGift; }

void DB::SetLastStageWhenGivenGift(int stages) {
    Profile().givenGifts().lastStageWhenGivenGift = stages;
    Profile().Save();
}

const DB::GiftDefinition* DB::currentGift() const {
    // The stored number is compared with the running totals: after a box at 5 was given, the one
    // at 15 is next. The first match is the nearest because totals grow along the list.
    for (const GiftDefinition& box : gifts)
        if (box.totalStagesPassedToGive > lastStageWhenGivenGift()) return &box;
    return nullptr;
}

DB::Boxes DB::GiftsTillStage(int stageIndex) const {
    Boxes boxes;
    // Includes the box that ends exactly at `stageIndex`, and those already given.
    for (const GiftDefinition& box : gifts)
        if (box.totalStagesPassedToGive <= stageIndex) boxes.push_back(&box);
    return boxes;
}

DB::CombinedGifts DB::GetCombinedGifts(const Boxes& boxes) {
    CombinedGifts sum;
    for (const GiftDefinition* box : boxes) {
        // Sums just the kinds that have a counter; stars and energy, for example, are passed over.
        for (const Gift& gift : box->gifts.gifts) {
            if (gift.giftType == GiftType::Coins) {
                sum.coinsCount += gift.amount;
            } else if (gift.giftType == GiftType::Powerup) {
                if (gift.powerupType == PowerupType::Hammer) sum.hammerCount += gift.amount;
                if (gift.powerupType == PowerupType::Serrated) sum.powerHammerCount += gift.amount;
            } else if (gift.giftType == GiftType::Booster) {
                if (gift.boosterType == BoosterType::BombBooster) sum.bombCount += gift.amount;
                if (gift.boosterType == BoosterType::DiscoBooster) sum.discoCount += gift.amount;
                if (gift.boosterType == BoosterType::VerticalRocketBooster) sum.rocketCount += gift.amount;
            }
        }
    }
    return sum;
}

// --- days ---

void DB::DailyGifts::Init() {
    // Zero means that no time was ever stored. The first start fills it in, and `IsTakenToday`
    // ignores it until a gift has been claimed.
    if (Profile().model.timeWhenLastCollectedDailyCoins == 0) {
        Profile().model.timeWhenLastCollectedDailyCoins = Clock::Now();
        Profile().Save();
    }
    for (size_t i = 0; i < gifts.size(); ++i) gifts[i].index = int(i);
}

int DB::DailyGifts::currentGiftIndex() const { return Profile().model.timesCollectedFreeCoins; }

void DB::DailyGifts::SetCurrentGiftIndex(int index) {
    Profile().model.timesCollectedFreeCoins = index;
    Profile().Save();
}

const DB::DailyGifts::DailyGift* DB::DailyGifts::currentDailyGift() const {
    // The number of claims is the index, held within the list, so the last gift repeats: with 7
    // gifts and 9 claims it is index 6.
    return gifts.empty() ? nullptr : &gifts[std::clamp(currentGiftIndex(), 0, int(gifts.size()) - 1)];
}

/// Before the first gift the stored time is only that of the first start.
bool DB::DailyGifts::IsTakenToday() const {
    return currentGiftIndex() > 0 && !TimeSpan::IsNewDay(Profile().model.timeWhenLastCollectedDailyCoins);
}

void DB::DailyGifts::OnClaimedDailyCoins() {
    // Set before the counter, whose setter saves the profile, so one save stores both.
    Profile().model.timeWhenLastCollectedDailyCoins = Clock::Now();
    SetCurrentGiftIndex(currentGiftIndex() + 1);
}

// --- the ladder ---

const DB::BuildupBooster::BoosterGift* DB::BuildupBooster::GetBoosterGift() const {
    if (!isEnabled || PassedStages() < minStageBeforeEnabled) return nullptr;
    const int won = Match3StagesDB::instance()->PassedStagesInRow(minStageBeforeEnabled + 1);
    // Searched from the top, so the highest rung reached wins: with rungs at 1, 2 and 3 wins, five
    // in a row give the third. The rungs have to be listed in rising order, and too few wins for
    // the first give null.
    for (auto rung = boosters.rbegin(); rung != boosters.rend(); ++rung)
        if (rung->totalGamesWonInARow <= won) return &*rung;
    return nullptr;
}

const DB::BuildupBooster::BoosterGift* DB::BuildupBooster::GetBoosterGiftForLevel(int level) const {
    if (level == 0 || boosters.empty()) return nullptr;
    // Levels beyond the ladder stay on its last rung: level 5 of 3 gives the third.
    return &boosters[std::clamp(level - 1, 0, int(boosters.size()) - 1)];
}
