/*
 * Turns boards into text and back. CellOf reads one word into a cell and WordOf writes one; both
 * go through the same two tables, signs for the first character and marks for the rest, so a new
 * entry works in both directions. Draw splits a text into words, sizes the level and fills it from
 * the bottom row up. The Mapping ties this to level data: Read lets the board set the cells and
 * then lays single members over them, while Write draws each cell, reads its word back and stores
 * the members that came out different.
 */
#include "game/match3_classic/model/LevelDrawing.h"

#include <sstream>

namespace QzMatch3 {

namespace {
using Cell = LevelDefinition::SlotDefinition;

// What the first character of a word stands for. SignOf compares itemColor for ChipType::Chip
// only.
struct Sign {
    char sign;
    ChipType chipType;
    ItemColor itemColor = ItemColor::Unknown;
};
// Signs must differ from one another, since CellOf takes the first match. A sign may also be a
// mark, because the position decides: kk2 is a cookie in a basket of level 2.
constexpr Sign signs[] = {
    {'?', ChipType::RandomChip},
    {'r', ChipType::Chip, ItemColor::Red},
    {'g', ChipType::Chip, ItemColor::Green},
    {'b', ChipType::Chip, ItemColor::Blue},
    {'y', ChipType::Chip, ItemColor::Yellow},
    {'p', ChipType::Chip, ItemColor::Purple},
    {'o', ChipType::Chip, ItemColor::Orange},
    {'.', ChipType::EmptyChipSlot},
    {'-', ChipType::HorizontalRocket},
    {'|', ChipType::VerticalRocket},
    {'B', ChipType::Bomb},
    {'D', ChipType::DiscoBall},
    {'M', ChipType::SeekingMissle},
    {'u', ChipType::BunnyChip},
    {'k', ChipType::CookiePickup},
    {'+', ChipType::MoreMovesChip},
    {'f', ChipType::FallingGingerbreadMan},
    {'R', ChipType::RockBlocker},
    {'S', ChipType::SnowRockBlocker},
    {'H', ChipType::MagicHat},
    {'1', ChipType::MagicHatBomb},
    {'2', ChipType::MagicHatSeekingMissle},
    {'3', ChipType::MagicHatRocket},
    {'G', ChipType::GrowingElement},
    {'_', ChipType::EmptyConveyorSpace},
};

// Where a later character of a word is kept in the cell. Either number or yes must be set, as the
// code calls yes whenever number is null. At the value none WordOf leaves the mark out; for
// portals that is -1, so that 0 can be written, as <0.
struct Mark {
    char mark;
    int& (*number)(Cell&) = nullptr;  // layers, or the number of a portal
    bool& (*yes)(Cell&) = nullptr;
    int none = 0;
};
// A digit cannot be a mark, because CellOf would take it for the number of the mark before it.
constexpr Mark marks[] = {
    {'x', [](Cell& c) -> int& { return c.boxLevel; }},
    {'n', [](Cell& c) -> int& { return c.netLevel; }},
    {'c', [](Cell& c) -> int& { return c.chainLevel; }},
    {'i', [](Cell& c) -> int& { return c.iceLevel; }},
    {'k', [](Cell& c) -> int& { return c.basketLevel; }},
    {'s', [](Cell& c) -> int& { return c.snowCoverLevel; }},
    {'l', [](Cell& c) -> int& { return c.colorSlateLevel; }},
    {'t', [](Cell& c) -> int& { return c.itemLevel; }},
    {'m', [](Cell& c) -> int& { return c.magicHatItemsCount; }},
    {'<', [](Cell& c) -> int& { return c.portalEntranceIndex; }, nullptr, -1},
    {'>', [](Cell& c) -> int& { return c.portalExitIndex; }, nullptr, -1},
    {'*', nullptr, [](Cell& c) -> bool& { return c.generatorSettings.isGeneratorOn; }},
    {'!', nullptr, [](Cell& c) -> bool& { return c.isExitForFallingChip; }},
    {'w', nullptr, [](Cell& c) -> bool& { return c.hasBubbles; }},
    {'a', nullptr, [](Cell& c) -> bool& { return c.hasCarpet; }},
    {'h', nullptr, [](Cell& c) -> bool& { return c.holeBlocker; }},
    {'^', nullptr, [](Cell& c) -> bool& { return c.wallSettings.up; }},
    {'_', nullptr, [](Cell& c) -> bool& { return c.wallSettings.down; }},
    {'[', nullptr, [](Cell& c) -> bool& { return c.wallSettings.left; }},
    {']', nullptr, [](Cell& c) -> bool& { return c.wallSettings.right; }},
};
constexpr int largestNumber = 9999;  // of a word; a larger one stands among the members of its cell
}  // namespace

// An empty word has no sign and gives none. gi2[ becomes a green chip with iceLevel 2 and a wall
// on the left.
std::optional<Cell> LevelDrawing::CellOf(std::string_view word) {
    Cell cell;
    if (word == "#") return cell;
    const auto sign =
        std::find_if(std::begin(signs), std::end(signs), [&](const Sign& s) { return word.starts_with(s.sign); });
    if (sign == std::end(signs)) return {};
    cell.slotType = SlotType::PlayingSpace;
    cell.chipType = sign->chipType;
    cell.itemColor = sign->itemColor;
    for (size_t i = 1; i < word.size();) {
        const auto mark =
            std::find_if(std::begin(marks), std::end(marks), [&](const Mark& m) { return m.mark == word[i]; });
        if (mark == std::end(marks)) return {};
        ++i;
        int number = 0;
        const size_t digits = i;
        // Takes another digit only while the number is at most 999, so it ends at 9999 or below
        // and cannot overflow. In x12345 the 5 is left over, is looked up as a mark and makes the
        // whole word unknown.
        while (i < word.size() && word[i] >= '0' && word[i] <= '9' && number <= largestNumber / 10)
            number = number * 10 + (word[i++] - '0');
        // A bare mark means 1, while x0 does set 0. Digits after a yes mark are read and dropped,
        // so w3 is the same as w.
        if (mark->number)
            mark->number(cell) = i > digits ? number : 1;
        else
            mark->yes(cell) = true;
    }
    return cell;
}

// The word is read in full before the cell is touched. A member whose mark is missing from the
// word gets the value of a new cell instead of staying as it was.
bool LevelDrawing::Redraw(Cell& cell, std::string_view word) {
    std::optional<Cell> drawn = CellOf(word);
    if (!drawn) return false;
    cell.slotType = drawn->slotType;
    cell.chipType = drawn->chipType;
    cell.itemColor = drawn->itemColor;
    for (const Mark& mark : marks) {
        if (mark.number)
            mark.number(cell) = mark.number(*drawn);
        else
            mark.yes(cell) = mark.yes(*drawn);
    }
    return true;
}

char LevelDrawing::SignOf(ChipType chipType, ItemColor itemColor) {
    for (const Sign& sign : signs)
        if (sign.chipType == chipType && (chipType != ChipType::Chip || sign.itemColor == itemColor)) return sign.sign;
    return '~';
}

std::string LevelDrawing::WordOf(const Cell& cell) {
    if (cell.slotType == SlotType::Empty) return "#";
    std::string word(1, SignOf(cell.chipType, cell.itemColor));
    // CellOf could not read '~', so '?' takes its place, and Write finds the difference in chip
    // type.
    if (word == "~") word = "?";
    // The accessors in marks need a cell that is not const.
    Cell read = cell;
    for (const Mark& mark : marks) {
        if (mark.yes && mark.yes(read)) word += mark.mark;
        // Numbers below none count as none, and those above 9999 are cut to what CellOf can read
        // back. For a yes mark this yields none, which ends its turn.
        const int number = mark.number ? std::clamp(mark.number(read), mark.none, largestNumber) : mark.none;
        if (number == mark.none) continue;
        word += mark.mark;
        if (number != 1) word += std::to_string(number);
    }
    return word;
}

std::vector<std::string> LevelDrawing::Draw(LevelDefinition& level, std::string_view drawing) {
    std::vector<std::vector<std::string>> rows;
    std::istringstream text{std::string(drawing)};
    for (std::string line; std::getline(text, line);) {
        std::istringstream words(line);
        std::vector<std::string> row;
        for (std::string word; words >> word;) row.push_back(word);
        if (!row.empty()) rows.push_back(row);
    }
    level.size = {0, int(rows.size())};
    // The longest row sets the width. Cells that a shorter row does not reach stay as
    // EnsureSizeAndInit leaves them.
    for (const auto& row : rows) level.size.width = std::max(level.size.width, int(row.size()));
    level.slots.clear();
    level.EnsureSizeAndInit();

    std::vector<std::string> unknown;
    for (int y = 0; y < level.size.height; ++y) {
        // Text runs from the top but y from the bottom: of three rows, y 0 takes rows[2].
        const auto& row = rows[rows.size() - 1 - size_t(y)];
        for (int x = 0; x < int(row.size()); ++x) {
            auto cell = CellOf(row[size_t(x)]);
            if (!cell) {
                unknown.push_back(row[size_t(x)]);
                continue;
            }
            cell->position = {x, y};
            level.SetSlot({x, y}, std::move(*cell));
        }
    }
    return unknown;
}

}  // namespace QzMatch3

