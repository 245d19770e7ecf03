#include <array>

#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core {

using engine::Ref;

namespace {
/// Pieces in their order, each once. A match never has more than two runs and a square.
class Group {
public:
    void Add(Element* piece) {
        if (std::find(begin(), end(), piece) == end()) pieces_[size_++] = piece;
    }
    void Add(const Group& others) {
        for (Element* piece : others) Add(piece);
    }
    void SortFromTop() {
        const auto isHigher = [](const Element* one, const Element* two) { return one->CompareTo(*two) < 0; };
        if (size_ > 2) std::sort(pieces_.begin(), pieces_.begin() + size_, isHigher);
    }
    int size() const { return size_; }
    Element* const* begin() const { return pieces_.data(); }
    Element* const* end() const { return pieces_.data() + size_; }
    bool HaveGrass() const {
        return std::any_of(begin(), end(), [](const Element* piece) { return piece->GetCurrentCell()->isHavaGrass; });
    }

private:
    std::array<Element*, 24> pieces_;
    int size_ = 0;
};

constexpr int reach = 4;  // cells looked at in each direction

bool IsOnBoard(const Board& board, int row, int col, bool isAllArea) {
    return isAllArea ? row >= 0 && row < board.MaxRow && col >= 0 && col < board.MaxCol
                     : board.IsInCurrentArea(row, col);
}

/// The piece there, when it matches that colour.
Element* Matching(Board& board, int row, int col, int color, bool isAllArea) {
    if (!IsOnBoard(board, row, col, isAllArea)) return nullptr;
    const Cell& cell = board.At(row, col);
    Element* piece = cell.element.Get();
    return piece && !cell.IsHaveCurtain && piece->color == color && !piece->removed && !piece->isWaitForMatch ? piece
                                                                                                              : nullptr;
}

/// The pieces of one colour in line with a piece, from the first end to the other.
Group Run(Board& board, Element& piece, Direction first, bool isAllArea) {
    Group run;
    if (!piece.IsStandard() || piece.color < 1 || piece.color > 7 || piece.removed || piece.isWaitForMatch) return run;
    if (board.At(piece.row, piece.col).HaveHoney() || board.At(piece.row, piece.col).IsHaveCurtain) return run;
    const auto scan = [&](IntVector2 step) {
        for (int i = 1; i <= reach; ++i) {
            const int row = piece.row + step.y * i, col = piece.col + step.x * i;
            Element* next = Matching(board, row, col, piece.color, isAllArea);
            if (!next || board.At(row, col).HaveHoney()) break;
            run.Add(next);
        }
    };
    scan(StepOf(first));
    run.Add(&piece);
    scan(-StepOf(first));
    return run;
}
Group CalVertical(Board& board, Element& piece, bool isAllArea) {
    Group run = Run(board, piece, Direction::Up, isAllArea);
    run.SortFromTop();
    return run;
}
Group CalHorizontal(Board& board, Element& piece, bool isAllArea) {
    return Run(board, piece, Direction::Left, isAllArea);
}

/// The other three of the first 2 x 2 block that the piece belongs to.
Group FindFlyBomb(Board& board, Element& piece, bool isAllArea) {
    const auto at = [&](int up, int right) -> Element* {
        const int row = piece.row + up, col = piece.col + right;
        Element* other = Matching(board, row, col, piece.color, isAllArea);
        if (!other) return nullptr;
        const Cell& cell = board.At(row, col);
        return !cell.Blocked() || cell.HaveBramble() ? other : nullptr;
    };
    Group square;
    if (!piece.IsStandard()) return square;
    for (auto [up, right] : {std::pair{1, -1}, {1, 1}, {-1, -1}, {-1, 1}}) {
        Element *vertical = at(up, 0), *horizontal = at(0, right), *diagonal = at(up, right);
        if (!vertical || !horizontal || !diagonal) continue;
        square.Add(vertical);
        square.Add(horizontal);
        square.Add(diagonal);
        break;
    }
    return square;
}

struct Shape {
    Group vertical, horizontal, square;
    ElementType type = ElementType::None;

