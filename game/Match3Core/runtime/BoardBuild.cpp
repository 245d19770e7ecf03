#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/IceCube.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/CellCode.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceTable.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

/// How a level's record becomes a board.

namespace {
constexpr int hole = -1;

Direction DirectionTo(const Cell& from, const Cell& to) {
    if (to.row != from.row) return to.row > from.row ? Direction::Up : Direction::Down;
    return to.col > from.col ? Direction::Right : Direction::Left;
}
}  // namespace

void Board::Create() {
    const auto& weights = Match3Logic::Instance()->GetProbabilityList();
    for (size_t i = 0; i < weights.size(); ++i)
        if (weights[i] > 0) colorList.push_back(int(i) + 1);

    int played = 0;
    for (Cell& cell : cells_) {
        const int code = data.map[data.IndexOf(cell.row, cell.col)];
        cell.empty = code < 0;
        cell.isPort = code < hole;
        cell.isShown = IsInAnyArea(cell.row, cell.col);
        played += code >= 0;
        for (Direction side : {Direction::Down, Direction::Up, Direction::Left, Direction::Right})
            if (Cell* next = GetCell(cell.position() + StepOf(side))) cell.surroundCell.push_back(next);
    }
    TargetTool::SetCellCountToTarget(played);
    LinkPaths();
    PlaceWalls();
    PlacePieces();
    LinkRings();
    for (Cell& cell : cells_) cell.Init();
    QueueOutside();
    Match3Logic::Instance()->EnsureMove(*this);
}

void Board::LinkPaths() {
    for (const Path& path : data.pathList) {
        std::vector<Cell*> way;
        for (const Pos& at : path.v) way.push_back(&At(at.y, at.x));
        // Pieces enter and rest on cells that are played.
        while (!way.empty() && way.back()->empty) way.pop_back();
        way.erase(way.begin(), std::find_if(way.begin(), way.end(), [](const Cell* cell) { return !cell->empty; }));
        if (way.empty()) continue;
        way.front()->isHead = way.back()->isTail = true;
        HeadCellCollect.push_back(way.front());
        for (size_t i = 0; i < way.size(); ++i) {
            Cell& cell = *way[i];
            cell.NextCell = i + 1 < way.size() ? way[i + 1] : nullptr;
            cell.PreCell = i > 0 ? way[i - 1] : nullptr;
            const bool goesOn = cell.NextCell && GetHaveElementAndCellTool::CellsIsNeighbor(cell, *cell.NextCell);
            const bool comesFrom = cell.PreCell && GetHaveElementAndCellTool::CellsIsNeighbor(cell, *cell.PreCell);
            cell.isPortalEnter = cell.NextCell && !goesOn;
            cell.isPortalExit = cell.PreCell && !comesFrom;
            cell.pathDirection = goesOn      ? DirectionTo(cell, *cell.NextCell)
                                 : comesFrom ? cell.PreCell->pathDirection
                                             : Direction::Down;
            cell.previousDirection =
                comesFrom ? DirectionTo(cell, *cell.PreCell) : GetOppositeDirection(cell.pathDirection);
        }
    }
}

void Board::PlaceWalls() {
    if (data.wallMap.empty()) return;
    constexpr Direction sides[] = {Direction::Up, Direction::Down, Direction::Left, Direction::Right};
    for (Cell& cell : cells_) {
        const std::string& walls = data.wallMap[data.IndexOf(cell.row, cell.col)];
        for (size_t i = 0; i < std::min<size_t>(4, walls.size()); ++i)
            if (walls[i] > '0' && walls[i] <= '9') cell.SetWall(sides[i], true);
    }
}

// --- pieces ---

void Board::PlacePieces() {
    // Fixed pieces first, so that random colours see them.
    for (bool fixed : {true, false})
        for (Cell& cell : cells_) {
            const int code = data.map[data.IndexOf(cell.row, cell.col)];
            if (code != hole && (code % 100 != 0) == fixed) PlaceLayers(cell, code);
        }
    if (data.IceCubeMap.empty()) return;
    for (Cell& cell : cells_)
        if (const int ice = data.IceCubeMap[data.IndexOf(cell.row, cell.col)]; ice > 0 && cell.element)
            cell.element->AddFlag(MakeIceCube(ice));
}

void Board::PlaceLayers(Cell& cell, int code) {
    const auto make = [&](int type) {
        return type ? ElementGenerator::Create(*this, ElementType(type), cell.row, cell.col, false, false)
                    : Ref<Element>();
    };
    if (code < 0) {  // a port
        if (PieceTable::Get().Find(code)) cell.SetElement(make(code));
        return;
    }
    const auto in = [&](CellLayer layer) { return CellCode::PieceIn(code, layer); };
    cell.lastElement = make(in(CellLayer::Last) + in(CellLayer::First));
    cell.bottomElement = make(in(CellLayer::Bottom));
    cell.topElement = make(in(CellLayer::Top));
    const int middle = in(CellLayer::Middle);
    const Ref<Element> piece = make(middle ? middle : int(GetHaveElementAndCellTool::GetRandomColorInBoard()));
    if (!piece) return;
    cell.SetElement(piece);
    if (piece->IsStandard() && IsInCurrentArea(cell.row, cell.col) && RemoveMatchTool::HasMatch(*this, *piece, true))
        Recolor(cell, colorList);
}

// --- belts and the ways of walkers ---

