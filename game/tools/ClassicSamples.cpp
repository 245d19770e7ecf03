/*
 * Sets up a small classic board from a drawing and has each sample view show itself on it. The
 * level is drawn first, then the game creates its board, and only then are the views called, two
 * of which get the game as their argument. The money animation goes on in a loop.
 */
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "game/match3_classic/views/effects/MoneyPickupAnimation.h"
#include "game/match3_classic/views/pieces/SignViews.h"
#include "game/match3_classic/views/tiles/ObstacleRenderers.h"
#include "game/match3_classic/views/tiles/TilesRenderer.h"

namespace QzMatch3 {

/// Shows designers the views of the classic board that no level uses today: `wrenchvale --screen ClassicSamples`.
class ClassicSamples : public engine::Component {
    FIELDS(ClassicSamples, engine::Component, drawing, tiles, slates, boxFloor, namedSlate, money, stars, coins)
public:
    std::string drawing;  // of a board with slates
    engine::Ref<TilesRenderer> tiles;
    engine::Ref<ColorSlotsBorderRenderer> slates;
    engine::Ref<BubblesBoxFloorRenderer> boxFloor;
    engine::Ref<SlotColorSlateBehaviour> namedSlate;
    engine::Ref<MoneyPickupAnimation> money;
    engine::Ref<engine::Object> stars, coins;

    void Begin() override {
        LevelDefinition level;
        LevelDrawing::Draw(level, drawing);
        // The game is made without its HUD, as only the board is of interest here.
        const auto game = engine::Make<Match3Game>(Match3GameParams{.isHudDissabled = true});
        game->CreateBoard(level);
        tiles->ShowLevel();
        slates->DisplayChocolate(*game);
        boxFloor->Render(*game);
        namedSlate->Init("frost");
        ShowMoney();
    }

private:
    void ShowMoney() {
        // The last argument is called back by the animation, waits for 1 and starts ShowMoney
        // again, so the pickup repeats without an end.
        money->Show({5, 3, stars, coins, [this] { After(1, [this] { ShowMoney(); }); }});
    }
};

REGISTER(ClassicSamples)

}  // namespace QzMatch3
