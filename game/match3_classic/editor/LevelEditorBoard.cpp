/*
 * Draws a level for the editor: a game that is never started shows the board itself, and Draw lays
 * marks over it for generators, portals, belts, gravity, elements and the selection. ShowLevel
 * keeps a copy of the level, which the marks and the hit test both read, so it must be called
 * again after a change. The first chips of generators are stacked above the board, and
 * GetStartPositionForGeneratorSetup decides their places for drawing, for clicks and for the room
 * left above.
 */
#include "game/match3_classic/editor/LevelEditorBoard.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Graphics.h"
#include "engine/render/Line.h"
#include "game/match3_classic/views/ClassicLooks.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(LevelEditorBoard)

using engine::Color;
using engine::Vec2;
using engine::Vec3;

namespace {
// A picture 128 wide fills one cell; others are scaled alike.
constexpr float artCell = 128;
constexpr Color gold{1, 0.8f, 0.15f, 1}, faint{1, 1, 1, 0.25f}, belt{0.55f, 0.9f, 1, 0.9f};
}  // namespace

void LevelEditorBoard::ShowLevel(const LevelDefinition& level) {
    level_ = level;
    rowsAbove_ = 0;
    for (size_t i = 0; i < level_.generatorSetups.size(); ++i)
        if (IsShown(level_.generatorSetups[i]))
            rowsAbove_ = std::max(rowsAbove_, GetStartPositionForGeneratorSetup(i).y +
                                                  int(level_.generatorSetups[i].chips.size()) + 1 - level_.size.height);
    // A game that never starts: the chips lie as they will at its beginning.
    const auto game = engine::Make<Match3Game>(Match3GameParams{.isHudDissabled = true, .randomSeed = 1});
    game->CreateBoard(level);
    view->Show(game);
}

void LevelEditorBoard::LateUpdate() {
    // The middle between the first and last cell, worked out every time, so the view follows when
    // the cells change their size or place.
    const Vec2 middle = (MiddleOf({0, 0}) + MiddleOf({level_.size.width - 1, level_.size.height - 1})) * 0.5f;
    view->GetObject().SetLocalPosition(Vec3(middle, 0));
    view->GetObject().SetLocalScale(CellSize());
}

// --- the first chips of generators ---

bool LevelEditorBoard::IsShown(const GeneratorSetup& setup) const {
    // A setup may remain for a cell that is off the board or no longer a generator. It is then
    // neither drawn nor hit and takes no room.
    const Cell* cell = level_.GetSlot(setup.position);
    return cell && cell->generatorSettings.isGeneratorOn;
}

// Setups of one column are stacked, the lowest generator first, and equal rows go by index. At
// height 9, a generator in row 5 with three chips takes rows 9 to 12 including its "+", so one in
// row 8 starts at 13.
IntVector2 LevelEditorBoard::GetStartPositionForGeneratorSetup(size_t index) const {
    const GeneratorSetup& own = level_.generatorSetups[index];
    IntVector2 start{own.position.x, level_.size.height};
    for (size_t i = 0; i < level_.generatorSetups.size(); ++i) {
        const GeneratorSetup& other = level_.generatorSetups[i];
        const bool isBelow = other.position.y < own.position.y || (other.position.y == own.position.y && i < index);
        if (other.position.x == own.position.x && isBelow && IsShown(other)) start.y += int(other.chips.size()) + 1;
    }
    return start;
}

LevelEditorBoard::GeneratorSetupHit LevelEditorBoard::GetGeneratorSetupHit(IntVector2 cell) const {
    for (size_t i = 0; i < level_.generatorSetups.size(); ++i) {
        const IntVector2 way = cell - GetStartPositionForGeneratorSetup(i);
        // The last position is one past the chips: with three chips, 0 to 2 are chips and 3 is the
        // "+" where one can be added.
        if (IsShown(level_.generatorSetups[i]) && way.x == 0 && way.y >= 0 &&
            way.y <= int(level_.generatorSetups[i].chips.size()))
            return {true, int(i), way.y};
    }
    return {};
}

// --- the picture ---

void LevelEditorBoard::Draw(engine::DrawList& list, const engine::DrawStyle& style) {
    BeginDrawing(list, style);
    for (const Cell& cell : level_.slots) DrawCell(cell);
    for (const auto& element : level_.burriedElements.elements)
        DrawBox(element.position, element.oppositeCornerPosition(), 0.06f, {0.7f, 0.5f, 1, 1}, 0.12f);
    for (const auto& element : level_.monsterElements.elements)
        DrawBox(element.position, element.oppositeCornerPosition(), 0.06f, {1, 0.3f, 0.4f, 1}, 0.12f);
    DrawSetups();
    // Drawn last, so the selection isn't covered by the other marks.
    for (IntVector2 cell : selected) DrawBox(cell, cell, 0.09f, gold);
}

