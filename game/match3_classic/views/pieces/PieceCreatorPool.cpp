/*
 * Finds the template pool for a piece by type, kind and colour. Each lookup runs through Find,
 * which takes the first pool in the list that fits, so the order of the list decides between
 * several. The pointers it returns lead into the pool components, which go on owning the pools.
 */
#include "game/match3_classic/views/pieces/PieceCreatorPool.h"

#include "game/match3_classic/model/Chip.h"

namespace QzMatch3 {

REGISTER(PieceCreatorPool)
REGISTER(PieceCreatorPools)

using std::ranges::count;

ComponentPool* PieceCreatorPools::Find(PieceType type, auto fits) const {
    for (const engine::Ref<PieceCreatorPool>& one : pieceCreatorPools)
        if (one->type == type && fits(*one)) return &one->pool;
    return nullptr;
}

ComponentPool* PieceCreatorPools::GetPool(PieceType type) const {
    return Find(type, [](const PieceCreatorPool&) { return true; });
}

// A pool without kinds fits any kind, so if it stands first it hides a later one that names the
// kind.
ComponentPool* PieceCreatorPools::GetPool(PieceType type, ChipType chipType) const {
    return Find(type, [&](const PieceCreatorPool& one) {
        return one.chipTypeList.empty() || count(one.chipTypeList, chipType);
    });
}

// Stricter than the lookup by kind: an empty list matches nothing here.
ComponentPool* PieceCreatorPools::GetPool(PieceType type, ChipType chipType, ItemColor itemColor) const {
    return Find(type, [&](const PieceCreatorPool& one) {
        return count(one.chipTypeList, chipType) && count(one.itemColorList, itemColor);
    });
}

ComponentPool* PieceCreatorPools::BestPool(PieceType type, ChipType chipType, ItemColor itemColor) const {
    // The pool that names both kind and colour wins even when a general one stands before it in
    // the list.
    ComponentPool* ofColor = GetPool(type, chipType, itemColor);
    return ofColor ? ofColor : GetPool(type, chipType);
}

engine::Ref<engine::Object> PieceCreatorPools::CreateParticles(const Chip& chip, PieceType pieceType, ChipType chipType,
                                                               ItemColor itemColor) {
    const ComponentPool* pool = GetPool(pieceType, chipType, itemColor);
    if (!pool) return {};
    const engine::Ref<engine::Object> effect = engine::Clone(pool->prefab, GetObject().Parent());
    effect->SetLocalPosition({chip.transform.localPosition, 0});
    effect->SetActive(true);
    return effect;
}

}  // namespace QzMatch3
