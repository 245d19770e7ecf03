/*
 * Declares the component that holds a board's renderers, pools and piece views together. Its
 * public references are the parts it drives; its private lists carry what must last from one frame
 * to the next. Show has to come first, since it creates the lights and subscribes to the game that
 * Follow then reads.
 */
#pragma once
#include "game/match3_classic/model/Slot.h"
#include "game/match3_classic/views/effects/Match3Particles.h"
#include "game/match3_classic/views/pieces/PieceViews.h"
#include "game/match3_classic/views/pieces/SignViews.h"
#include "game/match3_classic/views/SlotLightBehaviour.h"
#include "game/match3_classic/views/tiles/ObstacleRenderers.h"
#include "game/match3_classic/views/tiles/SlotsRendererPool.h"
#include "game/match3_classic/views/transports/Transports.h"

namespace QzMatch3 {

/// What one board is drawn with, data/classic/Board.layout. It is made anew for each board, and follows it every frame.
class BoardParts : public engine::Component {
    // Names the parts only; the private state below is built up by Show and Follow.
    FIELDS(BoardParts, engine::Component, slotsRenderer, borderRenderer, hiddenElementBorderRenderer, snowCoverRenderer,
           bubbleSlotsBorderRenderer, carpet, chocolateBorderRenderer, slotsRendererPool, pools, transports, pieces,
           particles)
public:
    engine::Ref<TilesBorderRenderer> slotsRenderer, borderRenderer;  // the floor and its frame
    engine::Ref<HiddenElementBorderRenderer> hiddenElementBorderRenderer;
    engine::Ref<SnowCoverBorderRenderer> snowCoverRenderer;
    engine::Ref<BubbleSlotsBorderRenderer> bubbleSlotsBorderRenderer;
    engine::Ref<CarpetSpreadBehaviour> carpet;
    engine::Ref<ChocolateBorderRenderer> chocolateBorderRenderer;
    engine::Ref<SlotsRendererPool> slotsRendererPool;  // of the hints' outlines
    // Lights and generator signs are created from here, below this object.
    engine::Ref<PieceCreatorPools> pools;
    engine::Ref<Transports> transports;
    engine::Ref<PieceViews> pieces;
    engine::Ref<Match3Particles> particles;

    /// Its orders count from `place`.
    void Show(Match3Game& game, engine::Sorting place);
    // Expects the same game that Show was given, as the lights and lists stem from it.
    void Follow(const Match3Game& game);

private:
    void AddLightToSlot(const Slot& slot, const LevelDefinition::SlotDefinition& definition);
    void AddBckLightToSlot(const Slot& slot);
    SlotLightBehaviour& NewLight(PieceType type);
    void AddSpecialGenerator(const Slot& slot);
    void FollowHint(const Match3Game& game);
    void FollowPieces(const Match3Game& game);
    void FollowElements(const Match3Game& game);

    // One back light and one slot light for each playing slot, filled by Show.
    std::vector<engine::Ref<SlotLightBehaviour>> lights_;
    // The cells hint_ was last drawn for, compared each frame to notice a change.
    std::vector<IntVector2> hinted_;
    // Borrowed from slotsRendererPool and returned when the hint changes; null while nothing is
    // hinted.
    engine::Ref<TilesBorderRenderer> hint_;
    // A piece is dropped from here once it no longer exists or has a slot again.
    std::vector<engine::Ref<SlotComponent>> leaving_;  // on their way out of the game
    // Watches, so that a flying piece that is over can be noticed and dropped.
    std::vector<engine::Watch> flying_;
};

}  // namespace QzMatch3
