#pragma once

#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/levels/GameConfig.h"
#include "game/Match3Core/levels/tutorial/Guide.h"
#include "game/Match3Core/ui/DialogManagerTemp.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/Match3Core/ui/UIMainGamePanel.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "tests/game/garage/HomeFixture.h"

namespace Match3Core {

/// The whole game, in a level.
struct LevelFixture : HomeFixture {
    static UserDataManager& Player() { return *UserDataManager::Instance(); }
    static Match3Logic& Logic() { return *Match3Logic::Instance(); }
    static LevelScreen& Level() { return *LevelScreen::Instance(); }
    static DialogManagerTemp& Dialogs() { return *DialogManagerTemp::Instance(); }
    static bool Shows(DialogType type) {
        return DialogManagerTemp::Instance() && Dialogs().Find(type) && Dialogs().Find(type)->isOpenning;
    }
    static void SetCoins(int coins) {
        QzPlayerSettings::instance()->walletManager.SetCurrency(CurrencyType::coins, coins);
    }

    /// Until the player may move.
    bool Plays() {
        return game->RunUntil([] { return Match3Logic::Instance() && Logic().isUserCanPlay; }, 30);
    }
    /// From the start of the game to the first move of a level.
    bool Enter(int level, bool withLessons = false) {
        Player().GetService().level = level;
        Player().Save();
        engine::Single<GameConfig>()->isActiveGuide = withLessons;
        if (!Boot()) return false;
        GameModule::UI->CloseAllPanels();
        GameModule::UI->OpenPanel(UIType::EnterGamePanel);
        return Tap("EnterGamePanel/Rect/Content/Play") && Plays();
    }
    static engine::Vec2 PixelOf(IntVector2 cell) {
        const engine::Vec3 place = Level().view->CurrentBoard()->GetObject().ToWorld(
            ProcessTool::GetPosition(*Logic().currentBoard, cell.y, cell.x));
        return engine::Vec2(Match3Entry::MainCamera()->ToScreen(place));
    }
    /// With a finger, through all that lies above the board.
    void TapCell(IntVector2 cell) {
        game->Run(0.3f);
        engine::Input::TapAt(PixelOf(cell));
        game->RunUntil([] { return !engine::Input::IsPlaying(); });
        game->Run(0.2f);
    }
    void MakeAMove() {
        AIPlayer().FindBestMove(*Logic().currentBoard);
        game->Run(0.3f);
    }
};

}  // namespace Match3Core
