// No car has a flat room: `--screen FlatRoom` shows one.
#include "game/garage/decoration/VisualSprite.h"

#include "engine/core/World.h"

REGISTER(VisualSprite)

using namespace engine;

// The sprite hangs below the pivot, so scaling or moving the pivot carries it along.
void VisualSprite::Init(const GraphicsSceneConfig::VisualSprite& entry) {
    visualSprite = entry;
    pivotTransform = NewObject("pivot", &GetObject());
    spriteTransform = NewObject("sprite", pivotTransform);
    if (entry.sprite) {
        spriteRenderer = spriteTransform->Add<SpriteRenderer>();
        spriteRenderer->sprite = entry.sprite;
        spriteRenderer->sortingOrder = entry.depth;
        const Vec2 bounds = entry.sprite->Bounds().size;
        // The entry's height is negative, hence the abs: 200 by -150 gives 1.33. The negated
        // comparison below also reports a NaN ratio.
        const float own = bounds.x / bounds.y, wanted = std::abs(float(entry.width()) / float(entry.height()));
        if (!(std::abs(own - wanted) <= 0.01f))
            Log::Error("{} WRONG ASPECT RATIO {} {}", entry.spriteName, own, wanted);
        // Width sets both axes, so the sprite keeps its own proportions: 200 pixels over 2 units
        // scale by 100.
        spriteTransform->SetLocalScale({Vec2(float(entry.width()) / bounds.x), 1});
    }
    ResetPositions();
}

void VisualSprite::ResetPositions() {
    const Object& room = *GetObject().Parent();
    // The pivot goes first, since moving it afterwards would drag the sprite off its place.
    pivotTransform->SetPosition(room.ToWorld(visualSprite.pivotPosition));
    spriteTransform->SetPosition(room.ToWorld(visualSprite.spritePosition()));
}

void VisualSprite::ResetVisually() {
    pivotTransform->SetLocalScale(1);
    pivotTransform->SetPosition(GetObject().ToWorld(visualSprite.pivotPosition));
}
