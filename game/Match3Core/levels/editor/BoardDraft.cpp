/*
 * Carries out the edits of a level's board on its plain data: numbered ways, walls, ice cubes,
 * ring targets and the extra records that some pieces need. SetRecord looks at the piece in the
 * cell to choose the kind of record, and RecordAt turns a stored record back into the same row of
 * numbers. Some facts are stored twice and must change together: a wall in both cells it parts, a
 * bag in the dictionary and its JSON text, a curtain in its list and on the map. Finish tidies the
 * areas and drops orphaned records, and belongs before the checks and the saving. Cells handed in
 * must lie on the board.
 */
#include "game/Match3Core/levels/editor/BoardDraft.h"

#include "engine/core/Log.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

using BoardDraft::Same;
using engine::Log;

bool NumberedWays::Has(const Way& way, Pos cell) {
    return std::ranges::any_of(way.cells, [&](Pos at) { return Same(at, cell); });
}

// With way 1 = {A, B} and way 2 = {C}, putting A on way 2 removes way 1 and leaves way 2 = {C, A};
// putting A on way 1 just removes way 1.
void NumberedWays::SetPathElement(int number, Pos cell) {
    const auto old = std::ranges::find_if(ways, [&](const Way& way) { return Has(way, cell); });
    if (old != ways.end()) {
        // Read before the erase, which makes the iterator invalid.
        const bool isOwn = old->number == number;
        ways.erase(old);
        if (isOwn) return;
    }
    auto way = std::ranges::find(ways, number, &Way::number);
    // The insert may move the whole vector, so its result replaces the old iterator.
    if (way == ways.end()) way = ways.insert(way, {number, {}});
    way->cells.push_back(cell);
}

namespace {
constexpr int largestSide = 64;

int PieceAt(const BoardData& board, Pos cell, CellLayer layer) {
    return CellCode::PieceIn(board.map[board.IndexOf(cell.y, cell.x)], layer);
}
bool IsCar(int piece) { return piece >= ElementType::CarUp_0 && piece <= ElementType::CarRight_6; }
bool IsBag(int piece) { return piece >= ElementType::LuckyBag_0 && piece <= ElementType::LuckyBag_4; }
std::string BagKey(Pos cell) { return fmt::format("{}_{}", cell.y, cell.x); }

auto At(Pos cell) {
    return [cell](const auto& record) { return Same(record.Position, cell); };
}

struct LuckyBagConfigTarget {
    FIELDS(LuckyBagConfigTarget, engine::Record, target)
    std::vector<LuckyBagConfig> target;
};
struct LuckyBagConfigWrap {
    FIELDS(LuckyBagConfigWrap, engine::Record, keys, values)
    std::vector<std::string> keys, values;
};

// Must run after each change of the dictionary, or the text keeps the old bags. Keys and values
// match by index, and each value is itself a JSON text inside the outer one.
void WriteBags(BoardData& board) {
    LuckyBagConfigWrap wrap;
    for (const auto& [key, things] : board.luckyBagConfigDic) {
        wrap.keys.push_back(key);
        wrap.values.push_back(engine::WriteRecord(LuckyBagConfigTarget{things}).ToJson());
    }
    board.luckyBagConfigDicString = wrap.keys.empty() ? "" : engine::WriteRecord(wrap).ToJson();
}

// Position is the top left corner and rows count upwards, so the curtain hangs towards smaller y:
// from (2, 5) with width 3 and length 2 it covers x 2 to 4 in rows 5 and 4. Negative codes are
// left alone, and a cell is toggled only if it is not yet in the wanted state.
void Draw(BoardData& board, const CurtainsData& curtain, bool closed) {
    for (int y = curtain.Position.y; y > curtain.Position.y - curtain.Lenth; --y)
        for (int x = curtain.Position.x; x < curtain.Position.x + curtain.Width; ++x)
            if (int& code = board.map[board.IndexOf(y, x)];
                code >= 0 && CellCode::Holds(code, ElementType::Curtain) != closed)
                code = CellCode::Toggle(code, ElementType::Curtain);
}

// The numbers 3, 2, 4, 10 make a curtain of 3 columns and 2 rows that has 10 at index 4 of
// TargetDatas1; a second pair would go to TargetDatas2. Without numbers only the old curtain is
// removed.
std::string SetCurtain(BoardData& board, Pos cell, std::span<const int> numbers) {
    const int goals = int(engine::MembersOf<CollectElemTypeIndex>().size());
    CurtainsData curtain{cell};
    if (!numbers.empty()) {
        if (numbers.size() != 4 && numbers.size() != 6) return "A curtain needs columns, rows, a goal and its count.";
        curtain.Width = numbers[0];
        curtain.Lenth = numbers[1];
        // Row y has y + 1 rows from itself down to row 0, so a curtain that starts in row 3 may be
        // at most 4 long.
        if (curtain.Width < 1 || curtain.Lenth < 1 || cell.x + curtain.Width > board.width ||
            curtain.Lenth > cell.y + 1)
            return "The curtain does not fit the board.";
        curtain.TargetDatas1.resize(goals);
        curtain.TargetDatas2.resize(goals);
        for (size_t i = 2; i < numbers.size(); i += 2) {
            if (numbers[i] < 0 || numbers[i] >= goals) return fmt::format("There is no goal {}.", numbers[i]);
            (i == 2 ? curtain.TargetDatas1 : curtain.TargetDatas2)[numbers[i]] = numbers[i + 1];
        }
    }
    auto& all = board.curtainsDatas;
    // The old curtain goes only after the new numbers have passed, so a refusal leaves the board
    // as it was. It must be wiped from the map before its record, which knows its size, is erased.
    if (const auto old = std::ranges::find_if(all, At(cell)); old != all.end()) {
        Draw(board, *old, false);
        all.erase(old);
    }
    if (!numbers.empty()) Draw(board, all.emplace_back(curtain), true);
    // Numbers follow the place in the list, so removing one curtain moves the later ones down.
    for (size_t i = 0; i < all.size(); ++i) all[i].Number = int(i) + 1;
    return {};
}
}  // namespace

