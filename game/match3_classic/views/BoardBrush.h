#pragma once
#include <string>

#include "engine/render/DrawList.h"
#include "game/match3_classic/views/BoardOrder.h"

namespace QzMatch3 {

/// How a picture differs from what its file holds.
struct PictureStyle {
    float angle = 0;
    engine::Vec2 scale{1};
    engine::Color tint{};
    bool isLight = false;  // adds to what lies below
    engine::ClipId clip = 0;
};

/// Puts pictures onto a board: places are the board's, where a slot is one unit wide.
class BoardBrush {
public:
    static constexpr float artScale = 1 / 1.28f;  // a slot is 128 pixels of the art wide

    BoardBrush(engine::DrawList& list, const engine::Mat4& board, const engine::DrawStyle& style)
        : list(list), board(board), style(style) {}

    void Draw(const engine::Sprite& sprite, engine::Vec2 at, int order, const PictureStyle& look = {}) const;
    void Draw(const engine::Sprite& sprite, const engine::Mesh& mesh, int order, const PictureStyle& look = {}) const;
    void Write(const std::string& number, engine::Vec2 at, float scale, int order) const;
    /// Shows only what lies in the cell around that place.
    engine::ClipId Window(engine::Vec2 cell) const { return list.Clip({cell - 0.5f, engine::Vec2(1)}, board); }

    engine::DrawList& list;
    const engine::Mat4& board;

private:
    engine::DrawStyle StyleOf(int order, const PictureStyle& look) const;
    const engine::DrawStyle style;
};

/// The turn of a picture that is drawn pointing up.
float TurnTo(engine::Vec2 direction);

}  // namespace QzMatch3
