#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "game/match3_classic/game/BoardShow.h"

namespace QzMatch3 {

/// The sets of effects that an experiment chooses from.
ENUM(AbTestVariant, int, Normal, CandyType, CandyAnimType, BurriedTest, BarryChipTest)

/// Makes the effects of a board below its object, whose space is the board's.
class Match3Particles : public engine::Component {
public:
    /// Gives an effect the colour of its piece. A part whose name has "_itemcolor_red" shows for red alone; one whose
    /// name ends with "ignore" keeps its own colours.
    struct ItemColorModifier {
        FIELDS(ItemColorModifier, engine::Record, itemColor, modifyColor, colorMin, colorMax)
        ItemColor itemColor = ItemColor::Red;
        bool modifyColor = false;
        engine::Color colorMin, colorMax;

        void Apply(engine::Object& effect) const;
    };
    struct PieceCreatorPool {
        FIELDS(PieceCreatorPool, engine::Record, type, abTestVariant, abTestVariantsList, chipTypeList, levelList,
               itemColorModifiers, effect, size, shards, tint)
        PositionType type{};
        AbTestVariant abTestVariant = AbTestVariant::Normal;
        std::vector<AbTestVariant> abTestVariantsList;  // for which it is meant as well
        std::vector<ChipType> chipTypeList;             // that it serves; a request may name none
        std::vector<int> levelList;
        std::vector<ItemColorModifier> itemColorModifiers;
        std::string effect;  // a layout below effects/
        float size = 1;
        engine::Ref<engine::Sprite> shards;  // of its part Shards
        engine::Color tint;                  // of its other parts

        bool IsAcceptableForVariant(AbTestVariant variant) const;
        const ItemColorModifier* GetModifier(ItemColor color) const;
    };
    /// "config/ClassicEffects.json". Of several entries that fit, the last is taken.
    struct Effects : engine::Asset {
        FIELDS(Effects, engine::Record, pieceCreatorPools)
        std::vector<PieceCreatorPool> pieceCreatorPools;
    };

    FIELDS(Match3Particles, engine::Component, disableParticles, effects)
    bool disableParticles = false;
    engine::Ref<Effects> effects;

    // Each answers the effect, which ends by itself; none when there is none for it.
    engine::Ref<engine::Object> CreateParticles(const ParticlesRequest& request);
    engine::Ref<engine::Object> CreateParticlesWorld(engine::Vec3 worldPosition, PositionType type, ChipType chipType,
                                                     ItemColor itemColor);

    /// Those of the running variant first, then the normal ones.
    std::vector<const PieceCreatorPool*> GetPoolsForPositionType(PositionType type) const;
    const PieceCreatorPool* GetPool(PositionType type) const;
    const PieceCreatorPool* GetPool(PositionType type, ChipType chipType) const;
    const PieceCreatorPool* GetPool(PositionType type, ChipType chipType, int level) const;

private:
    /// A request that names no kind takes any.
    const PieceCreatorPool* FindPool(const ParticlesRequest& request) const;
};

}  // namespace QzMatch3