void LevelEditorBoard::DrawCell(const Cell& cell) {
    const IntVector2 at = cell.position;
    if (cell.slotType == SlotType::Empty) return DrawBox(at, at, 0.02f, faint, 0.08f);
    // Both ends of a portal have the same index and so the same colour. Index 2 of 4 lies halfway
    // between the two colours; without portals the division is skipped.
    const auto portal = [&](int index, const char* suffix) {
        const int total = level_.portalIndexCount();
        const float part = total ? std::min(float(index) / float(total), 1.f) : 0;
        return std::pair(fmt::format("{} - {}", index, suffix), engine::Lerp(lowColor, highColor, part));
    };
    if (cell.chipType == ChipType::RandomChip) DrawText("?", at, {0.32f, -0.3f});
    if (cell.generatorSettings.isGeneratorOn) {
        const int index = cell.generatorSettings.slotGeneratorSetupIndex;
        // The index is shown only if the level has settings for it; otherwise the label is plain.
        const bool hasTable = level_.GetGeneratorSlotSettings(index);
        const std::string name = cell.generatorSettings.generateOnlyBunnies ? "BUNNIES GEN" : "GEN";
        DrawText(hasTable ? fmt::format("{} - {}", name, index) : name, at, {0, 0.36f},
                 hasTable ? Color(0, 1, 1, 1) : Color());
    }
    if (cell.isPortalEntrance())
        std::apply([&](const auto& text, Color color) { DrawText(text, at, {0, -0.2f}, color); },
                   portal(cell.portalEntranceIndex, "in"));
    if (cell.isPortalExit())
        std::apply([&](const auto& text, Color color) { DrawText(text, at, {0, 0.2f}, color); },
                   portal(cell.portalExitIndex, "out"));
    if (cell.isConveyorDirectionSet()) DrawArrow(at, cell.conveyorDirection, 0.6f, 0, belt);
    DrawGravity(cell);
}

/// Plain falling is not worth an arrow. Where nothing falls, red ones warn.
void LevelEditorBoard::DrawGravity(const Cell& cell) {
    const auto& gravity = cell.gravitySettings;
    const bool none = gravity.noGravity();
    const Color color = none ? Color(1, 0, 0, 1) : gravity.canJumpWithGravity ? jumpGravityColor : normalGravityColor;
    // A cell that only falls down gets no arrow. Once another way or jumping is added, the down
    // arrow appears too, so the picture is complete.
    const bool isSpecial = gravity.up || gravity.left || gravity.right || gravity.canJumpWithGravity;
    for (const auto& [is, way] : {std::pair(gravity.down && isSpecial, IntVector2::down),
                                  {gravity.up, IntVector2::up},
                                  {gravity.left, IntVector2::left},
                                  {gravity.right, IntVector2::right}})
        if (is || none) DrawArrow(cell.position, way, 0.3f, 0.36f, color);
}

void LevelEditorBoard::DrawSetups() {
    for (size_t i = 0; i < level_.generatorSetups.size(); ++i) {
        const GeneratorSetup& setup = level_.generatorSetups[i];
        if (!IsShown(setup)) continue;
        // Chosen by the generator's row, so stacks in one column can be told apart and matched to
        // their cells.
        const Color code = QzUtil::colorProvider.GetColor(setup.position.y);
        DrawBox(setup.position, setup.position, 0.05f, code, 0.02f);  // which generator it belongs to
        const IntVector2 start = GetStartPositionForGeneratorSetup(i);
        for (int chip = 0; chip < int(setup.chips.size()); ++chip) {
            const IntVector2 at = start + IntVector2::up * chip;
            const ClassicLooks::Picture& sprite =
                ClassicLooks::Get().PictureOf({ChipType::Chip, setup.chips[size_t(chip)].itemColor});
            // A chip without a picture leaves a gap; the others keep their rows, so clicks still
            // find the right index.
            if (!sprite) continue;
            // A picture 64 wide in cells of 100 is drawn 50 wide, and its pivot is placed on the
            // middle of the cell.
            const Vec2 size = sprite->size * CellSize() / artCell;
            list_->Add(*sprite, {MiddleOf(at) - size * sprite->pivot, size}, GetObject().World(), style_);
            DrawBox(at, at, 0.03f, code);
        }
        // The same cell that GetGeneratorSetupHit reports with an index equal to the number of
        // chips.
        const IntVector2 end = start + IntVector2::up * int(setup.chips.size());
        DrawBox(end, end, 0.03f, code);
        DrawText("+", end);
    }
}

void LevelEditorBoard::DrawArrow(IntVector2 cell, IntVector2 direction, float size, float fromMiddle, Color color) {
    const auto sprite = engine::Graphics::Current().sprites.Get("glyph/up");
    const Vec2 way = direction.ToVector2();
    engine::Mat4 place = glm::translate(GetObject().World(), Vec3(MiddleOf(cell) + way * fromMiddle * CellSize(), 0));
    // The picture points up, so up gives an angle of 0 and right a quarter turn clockwise. The
    // shift from the middle was applied before, so it isn't rotated.
    place = glm::rotate(place, std::atan2(-way.x, way.y), Vec3(0, 0, 1));
    engine::DrawStyle style = style_;
    style.tint = style.tint * color;
    const Vec2 extent(size * CellSize());
    list_->Add(*sprite, {-extent * 0.5f, extent}, place, style);
}

// The corners may come in any order. Width and inset are parts of a cell: with cells of 100, an
// inset of 0.12 gives a half of 38, so the line runs 12 inside the outer edges.
void LevelEditorBoard::DrawBox(IntVector2 corner, IntVector2 opposite, float width, Color color, float inset) {
    const float size = CellSize();
    const Vec2 half(size * (0.5f - inset));
    const Vec2 low = glm::min(MiddleOf(corner), MiddleOf(opposite)) - half,
               high = glm::max(MiddleOf(corner), MiddleOf(opposite)) + half;
    // Listed going round the box, since the line joins them in this order and is then closed.
    const engine::LinePoint corners[] = {{Vec3(low, 0), size * width, color},
                                         {{low.x, high.y, 0}, size * width, color},
                                         {Vec3(high, 0), size * width, color},
                                         {{high.x, low.y, 0}, size * width, color}};
    engine::Mesh mesh;
    AddLine(mesh, corners, true);
    engine::DrawStyle plain = style_;
    // The line has only its colours, so a texture from the given style must not be used for it.
    plain.texture = nullptr;
    list_->Add(mesh, GetObject().World(), plain);
}

}  // namespace QzMatch3