BoardData BoardDraft::CreateEmptyBoard(int width, int height) {
    Log::Debug("CreateEmptyBoard");
    // Sides outside 1 to 64 are pulled to the nearest limit, so the map has at least one cell.
    BoardData board{.width = std::clamp(width, 1, largestSide), .height = std::clamp(height, 1, largestSide)};
    board.map.assign(size_t(board.width) * board.height, 0);
    board.IceCubeMap = board.map;
    return board;
}

void BoardDraft::ToggleWall(BoardData& board, Pos cell, int side) {
    // Boards may come with too few wall entries, and entries with too few digits; both are filled
    // up with zeros before a digit is touched.
    board.wallMap.resize(board.map.size(), "0000");
    const auto digit = [&](Pos at, int on) -> char& {
        std::string& walls = board.wallMap[board.IndexOf(at.y, at.x)];
        walls.resize(4, '0');
        return walls[on];
    };
    const char now = digit(cell, side) = digit(cell, side) > '0' ? '0' : '1';
    constexpr Pos steps[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};  // the neighbour has it on its opposite side
    const Pos near{cell.x + steps[side].x, cell.y + steps[side].y};
    // Sides come in the pairs 0 and 1, 2 and 3, so side ^ 1 is the opposite one: a wall on side 2
    // of (4, 3) is also side 3 of (3, 3). The neighbour takes the new value instead of being
    // toggled, so both agree afterwards even if they differed before.
    if (board.Has(near.y, near.x)) digit(near, side ^ 1) = now;
}

void BoardDraft::NextIceCube(BoardData& board, Pos cell) {
    int& cube = board.IceCubeMap[board.IndexOf(cell.y, cell.x)];
    cube = !cube ? ElementType::IceCube_0 : cube == ElementType::IceCube_0 ? ElementType::IceCube_1 : 0;
}

void BoardDraft::ToggleRingTarget(BoardData& board, Pos cell) {
    if (!std::erase_if(board.ringPositions, At(cell))) board.ringPositions.push_back({cell});
}

