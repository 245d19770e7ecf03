#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/runtime/AreaMoveTool.h"
#include "game/Match3Core/runtime/ExtendMethod.h"
#include "game/Match3Core/runtime/LogicMessageHandle.h"
#include "game/Match3Core/runtime/RenderManager.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Timer.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

using engine::Vec3;

struct UpdateManagerTest : testing::Test {
    engine::Application app;
    BoardUnderTest board{"g b F \n b g r"};
    UpdateManager& clock = board.logic->updates;
    std::string order;

    static engine::Routine Note(std::string& order, float after) {
        co_await Wait(after);
        order += 'n';
    }
};

TEST_F(UpdateManagerTest, AScheduledTaskOutlastsAPauseButNotItsHostsHiding) {
    const auto shown = engine::NewObject("shown")->Add<engine::SpriteRenderer>();
    const auto hidden = engine::NewObject("hidden")->Add<engine::SpriteRenderer>();
    Timer::Schedule(*shown, 0.1f, [&] { order += 's'; });
    Timer::Schedule(*hidden, 0.1f, [&] { order += 'h'; });
    clock.PauseGame();
    hidden->SetActive(false);
    app.Step(0.05f);
    EXPECT_EQ(order, "");
    hidden->SetActive(true);
    for (int i = 0; i < 5; ++i) app.Step(0.05f);
    EXPECT_EQ(order, "s");
}

TEST_F(UpdateManagerTest, OnlyNormalUpdatesGoOnInAPause) {
    clock.AddTimer(0.2f, [&] { order += '2'; });
    clock.AddTimer(0.1f, [&] { order += '1'; });
    clock.GetSequence().Interval(0.3f).Call([&] { order += 's'; });
    clock.AddNormalUpdateToManager(Note(order, 0.5f));
    clock.PressPauseKey();
    EXPECT_FALSE(clock.isPause());
    clock.PressPauseKey();
    board.Run(1);
    EXPECT_EQ(order, "n");
    clock.PlayGame();
    clock.LogicSequencePause();
    board.Run(1);
    EXPECT_EQ(order, "n12");
    clock.LogicSequencePlay();
    clock.LogicUpdatePause();
    clock.AddTimer(0, [&] { order += 't'; });
    clock.AddNormalUpdateToManager(Note(order, 0.5f));
    clock.ClearNormalUpdate();
    board.Run(1);
    EXPECT_EQ(order, "n12s");
}

TEST_F(UpdateManagerTest, EachPartPausesByItself) {
    RenderManager::Instance().shown = true;
    RenderManager::AddMessageToRenderList(RenderMessageType::ProcessPowerUp, [&] { order += 'r'; });
    clock.AddTweenToList(engine::Tween::Value(0, 1, [](float) {}).Over(0.1f)).OnComplete([&] { order += 't'; });
    clock.AddUpdateToManager([left = 0.1f](float step) mutable { return (left -= step) < 0; }, [&] { order += 'u'; });
    clock.RenderUpdatePause();
    clock.LogicTweenPause();
    clock.LogicUpdatePause();
    for (const auto play :
         {&UpdateManager::LogicTweenPlay, &UpdateManager::LogicUpdatePlay, &UpdateManager::RenderUpdatePlay}) {
        board.Run(0.2f);
        order += ' ';
        (clock.*play)();
    }
    clock.Step();
    EXPECT_EQ(order, " t u r");
}

TEST_F(UpdateManagerTest, LogicMessagesWaitInAPauseAndKeepTheirOrder) {
    board.Settle();
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::DoubleClickSuccess, [&](Board&) { order += 'd'; });
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::SwitchElement, [&](Board&) { order += 's'; });
    clock.PauseGame();
    clock.AddMessageToLogicUpdate(
        {LogicMessageType::ProcessDoubleClick, Payload::ProcessDoubleClick{&board.board(), board.At(2, 1).element}});
    board.Swap(0, 0, Direction::Up);
    board.Run(1);
    EXPECT_EQ(order, "");
    clock.PlayGame();
    clock.Step();
    EXPECT_EQ(order, "ds");
}

