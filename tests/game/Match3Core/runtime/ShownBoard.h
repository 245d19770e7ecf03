#pragma once
#include "engine/core/World.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/LevelView.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

/// A level with its views, effects and sounds, but without the game around it.
struct ShownBoard {
    explicit ShownBoard(LevelData level) : view(engine::NewObject("View")->Add<LevelView>()) {
        view->Play(std::move(level));
    }
    explicit ShownBoard(std::string_view drawing) : ShownBoard(BoardUnderTest::LevelOf(drawing)) {}

    Match3Logic& logic() const { return *view->Logic(); }
    Board& board() const { return *logic().currentBoard; }
    Cell& At(int col, int row) const { return board().At(row, col); }

    static void Run(float seconds) {
        for (float time = 0; time < seconds; time += UpdateManager::step)
            engine::Application::Current().Step(UpdateManager::step);
    }
    /// False when the player does not get the board in time.
    bool Settle(float atMost = 40) const {
        logic().isUserCanPlay = false;
        for (float time = 0; time < atMost && !logic().isUserCanPlay; time += UpdateManager::step) Run(0.001f);
        return logic().isUserCanPlay;
    }
    void Swap(int col, int row, Direction way) const { At(col, row).ProcessDrag(-StepOf(way).ToVector2()); }

    /// The copies of an effect that are handed out.
    static const std::vector<engine::Ref<engine::Object>>& Out(int effect) {
        return PoolManager::Ins().PoolScriptsDic.at(effect).PrefabActiveList;
    }

    engine::Ref<LevelView> view;
};

}  // namespace Match3Core