// The top layer is asked first, then the middle one, and a curtain is what remains. In each case
// the old record is removed before a new one is added, so a cell never gathers two.
std::string BoardDraft::SetRecord(BoardData& board, Pos cell, std::span<const int> numbers) {
    const int middle = PieceAt(board, cell, CellLayer::Middle), top = PieceAt(board, cell, CellLayer::Top);
    const std::vector<int> all(numbers.begin(), numbers.end());
    if (top == ElementType::Petard) {
        std::erase_if(board.petradDatas, At(cell));
        if (!all.empty()) board.petradDatas.push_back({cell, all});
    } else if (top == ElementType::ColorBottle) {
        std::erase_if(board.colorBottleDatas, At(cell));
        if (!all.empty()) board.colorBottleDatas.push_back({cell, all});
    } else if (IsCar(middle)) {
        board.carList.resize(7);
        // The last digit of the code picks the entry, 3 for entry 2, so cars with the same last
        // digit share one count.
        board.carList[middle % 10 - 1] = all.empty() ? 0 : all.front();
    } else if (IsBag(middle)) {
        // Checked before the erase, so an odd number of values leaves the bag as it was. The
        // values 3, 5, 1, 2 become the two entries 3 to 5 and 1 to 2.
        if (all.size() % 2) return "A bag needs pairs of least and most.";
        board.luckyBagConfigDic.erase(BagKey(cell));
        for (size_t i = 0; i < all.size(); i += 2)
            board.luckyBagConfigDic[BagKey(cell)].push_back({.min = all[i], .max = all[i + 1]});
        WriteBags(board);
    } else {
        return SetCurtain(board, cell, numbers);
    }
    return {};
}

std::vector<int> BoardDraft::RecordAt(const BoardData& board, Pos cell) {
    if (const auto it = std::ranges::find_if(board.petradDatas, At(cell)); it != board.petradDatas.end())
        return it->PointDtas;
    if (const auto it = std::ranges::find_if(board.colorBottleDatas, At(cell)); it != board.colorBottleDatas.end())
        return it->PointDatas;
    std::vector<int> numbers;
    // The list may be shorter than the seven entries that SetRecord makes, so its length is tested
    // first.
    if (const int car = PieceAt(board, cell, CellLayer::Middle); IsCar(car) && car % 10 <= int(board.carList.size()))
        numbers = {board.carList[car % 10 - 1]};
    if (const auto bag = board.luckyBagConfigDic.find(BagKey(cell)); bag != board.luckyBagConfigDic.end())
        for (const LuckyBagConfig& thing : bag->second) numbers.insert(numbers.end(), {thing.min, thing.max});
    if (const auto it = std::ranges::find_if(board.curtainsDatas, At(cell)); it != board.curtainsDatas.end()) {
        numbers = {it->Width, it->Lenth};
        // Goals with a count of 0 are left out, which turns the full lists back into the short
        // pairs that SetCurtain takes.
        for (const auto* targets : {&it->TargetDatas1, &it->TargetDatas2})
            for (int goal = 0; goal < int(targets->size()); ++goal)
                if ((*targets)[goal] > 0) numbers.insert(numbers.end(), {goal, (*targets)[goal]});
    }
    return numbers;
}

void BoardDraft::Finish(BoardData& board) {
    for (Area& area : board.areaList) {
        if (Same(area.start, nowhere) || Same(area.end, nowhere)) continue;  // the checks refuse it
        // Each axis is put right by itself: start (5, 2) and end (1, 6) become start (1, 6) and
        // end (5, 2), because the top has the larger y.
        if (area.start.x > area.end.x) std::swap(area.start.x, area.end.x);
        if (area.start.y < area.end.y) std::swap(area.start.y, area.end.y);
    }
    const auto lacks = [&](int piece) {
        return [&, piece](const auto& record) { return PieceAt(board, record.Position, CellLayer::Top) != piece; };
    };
    std::erase_if(board.petradDatas, lacks(ElementType::Petard));
    std::erase_if(board.colorBottleDatas, lacks(ElementType::ColorBottle));
}

}  // namespace Match3Core
