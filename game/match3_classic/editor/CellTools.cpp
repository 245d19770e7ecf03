/*
 * Builds the list of things a designer can do to a cell. Pieces and covers work on the cell's
 * word: they take it from LevelDrawing, change its text and have the cell redrawn from it. In a
 * word the first character is the piece, and marks of covers follow, each with an optional number
 * of layers. Gravity and belts bypass the word and change the cell's fields. The list is made
 * once, at the first call of CellTools.
 */
#include "game/match3_classic/editor/CellTools.h"

#include <charconv>

#include "game/match3_classic/model/LevelDrawing.h"

namespace QzMatch3 {

namespace {
using Cell = LevelDefinition::SlotDefinition;

// Each sign must be one that LevelDrawing::CellOf understands, since AllTools uses its answer
// unchecked.
struct Piece {
    char sign;
    const char* name;
};
constexpr Piece pieces[] = {
    {'?', "any chip"},    {'r', "red"},        {'g', "green"},     {'b', "blue"},  {'y', "yellow"}, {'p', "purple"},
    {'o', "orange"},      {'#', "no cell"},    {'.', "empty"},     {'_', "gap"},   {'-', "rocket"}, {'|', "rocket"},
    {'B', "bomb"},        {'D', "disco ball"}, {'M', "missile"},   {'u', "bunny"}, {'k', "cookie"}, {'+', "moves"},
    {'f', "falls out"},   {'R', "rock"},       {'S', "snow rock"}, {'G', "grows"}, {'H', "hat"},    {'1', "bomb hat"},
    {'2', "missile hat"}, {'3', "rocket hat"}};

// The number of layers is the most a cell can have; one more use takes the cover away.
struct Cover {
    char mark;
    const char* name;
    int layers = 1;
    ChipType look = ChipType::Unknown;
    const char* sign = "";
};
// A mark may equal a piece's sign, as 'k' and '_' do, because its place in the word tells them
// apart.
constexpr Cover covers[] = {{'x', "box", 4, ChipType::Box},
                            {'c', "chain", 4, ChipType::Chain},
                            {'i', "ice", 2, ChipType::IceOnChip},
                            {'k', "basket", 3, ChipType::BasketBlocker},
                            {'l', "slate", 3, ChipType::PickupGrass},
                            {'n', "net", 1, ChipType::Unknown, "classic/net_1"},
                            {'s', "snow", 1, ChipType::Unknown, "icon/snowflake"},
                            {'w', "bubbles", 1, ChipType::Unknown, "icon/balloon"},
                            {'a', "carpet", 1, ChipType::Unknown, "classic/carpet"},
                            {'h', "hole", 1, ChipType::Unknown, "classic/hole"},
                            {'t', "level", 4},
                            {'*', "new chips"},
                            {'!', "exit", 1, ChipType::Unknown, "classic/ramp_green"},
                            {'^', "wall above"},
                            {'_', "wall below"},
                            {'[', "wall left"},
                            {']', "wall right"}};

// Covers survive a change of piece: 'b' on "rx2" gives "bx2". Only '#' replaces the whole word,
// and with it the covers.
void PutPiece(Cell& cell, char sign) {
    std::string word = LevelDrawing::WordOf(cell);
    if (sign == '#')
        word = "#";
    else
        word[0] = sign;
    LevelDrawing::Redraw(cell, word);
}

// Boxes on "r" go "rx", "rx2", "rx3", "rx4" and then "r" again. A cell that is "#" takes no
// covers.
void AddLayer(Cell& cell, const Cover& cover) {
    std::string word = LevelDrawing::WordOf(cell);
    if (word == "#") return;
    // Starts after the piece, or the cookie 'k' would pass for a basket.
    const size_t at = word.find(cover.mark, 1);
    if (at == word.npos) {
        word += cover.mark;
    } else {
        int layers = 1;
        const char* digits = word.data() + at + 1;
        // Without digits from_chars leaves the count at 1 and the length is 0, so only the mark is
        // erased.
        const size_t length = size_t(std::from_chars(digits, word.data() + word.size(), layers).ptr - digits);
        word.erase(at, 1 + length);
        // The cover returns at the end of the word: a box on "rx2i" gives "rix3".
        if (layers < cover.layers) word += cover.mark + std::to_string(layers + 1);
    }
    LevelDrawing::Redraw(cell, word);
}

// The same direction a second time removes the belt; another direction turns it.
void TurnBelt(Cell& cell, IntVector2 direction) {
    cell.isPartOfConveyor = cell.conveyorDirection != direction;
    cell.conveyorDirection = cell.isPartOfConveyor ? direction : IntVector2::zero;
}

std::vector<CellTool> AllTools() {
    std::vector<CellTool> tools;
    for (const Piece& piece : pieces) {
        // The sign is a single character without a terminating zero, so its length is given.
        const Cell cell = *LevelDrawing::CellOf({&piece.sign, 1});
        tools.push_back(
            {piece.name, {cell.chipType, cell.itemColor, 1}, {}, [piece](Cell& at) { PutPiece(at, piece.sign); }});
    }
    for (const Cover& cover : covers)
        tools.push_back(
            {cover.name, {cover.look, ItemColor::Unknown, 1}, cover.sign, [cover](Cell& at) { AddLayer(at, cover); }});

    using Gravity = LevelDefinition::GravitySettings;
    struct Way {
        const char* sign;
        IntVector2 direction;
        bool Gravity::* falls;
    };
    const Way ways[] = {{"glyph/down", IntVector2::down, &Gravity::down},
                        {"glyph/up", IntVector2::up, &Gravity::up},
                        {"glyph/back", IntVector2::left, &Gravity::left},
                        {"glyph/next", IntVector2::right, &Gravity::right}};
    // Directions are toggled one by one, so a cell can fall several ways at once. The way is
    // captured by copy, as the array ends with this function.
    for (const Way& way : ways)
        tools.push_back({"falls", {}, way.sign, [way](Cell& at) { at.gravitySettings.*way.falls ^= true; }});
    tools.push_back({"jumps", {}, "glyph/refresh", [](Cell& at) { at.gravitySettings.canJumpWithGravity ^= true; }});
    for (const Way& way : ways)
        tools.push_back({"belt", {}, way.sign, [way](Cell& at) { TurnBelt(at, way.direction); }});
    return tools;
}
}  // namespace

const std::vector<CellTool>& CellTools() {
    static const std::vector<CellTool> tools = AllTools();
    return tools;
}

}  // namespace QzMatch3
