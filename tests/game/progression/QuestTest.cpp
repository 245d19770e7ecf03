#include <gmock/gmock.h>

#include "game/framework/procedure/ProcedureData.h"
#include "game/Match3Core/runtime/ElementType.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "tests/game/progression/ProgressionFixture.h"

using namespace engine;
using QzMatch3::ChipType;
using QzMatch3::ItemColor;
using testing::ElementsAre;

namespace {

struct Quests : ProgressionFixture {
    static QuestManager& Manager() { return *GameModule::QuestManager.Get(); }
    static void Win(std::vector<QuestCollectData::ChipItem> pieces) {
        GameModule::Event->FireNow(
            QuestEventArgs::Create(std::make_shared<QuestCollectData>(QuestCollectData{std::move(pieces)})));
        GameModule::Event->FireNow(Match3GameSuccessEvent::Create());
    }
    static std::vector<UIType> Popups() {
        std::vector<UIType> types;
        for (const PopupData& popup : std::exchange(PopupQueueData::AfterLevel(), {}).list)
            types.push_back(popup.UIType);
        return types;
    }
};

TEST_F(Quests, OneLevelMayFinishSeveralAndPaysEachOnce) {
    Win({{500, ItemColor::Red, ChipType::Chip}});
    EXPECT_EQ(Manager().GetCurrentProgress(), 0) << "the player does not know of them yet";
    EXPECT_THAT(Popups(), ElementsAre(UIType::QuestTipsPanel));
    Manager().SetIsStart(true);
    Win({{85, ItemColor::Red, ChipType::Chip},
         {40, ItemColor::Blue, ChipType::Chip},
         {9, ItemColor::Unknown, ChipType::Bomb}});
    EXPECT_THAT(Manager().GetCompleteQuestIds(), ElementsAre(1001, 1002));  // 30 and 50 pieces
    EXPECT_EQ(Manager().GetCurrentProgress(), 5);
    EXPECT_THAT(Popups(), ElementsAre(UIType::GameEndQuestProgressPanel));
    ComeBack(0);  // killed before the panel came so far
    EXPECT_EQ(Coins(), 0);
    Manager().SettleReward();
    Manager().SettleReward();
    EXPECT_EQ(Coins(), 50);
    EXPECT_EQ(PlayerInventory::instance()->OwnedCount(BoosterType::BombBooster), 1);
    EXPECT_THAT(Popups(), ElementsAre(UIType::RewardPopup));
    ComeBack(0);
    EXPECT_EQ(Coins(), 50);
    Win({{10000, ItemColor::Red, ChipType::Chip}});
    EXPECT_TRUE(Manager().IsComplete());
    EXPECT_EQ(Manager().GetCompleteQuestIds().back(), 1008);
}

TEST_F(Quests, CountALevelThatWasWonWhenTheGameWasClosed) {
    Manager().SetIsStart(true);
    Match3Core::PendingWin{.pieces = {{Match3Core::ElementType::Standard_4, 12}}}.Store();
    ComeBack(0);
    Match3Core::PendingWin::Pay();
    Match3Core::PendingWin::Pay();
    EXPECT_EQ(Manager().GetCurrentProgress(), 12);
    EXPECT_EQ(GameModule::StreakManager->Count(), 1);
}

TEST_F(Quests, BeginAnewWhereASaveNamesNone) {
    for (const int quest : {0, -1000}) {
        GameModelManager::GetGameModel().questModel->curQuestId = quest;
        GameModelManager::Save();
        ComeBack(1);
        EXPECT_EQ(Manager().GetCurQuestId(), 1001);
        EXPECT_GT(Manager().GetQuestCount(), 0);
    }
}

TEST_F(Quests, ProgressThatIsGivenCountsWithTheNextLevelUnlessItIsCleared) {
    Manager().SetIsStart(true);
    Manager().AddProgress(7);
    Win({{2, ItemColor::Red, ChipType::Chip}});
    EXPECT_EQ(Manager().GetCurrentProgress(), 9);
    Manager().AddProgress(7);
    Manager().ClearProgress();
    Win({{2, ItemColor::Red, ChipType::Chip}});
    EXPECT_EQ(Manager().GetCurrentProgress(), 11);
}

TEST_F(Quests, CountRocketsOfBothDirections) {
    ComeBack(3);
    ComeBack(3);  // the third group wants rockets
    Manager().SetIsStart(true);
    EXPECT_EQ(Manager().GetMatchQuestCount({{2, ItemColor::Unknown, ChipType::HorizontalRocket},
                                            {3, ItemColor::Unknown, ChipType::VerticalRocket},
                                            {4, ItemColor::Red, ChipType::Chip}}),
              5);
}

TEST_F(Quests, GroupsFollowEachOtherOnTheirGridOfThreeDays) {
    constexpr struct {
        int away, quest, daysLeft;
    } cases[] = {{2, 1001, 1}, {1, 2001, 3}, {7, 3001, 2}, {-30, 3001, 3}, {32, 4001, 3}, {300, 5001, 3}};
    for (const auto& [away, quest, daysLeft] : cases) {
        ComeBack(away);
        EXPECT_EQ(Manager().GetCurQuestId(), quest) << "after " << away << " days";
        EXPECT_EQ((Manager().GetLeftTicks() + Clock::day / 2 + Clock::minute) / Clock::day, daysLeft)
            << "after " << away << " days";
    }
}

}  // namespace