// In data: "board" has a text for each row, and "cells" what the words cannot say, as members of single cells.

namespace {
engine::Data Without(const engine::Data& data, std::initializer_list<std::string_view> names) {
    engine::Data::Map others;
    for (const auto& member : data.AsMap())
        if (std::find(names.begin(), names.end(), member.key) == names.end()) others.push_back(member);
    return others;
}
}  // namespace

void engine::Mapping<QzMatch3::LevelDefinition>::Read(QzMatch3::LevelDefinition& to, const Data& data,
                                                      Reading& reading) {
    // The fields come first, because Draw then replaces size and slots with those of the board.
    QzMatch3::LevelDefinition::Fields().Read(&to, Without(data, {"board", "cells"}), reading);

    std::string drawing;
    for (const Data& row : data["board"].AsList()) drawing += row.AsText() + '\n';
    for (const auto& word : QzMatch3::LevelDrawing::Draw(to, drawing)) reading.Report("unknown cell " + word);
    for (const Data& cell : data["cells"].AsList()) {
        // Starts off the board, since 0, 0 is a real cell, the lower left one.
        IntVector2 position{-1, -1};
        ReadRecord(position, cell["position"]);
        if (auto* slot = to.GetSlot(position))
            Mapping<QzMatch3::LevelDefinition::SlotDefinition>::Read(*slot, Without(cell, {"position"}), reading);
        else
            reading.Report("there is no cell " + position.ToString());
    }
}