    Shape(Board& board, Element& piece, bool isAllArea)
        : vertical(CalVertical(board, piece, isAllArea)), horizontal(CalHorizontal(board, piece, isAllArea)) {
        const int v = vertical.size(), h = horizontal.size();
        if (v >= 5 || h >= 5)
            type = ElementType::ColorBomb;
        else if (v >= 3 && h >= 3)
            type = ElementType::AreaBomb;
        else if (v == 4)
            type = ElementType::HorizontalBomb;
        else if (h == 4)
            type = ElementType::VerticalBomb;
        else if (h >= 2 && v >= 2 && (square = FindFlyBomb(board, piece, isAllArea)).size())
            type = ElementType::FlyBomb;
        else if (v == 3 || h == 3)
            type = ElementType::Standard_0;
    }
    /// What a look without consequences takes it for: two runs of four count as a rocket there.
    ElementType Class() const {
        return vertical.size() == 4 && horizontal.size() == 4 ? ElementType::VerticalBomb : type;
    }
    Group Pieces() const {
        Group all;
        if (type == ElementType::FlyBomb || vertical.size() >= 3) all.Add(vertical);
        if (type == ElementType::FlyBomb || horizontal.size() >= 3) all.Add(horizontal);
        all.Add(square);
        return all;
    }
};

/// Asks again for the match of a piece once all its pieces have stopped, or as soon as one of them is gone.
engine::Routine Later(Board& board, Ref<Element> start, engine::RecycledList<std::pair<Cell*, Ref<Element>>> group) {
    const auto isOver = [&] {
        bool still = true;
        for (const auto& [cell, piece] : group) {
            if (!piece || piece->removed || !(cell->element == piece)) return true;
            still &= !piece->moving();
        }
        return still;
    };
    do co_await engine::NextFrame();
    while (!isOver());
    for (const auto& [cell, piece] : group) piece->isWaitForMatch = false;
    if (start) RemoveMatchTool::RemoveMatch(board, start);
}

void ShowMix(const Payload::MixElement& message) {
    PlaySound("boosters_build");
    ShowEffect(PoolType::Mix, *message.parent->board, message.parent->position, 3);
}

/// The others fly into the centre, which becomes a special piece.
void Merge(const Ref<Element>& centre, RemoveElementListToBombMessage message) {
    UpdateManager& clock = UpdateManager::Instance();
    const float flight = Tuning().CreateBombSpeed;
    for (const ElementRemoveInfo& hit : message.list)
        if (hit.ChangeToBomb == ElementType::None && !hit.cell->Blocked())
            RenderManager::AddMessageToRenderList(
                RenderMessageType::CreateOneMoveToBomb,
                Payload::CreateOneMoveToBomb{message.board, hit.cell->element, centre->position, flight});
    if (RenderManager::Instance().shown)
        clock.AddTimer(flight - 0.2f, [centre] {
            RenderManager::AddMessageToRenderList(RenderMessageType::MixElement, Payload::MixElement{centre}, ShowMix);
        });
    clock.AddMessageToLogicUpdate({LogicMessageType::RemoveElementListToCreateBomb, std::move(message)});
}

void CollectJewel(Board& board, const Ref<Element>& jewel) {
    jewel->isWaitForMatch = true;  // it counts once
    Match3Logic::Instance()->canDropJewel = false;
    DealElementTool::RemoveElementList({
        .list = {{.cell = jewel->GetCurrentCell(), .showAnim = false, .delay = 0.2f, .isCollect = true}},
        .board = &board,
    });
}
}  // namespace

ElementType RemoveMatchTool::RemoveMatch(Board& board, const Ref<Element>& element) {
    if (!element || element->IsCanMatch() || element->moving() || element->removed ||
        !board.IsInCurrentArea(element->row, element->col))
        return ElementType::None;
    if (element->type == ElementType::Jewel) {
        const Cell& cell = *element->GetCurrentCell();
        if (!cell.isTail || !cell.HaveJewel()) return ElementType::None;
        CollectJewel(board, element);
        return ElementType::Jewel;
    }
    if (!element->IsStandard()) return ElementType::None;

    const Shape shape(board, *element, false);
    if (shape.type == ElementType::None) return shape.type;
    const Group group = shape.Pieces();

    // Another piece of the group may be the centre of something better.
    if (shape.type != ElementType::ColorBomb) {
        Element* centre = element.Get();
        for (Element* piece : group)
            if (Shape(board, *piece, false).Class() > shape.type) centre = piece;
        if (!(element == centre)) return RemoveMatch(board, centre);
    }

    if (std::any_of(group.begin(), group.end(), [](const Element* piece) { return piece->moving(); })) {
        engine::RecycledList<std::pair<Cell*, Ref<Element>>> waiting;
        waiting.reserve(group.size());
        for (Element* piece : group) {
            waiting.emplace_back(piece->GetCurrentCell(), piece);
            piece->isWaitForMatch = true;
        }
        UpdateManager::Instance().Start(Later(board, element, std::move(waiting)));
        return ElementType::None;
    }

    Match3Logic& logic = *Match3Logic::Instance();
    ++logic.matchNum;
    if (shape.type == ElementType::Standard_0) logic.SetNormalMatchNum(logic.NormalMatchNum() + 1);

    const bool verticalGrass = shape.vertical.HaveGrass(), horizontalGrass = shape.horizontal.HaveGrass();
    const bool anyGrass = verticalGrass || horizontalGrass || shape.square.HaveGrass();
    const bool wholeSpreads = shape.type == ElementType::FlyBomb || shape.type == ElementType::AreaBomb;
    const auto isIn = [](const Group& run, Element* piece) {
        return run.size() >= 3 && std::find(run.begin(), run.end(), piece) != run.end();
    };

    RemoveElementListMessage message{.board = &board};
    message.list.reserve(group.size());
    const bool merges = shape.type != ElementType::Standard_0;
    const auto add = [&](Element* piece) {
        const bool isCentre = merges && element == piece;
        const bool grass = wholeSpreads ? anyGrass
                                        : (isIn(shape.vertical, piece) && verticalGrass) ||
                                              (isIn(shape.horizontal, piece) && horizontalGrass);
        message.list.push_back({
            .cell = piece->GetCurrentCell(),
            .showAnim = !merges,
            .grassFlag = grass,
            .ChangeToBomb = isCentre ? shape.type : ElementType::None,
            .isCollect = true,
            .dealType = ElementDealType::Match,
        });
        if (isCentre) piece->isReadyToBomb = true;
        piece->SetMoving(true);
    };
    if (merges) add(element.Get());  // the centre comes first
    for (Element* piece : group)
        if (!merges || !(element == piece)) add(piece);
    if (merges)
        Merge(element, {std::move(message.list), &board});
    else
        DealElementTool::RemoveElementList(std::move(message));
    return shape.type;
}

MatchFound RemoveMatchTool::RemoveMatchCheck(Board& board, Element& element, bool isAllArea) {
    const Shape shape(board, element, isAllArea);
    MatchFound found{.type = shape.Class()};
    if (shape.type == ElementType::None) return found;
    const Group group = shape.Pieces();
    found.list.assign(group.begin(), group.end());
    return found;
}

bool RemoveMatchTool::HasMatch(Board& board, Element& element, bool isAllArea) {
    return Shape(board, element, isAllArea).type != ElementType::None;
}

}  // namespace Match3Core
