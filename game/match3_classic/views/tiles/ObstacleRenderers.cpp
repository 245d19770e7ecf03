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

BoardSlotsProvider LevelSlotsProvider(int minLevel) {
    return BoardSlotsProvider::OfSlots([minLevel](const Slot& slot) {
        const auto* slate = slot.GetSlotComponent<SlotColorSlate>();
        return slate && slate->blockerLevel() >= minLevel;
    });
}

BoardSlotsProvider HoleProvider() {
    return BoardSlotsProvider([](const Match3Game& game, IntVector2 position) {
        return game.board->burriedElements.ContainsPosition(position);
    });
}
}  // namespace

void LevelRendererPair::Render(const Match3Game& game) {
    if (isHidden || !renderer) return;
    if (levelProvider.Refresh(game)) {
        renderer->ShowBorder(levelProvider);
        QzUtil::SetActive(renderer, levelProvider.Count() > 0);
    }
    isHidden = levelProvider.Count() == 0;  // a board never gets what it did not begin with, so nobody need look again
}

void HiddenElementBorderRenderer::Render(const Match3Game& game) {
    if (levelRendererPairs.empty()) {
        if (useHole && holeRenderer)
            levelRendererPairs.push_back({HoleProvider(), holeRenderer});
        else
            QzUtil::Hide(holeRenderer);
        levelRendererPairs.push_back({LevelSlotsProvider(1), level1Renderer});
        levelRendererPairs.push_back({LevelSlotsProvider(2), level2Renderer});
    }
    for (LevelRendererPair& pair : levelRendererPairs) pair.Render(game);
}

void SnowCoverBorderRenderer::Render(const Match3Game& game) {
    if (!pair_) pair_ = {BoardSlotsProvider::OfSlots(&Has<SnowCover>), levelRenderer};
    pair_->Render(game);
}

BubbleSlotsBorderRenderer::BubbleSlotsBorderRenderer()
    : soapSlotsProvider(BoardSlotsProvider::OfSlots(&Has<BubblesPieceBlocker>)) {}

void BubbleSlotsBorderRenderer::Render(const Match3Game& game) {
    if (soapSlotsProvider.Refresh(game)) tilemapRenderer->ShowBorder(soapSlotsProvider);
}

CarpetSpreadBehaviour::CarpetSpreadBehaviour() : slotsProvider(BoardSlotsProvider::OfSlots(&Slot::hasCarpet)) {}

void CarpetSpreadBehaviour::RefreshCarpet(const Match3Game& game) {
    if (slotsProvider.Refresh(game)) slotsRenderer->ShowBorder(slotsProvider);
}

void OutlinedSlotsRenderer::DisplayChocolate(const Match3Game& game) {
    if (!tilesSlotsProvider.Refresh(game)) return;
    const bool isAny = tilesSlotsProvider.Count() > 0;
    QzUtil::SetActive(borderRenderer, isAny);
    QzUtil::SetActive(slotsRenderer, isAny);
    if (!isAny) return;
    for (const auto& outline : borderRenderer) outline->ShowBorderOnLevel(tilesSlotsProvider);
    for (const auto& floor : slotsRenderer) floor->ShowSlotsOnLevel(tilesSlotsProvider);
}

bool ChocolateBorderRenderer::ShouldBeRenderedForChocolate(const Slot& slot) {
    return Has<BasketBlocker>(slot) && !slot.isMoving();
}

bool ColorSlotsBorderRenderer::ShouldBeRendered(const Slot& slot) { return Has<SlotColorSlate>(slot); }

}  // namespace QzMatch3
