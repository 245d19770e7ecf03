/*
 * Decides whether a piece belongs to a match and posts the removal of its group. RemoveMatch tests
 * the piece, measures its MatchShape, then may hand over to a better centre or start Later, which
 * waits for moving pieces and calls it again. A plain match leaves as a removal list, while one
 * that makes a special piece goes through Merge, which adds the flight into the centre.
 * RemoveMatchCheck only measures. Removals are posted as logic messages rather than carried out
 * here.
 */
#include <array>

#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/MatchShape.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core {

using engine::Ref;

namespace {
/// Asks again for the match of a piece once all its pieces have stopped, or as soon as one of them is gone.
engine::Routine Later(Board& board, Ref<Element> start, engine::RecycledList<std::pair<Cell*, Ref<Element>>> group) {
    // Gone also means that the cell now holds another piece, which is why each piece is kept
    // together with the cell it had when the wait began.
    const auto isOver = [&] {
        bool still = true;
        for (const auto& [cell, piece] : group) {
            if (!piece || piece->removed || !(cell->element == piece)) return true;
            // The loop goes on past a moving piece, because a later one that is gone ends the wait
            // at once.
            still &= !piece->moving();
        }
        return still;
    };
    // A frame passes before the first test, so RemoveMatch is not asked again within the call that
    // started the wait.
    do co_await engine::NextFrame();
    while (!isOver());
    for (const auto& [cell, piece] : group) piece->isWaitForMatch = false;
    // The shape is measured afresh, so this may end in a different match, in none, or in another
    // wait.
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
    // The centre is the entry with ChangeToBomb set, so it does not fly to itself. The loop has to
    // run before the list is moved into the logic message.
    for (const ElementRemoveInfo& hit : message.list)
        if (hit.ChangeToBomb == ElementType::None && !hit.cell->Blocked())
            RenderManager::AddMessageToRenderList(
                RenderMessageType::CreateOneMoveToBomb,
                Payload::CreateOneMoveToBomb{message.board, hit.cell->element, centre->position, flight});
    // The effect starts shortly before the pieces arrive: a flight of 0.5 s would start it after
    // 0.3 s.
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
    if (!element || element->IsCanMatch() || !element->IsStill() || !board.IsInCurrentArea(element->row, element->col))
        return ElementType::None;
    if (element->type == ElementType::Jewel) {
        const Cell& cell = *element->GetCurrentCell();
        if (!cell.isTail || !cell.HaveJewel() || element->IsIceCube()) return ElementType::None;
        CollectJewel(board, element);
        return ElementType::Jewel;
    }
    if (!element->IsStandard()) return ElementType::None;

    const MatchShape shape(board, *element, false);
    if (shape.type == ElementType::None) return shape.type;
    const MatchGroup group = shape.Pieces();

    // Another piece of the group may be the centre of something better.
    if (shape.type != ElementType::ColorBomb) {
        // Each piece is compared with the shape of the first one, not with the best so far, so of
        // several better centres the last in the group is taken. The new call repeats all checks
        // from that piece.
        Element* centre = element.Get();
        for (Element* piece : group)
            if (MatchShape(board, *piece, false).Class() > shape.type) centre = piece;
        if (!(element == centre)) return RemoveMatch(board, centre);
    }

    // The piece itself is still, but others of its group may not be. Nothing is counted or posted
    // until they stop, and None tells the caller that no match has happened yet.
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
    // These two shapes pass grass from any run to the whole group. In other shapes a piece gets it
    // only from its own run of three or more, and the centre from any. With grass in the row of an
    // L, the pieces found only in its column go without.
    const bool wholeSpreads = shape.type == ElementType::FlyBomb || shape.type == ElementType::AreaBomb;
    const auto isIn = [](const MatchGroup& run, Element* piece) { return run.size() >= 3 && run.Has(piece); };

    RemoveElementListMessage message{.board = &board};
    message.list.reserve(group.size());
    const bool merges = shape.type != ElementType::Standard_0;
    // Pieces of a merge get no removal animation, since they fly into the centre instead. Marking
    // them as moving makes a later match that includes them wait.
    const auto add = [&](Element* piece) {
        const bool isCentre = merges && element == piece;
        const bool grass = wholeSpreads || isCentre ? anyGrass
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
    if (merges) {
        element->scale = engine::Vec3(1);
        add(element.Get());  // the centre comes first
    }
    // Pieces of the square are listed ahead of the rest of the group. The centre is skipped below
    // because it has already been added.
    MatchGroup others = shape.square;
    others.Add(group);
    for (Element* piece : others)
        if (!merges || !(element == piece)) add(piece);
    if (merges)
        Merge(element, {std::move(message.list), &board});
    else
        DealElementTool::RemoveElementList(std::move(message));
    return shape.type;
}

// Changes neither pieces nor counters, and must stay so: the shuffle calls it while two cells are
// exchanged only for a trial. It takes the type from Class() and the matching pieces, where
// RemoveMatch goes by shape.type.
RemoveCheckInfo RemoveMatchTool::RemoveMatchCheck(Board& board, Element& elem, bool isAllArea) {
    const MatchShape shape(board, elem, isAllArea);
    const MatchGroup pieces = shape.PiecesOfClass(elem);
    RemoveCheckInfo match{
        .type = shape.Class(), .board = &board, .list = {pieces.begin(), pieces.end()}, .owner = &elem};
    for (const Element* piece : pieces) match.totalWeight += piece->GetWeight();
    return match;
}

}  // namespace Match3Core
