#pragma once
#include "game/match3_classic/input/PlayerInput.h"

namespace QzMatch3 {

/// A finger on a board that is not drawn. Places are cells; the board notices what it does in its next step.
class Finger {
public:
    explicit Finger(Match3Game& game);
    ~Finger();

    void Press(IntVector2 cell);
    void Drag(engine::Vec2 way);  // from where it was pressed
    void Lift();
    bool isDown() const { return isDown_; }

    /// The bolts that are seen now.
    Bolts ShownBolts() const;
    Bolts bolts;  // all that were made
    engine::Ref<PlayerInput> input;

private:
    engine::Touch TouchAt(engine::Vec2 place) const;
    Match3Game& game_;
    engine::Ref<engine::Object> scene_;
    engine::Vec2 press_{0}, place_{0};
    bool isDown_ = false;
};

}  // namespace QzMatch3
