#pragma once
#include "game/match3_classic/game/PieceType.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

class Chip;

/// Says which template shows which pieces. A designer may give a kind, or one colour of it, a template of its own.
class PieceCreatorPool : public engine::Component {
    FIELDS(PieceCreatorPool, engine::Component, type, chipTypeList, itemColorList, pool, spares)
public:
    PieceType type = PieceType::Chip;
    std::vector<ChipType> chipTypeList;  // empty: its family has one look only
    std::vector<ItemColor> itemColorList;
    ComponentPool pool;
    int spares = 0;  // are made with a board, beside those it begins with: to make one costs time in play
};

/// The pools of a board, which stand below its object. The first one that fits is taken; null when none does.
class PieceCreatorPools : public engine::Component {
    FIELDS(PieceCreatorPools, engine::Component)
public:
    std::vector<engine::Ref<PieceCreatorPool>> pieceCreatorPools;

    ComponentPool* GetPool(PieceType type) const;
    ComponentPool* GetPool(PieceType type, ChipType chipType) const;
    ComponentPool* GetPool(PieceType type, ChipType chipType, ItemColor itemColor) const;
    /// The one that says most about such a piece.
    ComponentPool* BestPool(PieceType type, ChipType chipType, ItemColor itemColor) const;

    /// A copy of the family's template. Its maker keeps it.
    template <class T> engine::Ref<T> Create(PieceType type, engine::Object& parent) const {
        const ComponentPool* pool = GetPool(type);
        return pool ? engine::Clone(pool->prefab, &parent)->Get<T>() : nullptr;
    }

    void Awake() override { pieceCreatorPools = GetObject().GetAllInChildren<PieceCreatorPool>(true); }

    // --- the game itself calls none of these ---
    /// An effect at a chip's place, which ends by itself; none when no pool names all three. The board's effects are
    /// made by Match3Particles.
    engine::Ref<engine::Object> CreateParticles(const Chip& chip, PieceType pieceType, ChipType chipType,
                                                ItemColor itemColor);

private:
    ComponentPool* Find(PieceType type, auto fits) const;
};

}  // namespace QzMatch3