TEST(LogicMessageHandle, AClearedAreaOrBoardLeadsOn) {
    engine::Application app;
    BoardUnderTest board("g b \n 51 g", [](LevelData& level) {
        level.targetList[12] = 5;
        level.boardData[0].areaList = {{0, {0, 1}, {1, 1}}, {1, {0, 0}, {1, 0}}};
        level.boardData.push_back(level.boardData[0]);
    });
    LogicMessageHandle::DoAreaChangeHandle(board.board());
    EXPECT_EQ(board.board().currArea, 1);
    board.Settle();
    LogicMessageHandle::DoMapChangeHandle();
    EXPECT_EQ(board.logic->currMap, 0) << "a chest is left here";
    AreaMoveTool::SetAnchorPointByInit(board.board(), 0, true);
    board.Run(1.5f);
    EXPECT_LT(std::abs(board.board().place.y), 0.2f) << "about half way";
    board.Run(1);
    AreaMoveTool::SetAnchorPoint(board.board(), 0, false);
    EXPECT_EQ(board.board().place, board.board().AreaPosDic[0]);
    LogicMessageHandle::DoMapChangeHandle();
    EXPECT_EQ(board.logic->currMap, 1);
}

TEST(LogicMessageHandle, OnlyAPieceInAMatchIsRemoved) {
    engine::Application app;
    BoardUnderTest board("g g b r F");
    board.At(2, 0).InsertStandardElement(ElementType::Standard_0);
    LogicMessageHandle::MatchHandle(board.At(3, 0));
    EXPECT_EQ(board.logic->matchNum, 0);
    LogicMessageHandle::MatchHandle(board.At(2, 0));
    EXPECT_EQ(board.logic->matchNum, 1);
}

TEST_F(UpdateManagerTest, TweensOfTheBoardGoByItsClockToTheirEnds) {
    using namespace ExtendMethod;
    const auto parent = engine::NewObject("Board");
    parent->SetLocalPosition({1, 0, 0});
    const auto child = [&] { return engine::NewObject("Thing", parent); };
    const auto moved = child(), led = child(), thrown = child(), punched = child();
    const auto picture = punched->Add<engine::SpriteRenderer>();
    GameTweenMove(moved, {3, 0, 0}, 1);
    GameLocalPath(led, {{0, 5, 0}, {3, 0, 0}}, 1, PathType::CatmullRom);
    GameLocalJump(thrown, {2, 0, 0}, 4, 1, 1);
    GameLocalPunchScale(punched, Vec3(1), 1, 4);
    GameTweenFade(picture, 0, 1);
    app.Run(1);
    EXPECT_EQ(picture->color.a, 1) << "the board made no step";
    board.Run(0.4f);
    EXPECT_GT(thrown->LocalPosition().y, 2);
    EXPECT_NE(punched->LocalScale(), Vec3(1));
    board.Run(1);
    for (const auto& thing : {moved, led, thrown}) EXPECT_LT(glm::distance(thing->Position(), Vec3(3, 0, 0)), 1e-4f);
    EXPECT_LT(glm::distance(punched->LocalScale(), Vec3(1)), 1e-4f);
    EXPECT_EQ(picture->color.a, 0);
}

TEST_F(UpdateManagerTest, TweensOfTheBoardSnapShakeAndChangeMaterials) {
    const auto object = engine::NewObject("Thing");
    const auto picture = object->Add<engine::SpriteRenderer>();
    ExtendMethod::GameTweenScale(object, Vec3(2), 0);
    EXPECT_EQ(object->LocalScale(), Vec3(2));
    clock.Step();
    ExtendMethod::GameTweenLocalMove(object, {7.2f, 0, 0}, 1, true);
    ExtendMethod::GameLocalShakeScale(object, 1, 0.5f, 10);
    ExtendMethod::GameTweenOffset(picture, {2, 0}, 1);
    ExtendMethod::GameTweenColor(picture, {1, 0, 0, 1}, "flash", 1);
    ExtendMethod::GameTweenColor(picture, {0, 1, 0, 1}, 1);
    board.Run(0.3f);
    EXPECT_EQ(object->LocalPosition().x, 4);
    EXPECT_NE(object->LocalScale(), Vec3(2));
    board.Run(1);
    EXPECT_LT(glm::distance(object->LocalScale(), Vec3(2)), 1e-5f);
    EXPECT_EQ(picture->values.GetVector("offset").x, 2);
    EXPECT_EQ(picture->values.GetColor("flash").r, 1);
    EXPECT_EQ(picture->color, (engine::Color{0, 1, 0, 1}));
}

}  // namespace Match3Core
