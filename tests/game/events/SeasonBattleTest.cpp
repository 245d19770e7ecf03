#include <gmock/gmock.h>

#include "game/events/season_battle/SeasonCars.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;
using QzMatch3::ItemColor;
using testing::ElementsAre;

struct SeasonBattle : FrameworkTest {
    Ref<SkillManager> skills = NewObject("Skills")->Add<SkillManager>();
    std::vector<int> damage;
    int healed = 0;

    void Begin(int passedLevel, bool isWatchedAd = false) {
        skills->Init(passedLevel, isWatchedAd);
        skills->triggered.Add(&*skills, [this](BulletType bullet) { damage.push_back(bullet.damage); });
        skills->heals.Add(&*skills, [this](int by) { healed += by; });
    }
    /// What one move destroys.
    void Destroy(ItemColor color, int count) {
        for (int i = 0; i < count; ++i) skills->OnPiece({1, color});
        app.Run(1);
    }
};

TEST_F(SeasonBattle, ThreePiecesOfAMoveAreAShotAndTheRestIsLost) {
    Begin(0);
    Destroy(ItemColor::Red, 4);
    EXPECT_THAT(damage, ElementsAre(2));
    Destroy(ItemColor::Red, 2);  // with the one from before they would be three
    EXPECT_THAT(damage, ElementsAre(2));
    Destroy(ItemColor::Red, 9);  // the third shot of a move is the strong one
    EXPECT_THAT(damage, ElementsAre(2, 2, 2, 4));
}

TEST_F(SeasonBattle, EachColourHasItsSkill) {
    Begin(3, true);                 // yellow is enhanced, and more so after the video
    Destroy(ItemColor::Purple, 6);  // counts as yellow
    EXPECT_THAT(damage, ElementsAre(6, 7));
    Destroy(ItemColor::Green, 3);
    EXPECT_EQ(healed, 6);
    Destroy(ItemColor::Orange, 9);
    EXPECT_EQ(damage.size(), 3u);
}

TEST_F(SeasonBattle, ADestroyedCarStaysDestroyed) {
    const Ref<Object> object = NewObject("Car");
    object->SetActive(false);
    const Ref<SeasonCarCtrl> car = object->Add<SeasonCarCtrl>();
    car->carParts = NewObject("Parts", &*object);
    int destroyed = 0;
    car->destroyed.Add(&*car, [&] { ++destroyed; });
    car->BeHit(30);
    car->Heal(50);
    EXPECT_EQ(car->CurrentHealth(), 100);
    car->BeHit(99);
    EXPECT_EQ(destroyed, 0);
    car->BeHit(1);
    car->BeHit(20);
    car->Heal(50);
    EXPECT_EQ(destroyed, 1);
    EXPECT_LT(car->CurrentHealth(), 1);
}
