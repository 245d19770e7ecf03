/*
 * Turns layers of a board, such as slates, snow, bubbles, carpet and baskets, into joined shapes.
 * A provider decides which cells belong to a layer, its Refresh compares them with the last look,
 * and only a change leads to drawing. The layers differ in what happens when no cell is left: a
 * LevelRendererPair hides and stays hidden, bubbles and carpet are drawn with no cells, and an
 * OutlinedSlotsRenderer hides until cells return.
 */
#include "game/match3_classic/views/tiles/ObstacleRenderers.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/Blockers.h"
#include "game/match3_classic/model/Bubbles.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(HiddenElementBorderRenderer)
REGISTER(BubblesBoxFloorRenderer)
REGISTER(SnowCoverBorderRenderer)
REGISTER(BubbleSlotsBorderRenderer)
REGISTER(CarpetSpreadBehaviour)
REGISTER(ChocolateBorderRenderer)
REGISTER(ColorSlotsBorderRenderer)

namespace {
template <class T> bool Has(const Slot& slot) { return slot.GetSlotComponent<T>() != nullptr; }

}  // namespace

/// All cells of the elements, also those that have no slot.
class HiddenElementBorderRenderer::HoleProvider : public HiddenElementProvider {
    // Overrides the test by position, because the test by slot is of no use for a place that has
    // none.
    bool IsOccupiedAt(const Match3Game& game, IntVector2 position) const override {
        return game.board->burriedElements.ContainsPosition(position);
    }
};

// Layers include one another: a slate of level 2 counts for both minLevel 1 and 2, so wearing it
// down to 1 changes only the second shape.
class HiddenElementBorderRenderer::LevelSlotsProvider : public HiddenElementProvider {
public:
    explicit LevelSlotsProvider(int minLevel) : minLevel(minLevel) {}

private:
    bool IsOccupied(const QzMatch3::Slot& slot) const override {
        const auto* slate = slot.GetSlotComponent<SlotColorSlate>();
        return slate && slate->blockerLevel() >= minLevel;
    }
    int minLevel;
};

class SnowCoverBorderRenderer::LevelSlotsProvider : public HiddenElementProvider {
    bool IsOccupied(const QzMatch3::Slot& slot) const override { return Has<SnowCover>(slot); }
};

void LevelRendererPair::Render(const Match3Game& game) {
    // The order matters: Refresh takes note of the new cells, so it must not run while there is no
    // renderer to show them.
    if (isHidden || !renderer || !levelProvider->Refresh(game)) return;
    renderer->ShowBorder(*levelProvider);
    // Counts what Refresh has just stored. Nothing here sets isHidden back, so cells that turn up
    // later stay undrawn.
    isHidden = levelProvider->CountColoredSlates() == 0;
    QzUtil::SetActive(renderer, !isHidden);
}

void HiddenElementBorderRenderer::Render(const Match3Game& game) {
    // The pairs are made at the first call and keep their renderers; changing useHole or a
    // renderer field afterwards has no effect.
    if (levelRendererPairs.empty()) {
        if (useHole && holeRenderer)
            levelRendererPairs.push_back({std::make_shared<HoleProvider>(), holeRenderer});
        else
            QzUtil::Hide(holeRenderer);
        levelRendererPairs.push_back({std::make_shared<LevelSlotsProvider>(1), level1Renderer});
        levelRendererPairs.push_back({std::make_shared<LevelSlotsProvider>(2), level2Renderer});
    }
    for (LevelRendererPair& pair : levelRendererPairs) pair.Render(game);
}

void SnowCoverBorderRenderer::Render(const Match3Game& game) {
    // Made once, because a new pair would forget both the last look and that the layer is already
    // hidden.
    if (!pair_) pair_ = {std::make_shared<LevelSlotsProvider>(), levelRenderer};
    pair_->Render(game);
}

bool BubbleSlotsBorderRenderer::BubbleSlotsProvider::IsOccupied(const QzMatch3::Slot& slot) const {
    return Has<BubblesPieceBlocker>(slot);
}

void BubbleSlotsBorderRenderer::Render(const Match3Game& game) {
    // When the last bubble goes, that is a change too, and drawing the empty set clears the shape.
    if (soapSlotsProvider.Refresh(game)) tilemapRenderer->ShowBorder(soapSlotsProvider);
}

bool CarpetSpreadBehaviour::RendererTilesSlotsProvider::IsOccupied(const QzMatch3::Slot& slot) const {
    return slot.hasCarpet();
}

void CarpetSpreadBehaviour::RefreshCarpet(const Match3Game& game) {
    if (slotsProvider.Refresh(game)) slotsRenderer->ShowBorder(slotsProvider);
}

void OutlinedSlotsRenderer::Display(BoardSlotsProvider& cells, const Match3Game& game) {
    if (!cells.Refresh(game)) return;
    const bool isAny = cells.HasAny();
    QzUtil::SetActive(borderRenderer, isAny);
    QzUtil::SetActive(slotsRenderer, isAny);
    // The old meshes may stay as they are while hidden: the first cell to return is a change,
    // which shows the objects and draws them anew.
    if (!isAny) return;
    for (const auto& outline : borderRenderer) outline->ShowBorderOnLevel(cells);
    for (const auto& floor : slotsRenderer) floor->ShowSlotsOnLevel(cells);
}

bool ChocolateBorderRenderer::ShouldBeRenderedForChocolate(const Slot& slot) {
    // A basket leaves the shape while it moves and joins it again at rest, so both moments change
    // the cells.
    return Has<BasketBlocker>(slot) && !slot.isMoving();
}

bool ColorSlotsBorderRenderer::ShouldBeRendered(const Slot& slot) { return Has<SlotColorSlate>(slot); }

}  // namespace QzMatch3
