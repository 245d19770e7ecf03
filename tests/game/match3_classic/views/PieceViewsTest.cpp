#include "engine/render/ParticleSystem.h"
#include "engine/ui/Touches.h"
#include "game/match3_classic/game/PieceFactories.h"
#include "game/match3_classic/game/SlotPieces.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/views/BoardParts.h"
#include "game/match3_classic/views/ClassicBoardView.h"
#include "game/match3_classic/views/effects/MoneyPickupAnimation.h"
#include "game/match3_classic/views/pieces/ChipBehaviour.h"
#include "game/match3_classic/views/pieces/ElementViews.h"
#include "game/match3_classic/views/pieces/SignViews.h"
#include "tests/engine/EngineTest.h"
#include "tests/game/match3_classic/ClassicBoard.h"

using namespace engine;
using testing::ElementsAre;

namespace QzMatch3 {

struct PieceViewsTest : EngineTest {
    Ref<BoardParts> parts;

    void Show(const Ref<Match3Game>& game) {
        const auto view = NewObject("Board")->Add<ClassicBoardView>();
        view->Show(game);
        parts = view->Parts();
        app.Step();
    }
    /// The sprites that are to be seen below an object.
    static std::vector<std::string> Pictures(const Object& view) {
        std::vector<std::string> names;
        for (const auto& renderer : view.GetAllInChildren<SpriteRenderer>())
            if (renderer->sprite) names.push_back(renderer->sprite->assetName);
        return names;
    }
    static std::vector<std::string> Pictures(const SlotComponent& piece) {
        return Pictures(piece.GetComponentBehaviour<PieceView>()->GetObject());
    }
    void Hit(ClassicBoard& board, int x, float seconds) {
        board.At(x, 0).OnDestroySlot({.isHitByBomb = true});
        app.Run(seconds);
    }
};

TEST_F(PieceViewsTest, BlockersAndPickupsShowTheLayersThatAreLeftAndANetIsNoCrate) {
    ClassicBoard board("rx2 gn bi2 ut1 kt2", &ClassicBoard::WithoutGravity);
    Show(board.game);
    const Ref<SlotComponent> box = board.At(0, 0).components()[0], net = board.At(1, 0).components()[0],
                             ice = board.At(2, 0).components()[0];
    EXPECT_THAT(Pictures(*box), ElementsAre("match3/Box_1"));
    EXPECT_THAT(Pictures(*net), ElementsAre("classic/net_1"));
    EXPECT_THAT(Pictures(*ice), ElementsAre("match3/IceCube_1"));
    EXPECT_THAT(Pictures(*board.At(3, 0).chip()), ElementsAre("match3/Pinata_1"));
    EXPECT_THAT(Pictures(*board.At(4, 0).chip()), ElementsAre("classic/cookie_2"));
    for (const int x : {0, 2, 3, 4}) Hit(board, x, 0.1f);
    EXPECT_THAT(Pictures(*box), ElementsAre("match3/Box_0"));
    EXPECT_THAT(Pictures(*ice), ElementsAre("match3/IceCube_0"));
    EXPECT_THAT(Pictures(*board.At(3, 0).chip()), ElementsAre("match3/Pinata_0"));
    EXPECT_THAT(Pictures(*board.At(4, 0).chip()), ElementsAre("classic/cookie_1"));
    const Ref<PieceView> view = net->GetComponentBehaviour<PieceView>();
    net->RemoveFromGame();
    EXPECT_FALSE(view->IsActive());
}

/// To make one takes time, which a cascade does not have.
TEST_F(PieceViewsTest, ABoardInPlayTakesItsViewsFromThePools) {
    std::string rows;
    for (int row = 0; row < 9; ++row) rows += row ? "? ? ? ? ? ? ? ? ?\n" : "?* ?* ?* ?* ?* ?* ?* ?* ?*\n";
    const auto endless = [](LevelDefinition& level) { level.goals = {1000, {{.collectCount = 100'000}}}; };
    ClassicBoard board(rows, endless, {.isAIPlayer = true, .randomSeed = 1});
    Show(board.game);
    const engine::Object& views = parts->pieces->GetObject();
    const size_t atFirst = views.Children().size();
    board.game->StartGame();
    for (int frame = 0; frame < 60 * 120; ++frame) {
        board.Step();
        app.Step();
    }
    EXPECT_GT(board.board.userMovesCount, 30);
    EXPECT_EQ(views.Children().size(), atFirst);
}

TEST_F(PieceViewsTest, AChipSwaysAndCastsAShadowUnlessToldNotTo) {
    ClassicBoard board("r g b", &ClassicBoard::WithoutGravity);
    Show(board.game);
    Chip& chip = *board.At(0, 0).chip();
    const auto view = chip.GetComponentBehaviour<ChipBehaviour>();
    for (const bool isOn : {false, true}) {
        board.game->SetHasBounceOnAllChips(isOn);
        chip.transform.SetShadowActive(isOn);
        app.Step();
        EXPECT_EQ(view->hasBounce(), isOn);
        EXPECT_EQ(std::ranges::count(Pictures(chip), "classic/shadow"), isOn);
    }
}

TEST_F(PieceViewsTest, APotShowsEachStageAndBeginsAgain) {
    ClassicBoard board("G r g b", &ClassicBoard::WithoutGravity);
    Show(board.game);
    const Ref<SlotComponent> pot = board.At(0, 0).components()[0];
    for (const char* stage : {"match3/Flowerpot_1", "match3/Flowerpot_2", "match3/Flowerpot_0"}) {
        Hit(board, 0, 1);
        EXPECT_THAT(Pictures(*pot), ElementsAre(stage));
    }
}

TEST_F(PieceViewsTest, TheParticlesOfAChipOutliveItsLastAnimation) {
    ClassicBoard board("r g", &ClassicBoard::WithoutGravity);
    Show(board.game);
    const Ref<Chip> chip = board.At(0, 0).chip();
    const Ref<ChipBehaviour> view = chip->GetComponentBehaviour<ChipBehaviour>();
    const Ref<Object> particles = board.game->show.CreateParticles(PositionType::OnDestroyChip, *chip);
    view->StartChipDestroyAnimation(particles);
    app.Run(0.2f);
    EXPECT_LT(view->Get<PieceView>()->scalerTransform->LocalScale().x, 0.8f);
    EXPECT_TRUE(particles->IsWithin(&view->GetObject()));
    chip->RemoveFromGame();
    app.Step();
    EXPECT_FALSE(view->IsActive());
    EXPECT_TRUE(particles);
    app.Run(1.5f);
    EXPECT_FALSE(particles);
}

TEST_F(PieceViewsTest, TheNextPieceGetsTheViewOfOneThatIsGoneWithNothingLeftOnIt) {
    ClassicBoard board("r g", &ClassicBoard::WithoutGravity);
    Show(board.game);
    Slot& slot = board.At(0, 0);
    const auto replace = [&](ChipType kind, ItemColor color) {
        slot.chip()->RemoveFromGame();
        app.Step();
        const Ref<Chip> chip = SlotPieces::CreateChipInSlot(slot, kind, color);
        app.Run(0.3f);
        return chip->GetComponentBehaviour<PieceView>();
    };
    const Ref<PieceView> view = slot.chip()->GetComponentBehaviour<PieceView>();
    const auto plain = Pictures(*slot.chip());
    slot.chip()->AttachGrowingElement();
    slot.chip()->carriesCoins = 1;
    view->Get<ChipBehaviour>()->StartChipDestroyAnimation({});
    app.Run(0.2f);
    EXPECT_TRUE(replace(ChipType::Chip, ItemColor::Blue) == view);
    EXPECT_EQ(Pictures(*slot.chip()), plain);
    EXPECT_EQ(view->Get<ChipBehaviour>()->clothRenderer->sprite->assetName, "match3/Standard_3");
    EXPECT_EQ(view->scalerTransform->LocalScale(), Vec3(1));

    const Ref<FlyingPiece> carried = PieceFactories::CreatePieceTypeBehaviour(*board.game, ChipType::Bomb, Vec2(0));
    carried->direction = {1, 0};
    carried->hasBody = false;
    app.Step();
    carried->RemoveFromGame();
    const size_t made = parts->pieces->GetObject().Children().size();
    replace(ChipType::Bomb, ItemColor::Unknown);
    EXPECT_EQ(parts->pieces->GetObject().Children().size(), made);
    EXPECT_THAT(Pictures(*slot.chip()), ElementsAre("match3/AreaBomb")) << "with its body, and without a trail";
}

TEST_F(PieceViewsTest, EveryKindOfPieceAndOfFlightHasAView) {
    const auto game = Make<Match3Game>(Match3GameParams{});
    game->CreateBoard(*LevelDB::instance()->Get("Everything"));
    Show(game);
    for (const Slot* slot : game->GetAllPlayingSlots()) {
        for (const auto& piece : slot->components())
            if (const ChipType kind = piece->look().kind; kind != ChipType::Unknown && kind != ChipType::PickupGrass)
                EXPECT_TRUE(piece->GetComponentBehaviour<PieceView>()) << NameOf(kind);
        if (const Chip* chip = slot->chip())
            EXPECT_TRUE(game->show.CreateParticles(PositionType::OnDestroyChip, *chip)) << NameOf(chip->chipType);
    }

    const auto views = [&] { return parts->pieces->GetObject().GetAllInChildren<PieceView>().size(); };
    const size_t before = views();
    const Vec2 middle(0);
    std::vector<Ref<FlyingPiece>> flying{
        PieceFactories::CreateFlyingSaucer(*game, middle, ChipType::Chip, ItemColor::Blue),
        PieceFactories::CreateChipFeather(*game, *game->GetAllPlayingSlots()[0], ItemColor::Blue),
        PieceFactories::CreatePointsDisplay(*game, middle),
        PieceFactories::CreateCoin(*game, middle),
        PieceFactories::CreatePieceTypeBehaviour(*game, ChipType::Bomb, middle),
        PieceFactories::CreateGrowingElementPieceBehaviour(*game, middle),
        PieceFactories::CreateMonsterElementBehaviour(*game, middle, ItemColor::Red),
        PieceFactories::CreateCarpetSpread(*game, middle),
        PieceFactories::CreateBurriedElement(*game, middle)};
    app.Step();
    EXPECT_EQ(views(), before + flying.size());
    flying.clear();
    app.Step();
    EXPECT_EQ(views(), before) << "what nobody holds is gone";
    EXPECT_THAT(problems, testing::IsEmpty());
}

TEST_F(PieceViewsTest, APoolForOneColourComesBeforeThatOfItsKind) {
    const Ref<Object> board = app.world->BuildLayout(*Layout::Parse(R"(Board
  Pools
    .PieceCreatorPools
    Any : ClassicPool type=ChipDestroyParticles from=Dust kinds=["Chip"]
    Red : ClassicPool type=ChipDestroyParticles from=Flames kinds=["Chip"] colors=["Red"]
  Dust active=false
  Flames active=false)",
                                                                    "test"),
                                                     nullptr);
    const auto pools = board->GetInChildren<PieceCreatorPools>();
    constexpr PieceType type = PieceType::ChipDestroyParticles;
    EXPECT_TRUE(pools->BestPool(type, ChipType::Chip, ItemColor::Red)->prefab == board->Find("Flames"));
    EXPECT_TRUE(pools->BestPool(type, ChipType::Chip, ItemColor::Blue)->prefab == board->Find("Dust"));
    EXPECT_FALSE(pools->BestPool(type, ChipType::Bomb, ItemColor::Red));

    const auto chip = Make<Chip>(ChipType::Chip, ItemColor::Red);
    chip->transform.localPosition = {2, 3};
    EXPECT_FALSE(pools->CreateParticles(*chip, type, ChipType::Chip, ItemColor::Blue));
    EXPECT_EQ(pools->CreateParticles(*chip, type, ChipType::Chip, ItemColor::Red)->LocalPosition(), Vec3(2, 3, 0));
}

TEST_F(PieceViewsTest, LightsAddUpFadeAndStayUntilTheyAreTaken) {
    ClassicBoard board("r g", &ClassicBoard::WithoutGravity);
    LightSlotComponent& light = board.At(0, 0).light;
    const auto lamp = Make<LightSlotComponent::PermanentLight>();
    lamp->currentIntensity = 0.5f;
    light.AddLight(lamp);
    light.AddLight(lamp);
    light.AddIntensityChange(IntensityChange().IntensityRange(1, 1).Delay(1).Duration(1));
    EXPECT_FLOAT_EQ(light.intensity(), 0.25f);
    light.OnUpdate(1.5f);
    EXPECT_FLOAT_EQ(light.intensity(), 0.75f);
    light.AddLight(5.f);
    EXPECT_FLOAT_EQ(light.intensity(), 1);
    light.OnUpdate(0.6f);
    EXPECT_FLOAT_EQ(light.intensity(), 0.25f);
    light.RemoveLight(lamp);
    EXPECT_EQ(light.intensity(), 0);
}

TEST_F(PieceViewsTest, AnEffectIsChosenByVariantKindAndLevelAndTakesItsPiecesColour) {
    const auto factory = NewObject("Effects")->Add<Match3Particles>();
    factory->effects = Make<Match3Particles::Effects>();
    ReadRecord(factory->effects->pieceCreatorPools, Data::Parse(R"([
        {"type": "ChipTap", "abTestVariant": "CandyType", "effect": "Tap"},
        {"type": "BoxDestroy", "chipTypeList": ["Box"], "levelList": [2], "effect": "Tap", "size": 1},
        {"type": "BoxDestroy", "chipTypeList": ["Box"], "effect": "Tap", "size": 2},
        {"type": "BoxDestroy", "chipTypeList": ["Box"], "effect": "Tap", "size": 3},
        {"type": "OnDestroyChip", "chipTypeList": ["Chip"], "effect": "classic/pop",
         "itemColorModifiers": [{"itemColor": "Red", "modifyColor": true, "colorMin": "#ff0000", "colorMax": "#ff0000"}]}])"));
    const auto sizeOf = [&](PositionType type, ChipType kind, int level) {
        const Ref<Object> effect = factory->CreateParticles({type, {0, 0}, kind, ItemColor::Unknown, level});
        return effect ? effect->LocalScale().x : 0;
    };
    EXPECT_EQ(sizeOf(PositionType::ChipTap, ChipType::Unknown, 0), 0) << "of another variant";
    EXPECT_EQ(sizeOf(PositionType::BoxDestroy, ChipType::Box, 2), 1);
    EXPECT_EQ(sizeOf(PositionType::BoxDestroy, ChipType::Box, 5), 3) << "the last one declared";
    EXPECT_EQ(sizeOf(PositionType::BoxDestroy, ChipType::Chain, 2), 0);

    factory->GetObject().SetLocalPosition({1, 0, 0});
    const Ref<Object> pop =
        factory->CreateParticlesWorld({3, 1, 7}, PositionType::OnDestroyChip, ChipType::Chip, ItemColor::Red);
    EXPECT_EQ(pop->LocalPosition(), Vec3(2, 1, 0));
    EXPECT_EQ(pop->Find("Shards")->Get<ParticleSystem>()->colors.size(), 2u);
    EXPECT_TRUE(pop->Find("Sparks_ignore")->Get<ParticleSystem>()->colors.empty());
    factory->disableParticles = true;
    EXPECT_EQ(sizeOf(PositionType::BoxDestroy, ChipType::Box, 2), 0);
}

TEST_F(PieceViewsTest, MoneyWaitsUntilItHasPoppedInAndThenFliesToItsCounters) {
    app.world->LoadScene("ClassicSamples");
    ASSERT_TRUE(app.RunUntil([] { return bool(FindFirst<MoneyPickupAnimation>()); }, 2));
    const auto money = FindFirst<MoneyPickupAnimation>();
    const Ref<Object> counter = FindObject("Screen/Coins");
    app.Run(1.6f);
    EXPECT_EQ(Touches::Tap(FindObject("Money/Anywhere")), "");
    EXPECT_TRUE(app.RunUntil([&] { return !money->IsActive(); }, 3));
    EXPECT_TRUE(app.RunUntil([&] { return money->IsActive(); }, 2)) << "a sample begins again";

    int completed = 0;
    money->Show({5, 3, FindObject("Screen/Stars"), counter, [&] { ++completed; }});
    const auto coins = money->moneyElements.at(1);
    EXPECT_EQ(coins->startLocalPosition.x, money->elementWith / 2);
    EXPECT_EQ(coins->bottomLabel->text, "5");
    EXPECT_EQ(coins->GetStylePool(MoneyStyle::Coin)->pool.usedObjects.size(), 5u);
    money->Callback_OnClick();
    app.Run(2);
    EXPECT_EQ(completed, 0) << "that was too early";
    EXPECT_EQ(Touches::Tap(FindObject("Money/Anywhere"), 0.05f), "");
    app.Run(0.3f);
    money->Callback_OnClick();
    app.Run(0.7f);
    EXPECT_EQ(completed, 1);
    EXPECT_LT(glm::distance(coins->Position(), counter->Position()), 1);
    EXPECT_THAT(problems, testing::IsEmpty());
}

TEST_F(PieceViewsTest, AGeneratorShowsWhatComesAMonsterGulpsAndAChipCarriesItsFlower) {
    ClassicBoard board("r* g b", [](LevelDefinition& level) {
        ClassicBoard::WithoutGravity(level);
        level.generatorSlotSettings.emplace_back().chipSettings = {{.chipType = ChipType::Bomb},
                                                                   {.chipType = ChipType::DiscoBall}};
        level.GetSlot({0, 0})->generatorSettings.slotGeneratorSetupIndex = 0;
        level.monsterElements.elements.push_back({.position = {2, 0}, .numberToCollect = 5});
    });
    Show(board.game);
    EXPECT_THAT(Pictures(parts->GetInChildren<SpecialGeneratorBehaviour>()->GetObject()),
                ElementsAre("match3/AreaBomb", "match3/ColorBomb"));

    const auto monster = parts->GetInChildren<MonsterElementBehaviour>();
    const std::string resting = monster->monsterAnimator->CurrentState();
    ++board.board.monsterElements.pieces.front().collectedCount;
    app.Run(0.05f);
    EXPECT_EQ(monster->label->text, "4");
    EXPECT_NE(monster->monsterAnimator->CurrentState(), resting);

    Chip& chip = *board.At(1, 0).chip();
    chip.AttachGrowingElement();
    app.Step();
    EXPECT_THAT(Pictures(chip), testing::Contains("match3/Butterfly"));
    chip.DestroyGrowingElement();
    app.Run(0.05f);
    EXPECT_THAT(Pictures(chip), testing::Not(testing::Contains("match3/Butterfly")));
}

}  // namespace QzMatch3
