#pragma once
#include <unordered_map>
#include <vector>

#include "engine/render/Drawable.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

class PieceView;

/// Draws a board as it is: there are no pictures beside the pieces that could be left behind. Its object stands where
/// the board's space begins.
class BoardView : public engine::Drawable {
    FIELDS(BoardView, engine::Drawable)
public:
    /// What lies on what, counted from `sortingOrder`.
    enum Order {
        Ground = 0,
        Outline = 2,
        Floor = 10,
        Pieces = 15,
        Lifted = 40,
        Walls = 50,
        Covers = 55,
        Signs = 70,
        Large = 100,
        Selection = 120,
        Flying = 600
    };

    /// From the board's art to units.
    static constexpr float artScale = Board::CellSize / 1.28f;
    /// Darkens what lies outside the area in play.
    static engine::Color TintAt(const Board& board, int row, int col);

    void Show(Board& board);
    Board* GetBoard() const { return board_; }
    /// The cell at a place of the world, or null.
    Cell* CellAt(engine::Vec3 world) const;

    void Add(const engine::Ref<PieceView>& view);
    /// Once a frame, when the board has made its steps: brings the pieces' own views to where they are.
    void Follow();
    void Draw(engine::DrawList& list) override;

    /// How a piece is seen in this frame.
    struct Pose {
        engine::Ref<engine::Sprite> sprite;  // may be none
        engine::Vec3 position, scale;        // of its middle
    };
    static Pose PoseOf(const Element& piece);

    /// The sprite of a piece's code; none when it has no picture.
    static engine::Ref<engine::Sprite> Picture(int code);
    /// What stands at a cell where special pieces enter; none for those that nobody shall expect.
    static engine::Ref<engine::Sprite> SpawnerSign(int index);
    /// Pieces larger than a cell hang at their top left one: how far the middle of their picture is away from it.
    static engine::Vec3 Hang(const engine::Sprite& sprite);

private:
    struct Part {
        engine::Ref<engine::Sprite> sprite;
        engine::Vec3 position;
        float angle;
        int order;
    };
    void AddPart(const char* sprite, const Cell& cell, int order, float angle = 0);
    void AddPart(engine::Ref<engine::Sprite> sprite, const Cell& cell, int order, float angle);
    /// The ground of a cell and its part of the frame.
    void CreateMapBoard(const Cell& cell);
    void SetBorder(const char* sprite, const Cell& cell) { AddPart(sprite, cell, Outline); }
    void AddSigns();
    void DrawAt(engine::DrawList& list, const char* sprite, engine::Vec3 at, float angle, int order, float alpha = 1);
    void DrawBelt(engine::DrawList& list, const Cell& cell);
    void DrawSprite(engine::DrawList& list, const engine::Sprite& sprite, const engine::Mat4& place,
                    engine::DrawStyle style, int order);
    engine::DrawStyle StyleOf(engine::DrawList& list, const Element& piece) const;
    void DrawPiece(engine::DrawList& list, const Element& piece, int order);

    Board* board_ = nullptr;
    std::vector<Part> parts_;  // what never moves
    struct Followed {
        engine::Ref<PieceView> view;
        int order;
    };
    std::vector<Followed> views_;
};

}  // namespace Match3Core
