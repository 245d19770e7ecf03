// No car has a flat room: `--screen FlatRoom` shows one.
#pragma once
#include "engine/render/SpriteRenderer.h"
#include "game/garage/decoration/GraphicsSceneConfig.h"

/// Shows one sprite of a flat room, in the space of its parent, whose units are the artwork's pixels.
class VisualSprite : public engine::Component {
    FIELDS(VisualSprite, engine::Component)
public:
    GraphicsSceneConfig::VisualSprite visualSprite;
    engine::Ref<engine::SpriteRenderer> spriteRenderer;  // none without a sprite
    engine::Ref<engine::Object> pivotTransform, spriteTransform;

    void Init(const GraphicsSceneConfig::VisualSprite& entry);
    void ResetPositions();

    // --- the game itself calls none of these ---
    /// After an animation of the pivot.
    void ResetVisually();
};
