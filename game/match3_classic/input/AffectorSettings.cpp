#include "game/match3_classic/input/AffectorSettings.h"

#include "game/match3_classic/model/Match3Settings.h"

namespace QzMatch3 {

namespace {
SettingsPart<SwipeAffector::Settings> swipe{&Match3Settings::swipeAffectorSettings};
SettingsPart<AreaAffectorSettings> missile{&Match3Settings::seekingMissleAffectorSettings},
    line{&Match3Settings::powerLineAffectorSettings}, cross{&Match3Settings::powerCrossAffectorSettings};
SettingsPart<DiscoBallAffector::Settings> disco{&Match3Settings::discoBallAffectorSettings};
}  // namespace

SwipeAffector::Settings& SwipeAffector::settings() { return *swipe; }
AreaAffectorSettings& SeekingMissleAffector::settings() { return *missile; }
AreaAffectorSettings& PowerLineAffector::settings() { return *line; }
AreaAffectorSettings& PowerCrossAffector::settings() { return *cross; }
DiscoBallAffector::Settings& DiscoBallAffector::settings() { return *disco; }

void DiscoBallAffector::RemoveFromGame(const Bolts& bolts) {
    for (const auto& bolt : bolts)
        if (bolt) bolt->RemoveFromGame();
}

}  // namespace QzMatch3
