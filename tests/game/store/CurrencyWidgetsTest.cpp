#include "engine/core/Layout.h"
#include "engine/render/ParticleSystem.h"
#include "game/framework/event/GameEvents.h"
#include "game/shared/currency/CurrencyPanel.h"
#include "game/shared/currency/CurrencyPrefabAnimation.h"
#include "tests/game/store/StoreFixture.h"

using namespace engine;

namespace {

struct CurrencyWidgets : StoreFixture {
    Ref<Object> Build(std::string_view text) { return game->world->BuildLayout(*Layout::Parse(text, "test"), nullptr); }
    static void Add(CurrencyType type, int count) {
        QzPlayerSettings::instance()->walletManager.AddCurrency(type, count);
    }
};

TEST_F(CurrencyWidgets, ReadTheWalletWhenShownAndAfterARewardPopup) {
    Add(CurrencyType::coins, 1500);
    const Ref<Object> bar = Build(R"(
Bar
  .Canvas
  .CurrencyPanel currencyDisplays=["Stars","Coins"]
  .CurrencyCountLabel coinsLabel=Grouped
  Stars : ShiningCounter currency=diamonds
  Coins : ShiningCounter
  Grouped : Count
)");
    const auto panel = bar->Get<CurrencyPanel>();
    const auto coins = panel->DisplayForCurrency(CurrencyType::coins);
    EXPECT_FALSE(panel->DisplayForCurrency(CurrencyType::qzdollars));
    EXPECT_EQ(coins->countLabel->text, "1500");
    EXPECT_EQ(bar->Get<CurrencyCountLabel>()->coinsLabel->text, "1 500");

    coins->ShowShineParticle();
    Add(CurrencyType::coins, 5);
    Wait(0.1f);
    EXPECT_TRUE(coins->GetInChildren<ParticleSystem>());
    EXPECT_EQ(coins->countLabel->text, "1500") << "the coins may still be flying";

    GameModule::Event->FireNow(GetRewardEventArgs::Create());
    EXPECT_EQ(coins->countLabel->text, "1505");
    EXPECT_FALSE(coins->GetInChildren<ParticleSystem>());
}

TEST_F(CurrencyWidgets, PopInAfterTheirDelayUnlessStopped) {
    const auto pop = Build(R"(
Card size=10x10
  .CanvasGroup
  .CurrencyPrefabAnimation targetTransform=. canvasGroup=. duration=1 scaleCurve=[[0,0.5],[1,2]] alphaCurve=[[0,0],[1,1]] scaler={"scaleY":false}
)")
                         ->Get<CurrencyPrefabAnimation>();
    int ends = 0;
    pop->Play(0.5f, [&] { ++ends; });
    Wait(0.4f);
    EXPECT_EQ(pop->canvasGroup->Alpha(), 0);
    Wait(1);
    EXPECT_EQ(ends, 0);
    Wait(1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(pop->canvasGroup->Alpha(), 1);
    EXPECT_EQ(pop->GetObject().LocalScale(), Vec3(2, 1, 2));

    pop->Play(0.5f, [&] { ++ends; });
    Wait(0.2f);
    pop->Stop();
    Wait(2);
    EXPECT_EQ(ends, 1);
}

}  // namespace
