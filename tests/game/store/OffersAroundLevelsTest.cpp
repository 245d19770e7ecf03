#include "engine/core/Layout.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Interface.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/store/shop/BehaviourManager.h"
#include "game/store/shop/BehaviourPackPanels.h"
#include "game/store/shop/ShopExposurePanel.h"
#include "tests/game/events/EventFixture.h"

using namespace engine;

namespace {

struct OffersAroundLevels : EventFixture {
    /// A finger goes over the middle of something, to the left for a positive way.
    void Swipe(const Object& over, float pixels) {
        const Vec2 middle = Interface::WindowPosition(over);
        Input::Drag(middle + Vec2(pixels / 2, 0), middle - Vec2(pixels / 2, 0));
        game->Run(1.5f);
    }
    void Buy(const std::string& button) {
        ASSERT_TRUE(Tap(button, 5));
        game->Run(3, 1 / 30.f);
        GameModule::UI->ClosePanel(UIType::RewardPopup);
        game->Run(2, 1 / 30.f);
    }
};

TEST_F(OffersAroundLevels, TheCarouselTurnsFollowsTheFingerAndGoesWithItsLastOffer) {
    BootAt(40);
    KnowsTheEvents();
    STEP(Lose());
    game->Run(2, 1 / 30.f);
    const auto carousel = FindFirst<ShopExposurePanel>();
    ASSERT_TRUE(carousel);
    ASSERT_EQ(carousel->needshowItemIds, std::vector({1, 99}));
    const auto page = [&] {
        EXPECT_TRUE(carousel->toggleTool->toggles[size_t(carousel->currentIndex)]->isOn);
        return -carousel->scrollRect->content->AnchoredPosition().x / carousel->width;
    };
    for (const float expected : {0, 1, 0}) {
        EXPECT_NEAR(page(), expected, 0.01);
        game->Run(5, 1 / 30.f);
    }
    for (const auto& [way, expected] : {std::pair(-200, 0), {-200, 0}, {200, 1}, {200, 1}}) {
        Swipe(carousel->scrollRect->GetObject(), float(way));
        EXPECT_NEAR(page(), expected, 0.01) << "also past the first and the last";
    }
    carousel->scrollRect->OnWheel({0, 1});
    game->Run(1.5f);
    EXPECT_NEAR(page(), 0, 0.01) << "a notch of the wheel turns a page";
    game->Run(2.5f, 1 / 30.f);
    EXPECT_NEAR(page(), 0, 0.01) << "it waits anew after the finger";

    const auto starter = carousel->scrollRect->content->GetInChildren<ShopExposureItemView>();
    for (const auto& [badges, moves, lives] : {std::tuple(2, true, true), {0, true, false}, {1, false, true}}) {
        if (badges != 2) carousel->SetBattlePassParam(badges);  // before a level it points out both
        EXPECT_EQ(starter->extraMovesBadge->IsActive(), moves) << badges;
        EXPECT_EQ(starter->extraLivesBadge->IsActive(), lives) << badges;
    }

    STEP(Buy("Content/Card/Face/Body/Buy"));
    EXPECT_EQ(Coins(), 2000);
    EXPECT_EQ(carousel->needshowItemIds, std::vector({99}));
    game->Run(6, 1 / 30.f);
    EXPECT_NEAR(page(), 0, 0.01) << "one page stands still";

    const float shownAt = carousel->Position().x;
    GameModule::UI->OpenPanel(UIType::BuyInGamePanel, BoosterType::BombBooster);
    game->Run(1);
    GameModule::UI->ClosePanel(UIType::BuyInGamePanel);
    const auto away = [&] { return carousel->GetObject().AnchoredPosition().x; };
    for (float frame = 0, last = away(); frame < 60; ++frame, last = away()) {
        game->Run(1 / 30.f, 1 / 30.f);
        EXPECT_LE(away(), last) << "once it is seen again it does not leap away";
    }
    EXPECT_NEAR(carousel->Position().x, shownAt, 0.01f);
    STEP(Buy("Content/Card/Face/Body/Buy"));
    EXPECT_EQ(GameModule::BattlePassManager->GetBattlePassState(), BattlePassState::Purchased);
    EXPECT_GT(carousel->Position().x, shownAt) << "it has slid away";
}

TEST_F(OffersAroundLevels, TipsBeginWithTheNewestWhileEveryLevelBringsOne) {
    BootAt(3);
    const auto layout = Layout::Parse("Dialog\n  .Canvas\n  Tips : ShopExposure active=false\n", "test");
    const auto carousel = game->world->BuildLayout(*layout, nullptr)->GetInChildren<ShopExposurePanel>(true);
    for (const auto& [tips, firstPage] : {std::pair(3, 2), {2, 0}}) {
        carousel->SetActive(false);
        carousel->SetNeedshowItemIdsAndItemsDic(std::vector<std::pair<int, Ref<Object>>>(size_t(tips)));
        carousel->SetActive(true);
        EXPECT_EQ(carousel->currentIndex, firstPage);
    }
}

TEST_F(OffersAroundLevels, LossesBringPacksOneAtEachReturnAndAllOnTheirPages) {
    BootAt(8);
    while (Lives() > 3) EnergyManager::instance()->SpendLifeIfNotFreeEnergy();
    for (int loss = 0; loss < 2; ++loss) STEP(Lose());
    STEP(StartLevel());
    Match3Core::LevelScreen::Instance()->LoseNow();
    for (int i = 0; i < 20 && !game->RunUntil(AtHome, 1); ++i)  // without a life there is no other try
        if (IsOpen(UIType::GameLosePanel)) Tap("GameLosePanel/Rect/CloseBtn", 2);
    ASSERT_EQ(BehaviourManager::instance()->GetActiveGifts(), std::vector<std::string>({"EnergyLack", "TripleFail"}));
    ASSERT_TRUE(Tap("BehaviourPackPanel/EnergyLackPanel/Window/Close"));
    game->Run(2, 1 / 30.f);
    EXPECT_FALSE(IsOpen(UIType::BehaviourPackPanel)) << "the other waits for the next return";

    ASSERT_TRUE(Tap("RightEntries/Packs"));
    game->Run(1);
    const auto pages = FindFirst<BehaviourPackRollShowPanel>();
    Swipe(pages->scrollRect->GetObject(), 600);
    EXPECT_EQ(pages->currentIndex, 1);
    Graphics::Current().Resize(2400, 1080);
    game->Run(1);
    EXPECT_NEAR(Interface::WindowPosition(*FindObject("TripleFailPanel/Window")).x, 1200, 1)
        << "a page is a window wide";
    STEP(Buy("TripleFailPanel/Window/Buy"));
    EXPECT_EQ(Coins(), 750);

    ASSERT_TRUE(Tap("RightEntries/Packs"));
    STEP(Buy("EnergyLackPanel/Window/Buy"));
    EXPECT_EQ(Coins(), 750 + 5000);
    EXPECT_FALSE(Sees("RightEntries/Packs"));
}

}  // namespace