namespace {
/// Turns the picture of a track, which leads to the left and, where it bends, comes from below.
struct Track {
    Direction from, to;
    float angle;
    engine::Vec3 scale;
};
constexpr float quarter = 90;
const Track bends[] = {
    {Direction::Right, Direction::Up, -quarter, {1, 1, 1}},
    {Direction::Left, Direction::Up, -quarter, {1, -1, 1}},
    {Direction::Right, Direction::Down, -quarter, {-1, 1, 1}},
    {Direction::Left, Direction::Down, quarter, {1, 1, 1}},
    {Direction::Up, Direction::Left, 0, {1, 1, 1}},
    {Direction::Down, Direction::Left, 0, {1, -1, 1}},
    {Direction::Up, Direction::Right, 0, {-1, 1, 1}},
    {Direction::Down, Direction::Right, 0, {-1, -1, 1}},
};

void PlaceTrack(Cell& cell, ElementType straight, ElementType bend, Direction from, Direction to) {
    if (cell.empty) return;
    const Ref<Element> track = cell.InsertBottomElement(from == to ? straight : bend);
    if (!track) return;
    if (from == to) {
        track->angle = to == Direction::Up      ? -quarter
                       : to == Direction::Down  ? quarter
                       : to == Direction::Right ? 2 * quarter
                                                : 0;
        return;
    }
    for (const Track& turn : bends)
        if (turn.from == from && turn.to == to) {
            track->angle = turn.angle;
            track->scale = turn.scale;
        }
}

/// The canal on which a walker goes, from its first cell to its house.
void PlaceLake(Cell& cell, bool isFirst, bool isLast) {
    if (cell.empty) return;
    const Direction from = cell.catPrePathDirection, to = cell.catPathDirection;
    const Ref<Element> canal = cell.InsertBottomElement(from == to ? ElementType::CatBian : ElementType::CatJiao);
    if (!canal) return;
    constexpr const char* ends[] = {"match3/SwanLakeEndpointLeft", "match3/SwanLakeEndpointRight",
                                    "match3/SwanLakeEndpointUp", "match3/SwanLakeEndpointDown"};
    // A bend is named by where the walker goes up or down, and then aside, or the other way round.
    constexpr const char* bends[4][4] = {{nullptr, nullptr, "match3/SwanLakeDownRight", "match3/SwanLakeUpRight"},
                                         {nullptr, nullptr, "match3/SwanLakeDownLeft", "match3/SwanLakeUpLeft"},
                                         {"match3/SwanLakeUpLeft", "match3/SwanLakeUpRight", nullptr, nullptr},
                                         {"match3/SwanLakeDownLeft", "match3/SwanLakeDownRight", nullptr, nullptr}};
    if (isFirst)
        canal->sprite = ends[int(to)];
    else if (isLast)
        canal->sprite = ends[int(GetOppositeDirection(from))];
    else if (from == to)
        canal->sprite = to <= Direction::Right ? "match3/SwanLakeHorizontal" : "match3/SwanLakeVertical";
    else
        canal->sprite = bends[int(from)][int(to)];
}
}  // namespace

void Board::LinkRings() {
    const auto ringOf = [&](const Path& path) {
        std::vector<Cell*> ring;
        for (const Pos& at : path.v) ring.push_back(&At(at.y, at.x));
        return ring;
    };
    const auto link = [](const std::vector<Cell*>& ring, auto&& visit) {
        for (size_t i = 0; i < ring.size(); ++i)
            visit(*ring[i], *ring[(i + 1) % ring.size()], *ring[(i + ring.size() - 1) % ring.size()]);
    };
    for (const Path& path : data.transporterPathList) {
        const auto& belt = transporterCellDic.emplace_back(ringOf(path));
        link(belt, [](Cell& cell, Cell& next, Cell& previous) {
            cell.TransNextCell = &next;
            cell.TransPreCell = &previous;
            cell.transPathDirection = DirectionTo(cell, next);
            cell.transPrePathDirection = DirectionTo(previous, cell);
            PlaceTrack(cell, ElementType::TransporterBian, ElementType::TransporterJiao, cell.transPrePathDirection,
                       cell.transPathDirection);
        });
    }
    for (const Path& path : data.catPathList) {
        const auto& way = catCellDic.emplace_back(ringOf(path));
        link(way, [&](Cell& cell, Cell& next, Cell& previous) {
            cell.CatNextCell = &next;
            cell.CatPreCell = &previous;
            cell.catPathDirection = &cell == way.back() ? DirectionTo(previous, cell) : DirectionTo(cell, next);
            cell.catPrePathDirection = &cell == way.front() ? cell.catPathDirection : DirectionTo(previous, cell);
            PlaceLake(cell, &cell == way.front(), &cell == way.back());
        });
        FishCellDic.push_back(way.front()->InsertStandardElement(ElementType::Fish));
        if (way.size() > 1) way.back()->InsertStandardElement(ElementType::Cat);
    }
}

/// What lies outside the area and could fall will come into it later.
void Board::QueueOutside() {
    for (const Cell& cell : cells_) {
        if (!cell.isShown || !cell.element || cell.Blocked() || cell.element->IsNoInit() ||
            IsInCurrentArea(cell.row, cell.col))
            continue;
        const bool beside = cell.row >= levelRowStart && cell.row <= levelRowEnd;
        preDropElementTypes[beside ? cell.row : cell.col].push_back(cell.element->type);
    }
}

}  // namespace Match3Core
