#pragma once
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/match3_classic/views/tiles/TiledSpriteRenderer.h"
#include "game/match3_classic/views/transports/PipeBehaviour.h"

namespace QzMatch3 {

class Match3Game;

/// A straight stretch of a belt. It runs upward from its object, which stands on its first slot.
class ConveyorBeltSegment : public engine::Component {
    FIELDS(ConveyorBeltSegment, engine::Component, tiledSegment, start, end)
public:
    engine::Ref<TiledSpriteRenderer> tiledSegment;
    engine::Ref<engine::SpriteRenderer> start, end;

    void Init(int numSlots, engine::Vec2 slotSize);
    void SetTile(float tile) { tiledSegment->SetTextureOffset(-tile); }
    engine::Color GetColor() const { return tiledSegment->color; }
    void SetColor(engine::Color color) { tiledSegment->color = color; }

private:
    /// Answers half its new height.
    static float SetScaleToMatch(engine::SpriteRenderer& cap);
};

/// A belt: its stretches and, unless it is a ring, the pipes through which pieces get from its end to its beginning.
class ConveyorBeltBehaviour : public engine::Component {
    FIELDS(ConveyorBeltBehaviour, engine::Component, segmentTemplate, gateTemplate)
public:
    engine::Ref<ConveyorBeltSegment> segmentTemplate;
    engine::Ref<engine::SpriteRenderer> gateTemplate;  // marks an end whose pipe is hidden
    engine::Ref<PipeBehaviour> entrancePipe, exitPipe;
    std::vector<engine::Ref<ConveyorBeltSegment>> segments;

    void Init(const Match3Game& game, const LevelDefinition::ConveyorBelt& belt, engine::Color pipeColor);
    /// How many slots it has run.
    void SetTile(float tile);
    engine::Color GetColor() const { return segments.empty() ? engine::Color() : segments[0]->GetColor(); }
    void SetColor(engine::Color color);

private:
    void AddSegments(const Match3Game& game, const LevelDefinition::ConveyorBelt& belt);
};

}  // namespace QzMatch3