engine::Data engine::Mapping<QzMatch3::LevelDefinition>::Write(const QzMatch3::LevelDefinition& from) {
    Data data = QzMatch3::LevelDefinition::Fields().Write(&from);
    Data rows = Data::EmptyList(), cells = Data::EmptyList();
    size_t longest = 0;  // columns stand below one another
    for (const auto& cell : from.slots) longest = std::max(longest, QzMatch3::LevelDrawing::WordOf(cell).size());
    for (int y = from.size.height - 1; y >= 0; --y) {
        std::string row;
        for (int x = 0; x < from.size.width; ++x) {
            const auto& cell = *from.GetSlot({x, y});
            const std::string word = QzMatch3::LevelDrawing::WordOf(cell);
            row += fmt::format("{:{}} ", word, longest);

            Data more;
            // The word can be read back without a check, because WordOf uses only characters from
            // the tables and numbers up to 9999. Keep the two in step.
            const Data drawn = WriteRecord(*QzMatch3::LevelDrawing::CellOf(word)), whole = WriteRecord(cell);
            // Ice of 12000 is drawn as i9999 and reads back as 9999, so the true number is stored
            // here.
            for (const auto& [name, value] : whole.AsMap())
                if (value.ToJson() != drawn[name].ToJson()) more.Set(name, value);
            if (more.IsNull()) continue;
            more.Set("position", WriteRecord(cell.position));
            cells.Add(more);
        }
        rows.Add(row.substr(0, row.find_last_not_of(' ') + 1));
    }
    data.Set("board", rows);
    if (!cells.AsList().empty()) data.Set("cells", cells);
    return data;
}
