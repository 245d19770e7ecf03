#pragma once
#include "engine/render/SpriteRenderer.h"
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/match3_classic/views/pieces/PieceView.h"
#include "game/shared/ComponentPool.h"

// The views of what is no piece, but tells of one.
namespace QzMatch3 {

/// What flies off a chip, in its colour.
class ChipFeatherBehaviour : public PieceBehaviour {
public:
    struct FeatherColor {
        FIELDS(FeatherColor, engine::Record, itemColor, spriteRenderer, color)
        ItemColor itemColor = ItemColor::Red;
        engine::Ref<engine::SpriteRenderer> spriteRenderer;
        engine::Color color;
    };
    FIELDS(ChipFeatherBehaviour, PieceBehaviour, colors)
    std::vector<FeatherColor> colors;

    void Init(ItemColor itemColor);
    void Follow(const PieceLook& look, const SlotComponent*) override { Init(look.color); }
};

/// Hovers over a chip that a disco ball has chosen, with what that will become.
class FlyingSaucerBehaviour : public PieceBehaviour {
public:
    struct VisualStyle {
        FIELDS(VisualStyle, engine::Record, chipType, itemColor, visualItems)
        ChipType chipType = ChipType::Chip;
        ItemColor itemColor = ItemColor::Unknown;  // counts for plain chips only
        std::vector<engine::Ref<engine::Object>> visualItems;

        bool IsApplicable(ChipType kind, ItemColor color) const {
            return kind == chipType && (kind != ChipType::Chip || color == itemColor);
        }
    };
    FIELDS(FlyingSaucerBehaviour, PieceBehaviour, iconSprite, visualStyles)
    engine::Ref<engine::SpriteRenderer> iconSprite;
    std::vector<VisualStyle> visualStyles;

    void Init(ChipType chipType, ItemColor itemColor);
    void Follow(const PieceLook& look, const SlotComponent*) override { Init(look.kind, look.color); }
};

/// A slate that a level has given a picture by name.
class SlotColorSlateBehaviour : public engine::Component {
public:
    struct NamedSprite {
        FIELDS(NamedSprite, engine::Record, spriteName, sprite)
        std::string spriteName;
        engine::Ref<engine::SpriteRenderer> sprite;
    };
    FIELDS(SlotColorSlateBehaviour, engine::Component, sprites, Init)
    std::vector<NamedSprite> sprites;

    void Init(const std::string& spriteName);
};

/// Before a slot where other pieces enter than elsewhere stand these, side by side.
class SpecialGeneratorBehaviour : public engine::Component {
    FIELDS(SpecialGeneratorBehaviour, engine::Component, pool, availableSize)
public:
    ComponentPool pool;
    float availableSize = 0.9f;

    void Init(const GeneratorSlotSettings& settings);
};

}  // namespace QzMatch3
