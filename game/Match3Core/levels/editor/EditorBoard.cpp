/*
 * Paints a level draft into a draw list, on the grid that CellGrid measures. Draw lays down the
 * ground first, then pieces, ice cubes and walls, then spawners, and last the lines and numbers of
 * the current mode. Its helpers share list_ and style_, so they run after BeginDrawing and take
 * whatever tint style_ has at that moment. The draft is read and not changed, and without one
 * nothing is drawn.
 */
#include "game/Match3Core/levels/editor/EditorBoard.h"

#include "engine/render/Graphics.h"
#include "engine/render/Line.h"
#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/runtime/BoardView.h"

namespace Match3Core {

REGISTER(EditorBoard)

using engine::Color;
using engine::Vec2;
using engine::Vec3;

namespace {
// Sprite sizes are divided by this, so a picture 128 wide fills one cell at any CellSize().
constexpr float artCell = 128;
constexpr Color colors[] = {{0.3f, 0.85f, 1, 1}, {1, 0.8f, 0.2f, 1},  {0.5f, 1, 0.4f, 1},
                            {1, 0.5f, 0.75f, 1}, {0.75f, 0.6f, 1, 1}, {1, 0.55f, 0.25f, 1}};
// The six colours repeat: the ways or areas at positions 0 and 6 look alike.
Color ColorOf(size_t number) { return colors[number % std::size(colors)]; }
}  // namespace

IntVector2 EditorBoard::Cells() const {
    return draft ? IntVector2{draft->Board().width, draft->Board().height} : IntVector2();
}

void EditorBoard::Draw(engine::DrawList& list, const engine::DrawStyle& style) {
    if (!draft) return;
    BeginDrawing(list, style);
    const BoardData& board = draft->Board();
    engine::SpriteLibrary& sprites = engine::Graphics::Current().sprites;
    const auto each = [&](auto&& visit) {
        for (int y = 0; y < board.height; ++y)
            for (int x = 0; x < board.width; ++x) visit(Pos{x, y}, board.IndexOf(y, x));
    };
    // A code of -1 leaves its place blank, while lower ones show their number. Elsewhere the
    // ground alternates: cell (2, 3) has the odd sum 5 and is dark.
    each([&](Pos cell, int index) {
        if (board.map[index] >= 0)
            DrawSprite(*sprites.Get((cell.x + cell.y) % 2 ? "match3/cell_dark" : "match3/cell_light"), cell);
        else if (board.map[index] < -1)
            DrawText(std::to_string(board.map[index]), cell, {0, 0}, {0.4f, 0.3f, 0.2f, 1});
    });
    // Outside Pieces mode the tint is halved in all four channels for pieces, cubes and walls. It
    // is set back before the spawners, so that signs, lines and numbers keep full strength.
    if (mode != EditMode::Pieces) style_.tint = style_.tint * Color(0.5f, 0.5f, 0.5f, 0.5f);  // lines come first
    for (CellLayer layer : {CellLayer::Bottom, CellLayer::Middle, CellLayer::Top, CellLayer::Last, CellLayer::First})
        each([&](Pos cell, int index) { DrawPiece(CellCode::PieceIn(board.map[index], layer), cell); });
    if (!board.IceCubeMap.empty()) each([&](Pos cell, int index) { DrawPiece(board.IceCubeMap[index], cell); });
    if (!board.wallMap.empty())
        each([&](Pos cell, int index) {
            // The length is tested before a character is read, so a string that is not four long
            // draws no wall. "1001" draws one above and one at the right.
            const std::string& walls = board.wallMap[index];  // up, down, left, right
            if (walls.size() == 4 && walls[0] > '0') DrawSprite(*sprites.Get("match3/StandByWallUp"), cell);
            if (walls.size() == 4 && walls[3] > '0') DrawSprite(*sprites.Get("match3/StandByWallRight"), cell);
        });
    style_ = style;
    for (const Creater& spawner : board.createrList) {
        if (const auto sign = BoardView::SpawnerSign(spawner.index)) DrawSprite(*sign, spawner.p);
        if (mode == EditMode::Spawners)
            DrawText(fmt::format("{}: {}%", spawner.index, spawner.probability), spawner.p, {0, 0.2f});
    }
    // WaysOf gives null for a mode without ways. The cast only makes the call possible on a const
    // draft; DrawWays takes the result as const.
    if (auto* ways = const_cast<LevelDraft*>(draft)->WaysOf(mode)) DrawWays(*ways);
    if (mode == EditMode::Areas) DrawAreas();
}

// The sprite's pivot lands on the middle of the cell, moved by the hang, which is turned into a
// fraction of a cell first. With a CellSize() of 64, a 256 by 128 sprite becomes 128 by 64; if its
// pivot is (0.5, 0.5) and it has no hang, it starts at the middle minus (64, 32).
void EditorBoard::DrawSprite(const engine::Sprite& sprite, Pos cell) {
    const Vec2 size = sprite.size * CellSize() / artCell, hang = Vec2(BoardView::Hang(sprite)) / Board::CellSize;
    list_->Add(sprite, {MiddleOf(cell) + hang * CellSize() - size * sprite.pivot, size}, GetObject().World(), style_);
}

// A code without a picture appears as its number, so it can still be found on the board.
void EditorBoard::DrawPiece(int code, Pos cell) {
    if (code <= 0 || code == ElementType::NoInit) return;
    if (const auto picture = BoardView::Picture(code))
        DrawSprite(*picture, cell);
    else
        DrawText(std::to_string(code), cell, {0, 0});
}

// All lines go into one mesh, which is added before the labels. Groups get no line, nor does a way
// of a single cell. Ways count from 1 but steps from 0: the third cell of the second way reads
// "2-2", or just "2" in a group.
void EditorBoard::DrawWays(const std::vector<Path>& ways) {
    engine::Mesh mesh;
    for (size_t i = 0; i < ways.size(); ++i) {
        std::vector<engine::LinePoint> points;
        for (const Pos& cell : ways[i].v) points.push_back({Vec3(MiddleOf(cell), 0), CellSize() * 0.09f, ColorOf(i)});
        if (mode != EditMode::Groups && points.size() > 1) AddLine(mesh, points);
    }
    engine::DrawStyle plain = style_;
    plain.texture = nullptr;
    list_->Add(mesh, GetObject().World(), plain);
    for (size_t i = 0; i < ways.size(); ++i)
        for (size_t step = 0; step < ways[i].v.size(); ++step)
            DrawText(mode == EditMode::Groups ? std::to_string(i + 1) : fmt::format("{}-{}", i + 1, step),
                     ways[i].v[step], {0, 0}, ColorOf(i));
}

void EditorBoard::DrawAreas() {
    engine::Mesh mesh;
    const auto& areas = draft->Board().areaList;
    for (size_t i = 0; i < areas.size(); ++i) {
        // An area with one marked corner is drawn as a single cell, as each corner stands in for
        // the other. With neither marked it is skipped.
        const Pos start = LevelDraft::IsMarked(areas[i].start) ? areas[i].start : areas[i].end;
        const Pos end = LevelDraft::IsMarked(areas[i].end) ? areas[i].end : start;
        if (!LevelDraft::IsMarked(start)) continue;
        const Vec2 from = MiddleOf(start), to = MiddleOf(end), rim = CellSize() * Vec2(0.46f, -0.46f);
        // The frame stays just inside the outer cells. For one cell of size 100 with its middle at
        // (50, 50), the corners are (4, 96) and (96, 4).
        const Vec2 one = from - rim, two = to + rim;
        const engine::LinePoint corners[] = {{{one, 0}, CellSize() * 0.08f, ColorOf(i)},
                                             {{two.x, one.y, 0}, CellSize() * 0.08f, ColorOf(i)},
                                             {{two, 0}, CellSize() * 0.08f, ColorOf(i)},
                                             {{one.x, two.y, 0}, CellSize() * 0.08f, ColorOf(i)}};
        AddLine(mesh, corners, true);
        DrawText(std::to_string(i + 1), start, {0, 0}, ColorOf(i));
    }
    engine::DrawStyle plain = style_;
    plain.texture = nullptr;
    list_->Add(mesh, GetObject().World(), plain);
}

}  // namespace Match3Core
