/*
 * Picks an effect for a request and builds it below the board. The pools are first filtered by
 * place and experiment variant and put in order of preference; the narrower searches by chip and
 * level then take the first that fits. CreateParticles makes the layout of that pool, places it,
 * starts its collector and finally tints it, with the modifier for the item colour last. Each
 * stage that finds nothing ends in an empty reference.
 */
#include "game/match3_classic/views/effects/Match3Particles.h"

#include "game/match3_classic/views/effects/Match3ParticleSystem.h"
#include "game/persistence/config/Optimize.h"

namespace QzMatch3 {

REGISTER(Match3Particles)

using engine::Ref;
using Pool = Match3Particles::PieceCreatorPool;

namespace {
std::string Lower(std::string_view text) {
    std::string lower(text);
    // The cast matters: std::tolower is undefined for negative values, which a plain char may
    // hold.
    for (char& letter : lower) letter = char(std::tolower(uint8_t(letter)));
    return lower;
}

// An empty list contains nothing, so a pool without chip types is not found by a search for a
// chip.
template <class T> bool Lists(const std::vector<T>& list, T value) { return std::ranges::count(list, value) > 0; }

template <class Test> const Pool* First(const std::vector<const Pool*>& pools, Test test) {
    const auto found = std::ranges::find_if(pools, [&](const Pool* pool) { return test(*pool); });
    return found == pools.end() ? nullptr : *found;
}
}  // namespace

void Match3Particles::ItemColorModifier::Apply(engine::Object& effect) const {
    const auto collector = effect.Get<Match3ParticleSystem>();
    if (!modifyColor || !collector) return;
    // For red this is "_itemcolor_red". Both names are in lower case, so the spelling in the
    // layout does not matter.
    const std::string mark = "_itemcolor_", own = mark + Lower(engine::NameOf(itemColor));
    for (const auto& system : collector->GetAllParticleSystems()) {
        const std::string name = Lower(system->Name());
        // Only marked parts are switched; the others stay as the layout has them. The mark may
        // stand anywhere, so "spark_itemcolor_red_ignore" shows for red and still keeps its
        // colours.
        if (name.find(mark) != std::string::npos) system->SetActive(name.find(own) != std::string::npos);
        if (!name.ends_with("ignore")) system->colors = {colorMin, colorMax};
    }
}

bool Pool::IsAcceptableForVariant(AbTestVariant variant) const {
    return variant == abTestVariant || Lists(abTestVariantsList, variant);
}

const Match3Particles::ItemColorModifier* Pool::GetModifier(ItemColor color) const {
    const auto found = std::ranges::find(itemColorModifiers, color, &ItemColorModifier::itemColor);
    return found == itemColorModifiers.end() ? nullptr : &*found;
}

// The pointers lead into the effects asset, so they hold only as long as its list is unchanged.
std::vector<const Pool*> Match3Particles::GetPoolsForPositionType(PositionType type) const {
    const auto variant = AbTestVariant(QzTest::match3ParticlesVariant());
    std::vector<const Pool*> pools;
    if (!effects) return pools;
    for (const Pool& pool : effects->pieceCreatorPools) {
        if (pool.type != type) continue;
        // Matches go to the front, which turns their order round, while normal pools keep theirs
        // behind. With A and C for the variant and B and D normal, the result is C, A, B, D. If
        // the normal variant is running, its pools match here and the last comes first.
        if (pool.IsAcceptableForVariant(variant))
            pools.insert(pools.begin(), &pool);
        else if (pool.abTestVariant == AbTestVariant::Normal)
            pools.push_back(&pool);
    }
    return pools;
}

const Pool* Match3Particles::GetPool(PositionType type) const {
    return First(GetPoolsForPositionType(type), [](const Pool&) { return true; });
}
const Pool* Match3Particles::GetPool(PositionType type, ChipType chipType) const {
    return First(GetPoolsForPositionType(type), [&](const Pool& pool) { return Lists(pool.chipTypeList, chipType); });
}
const Pool* Match3Particles::GetPool(PositionType type, ChipType chipType, int level) const {
    return First(GetPoolsForPositionType(type),
                 [&](const Pool& pool) { return Lists(pool.chipTypeList, chipType) && Lists(pool.levelList, level); });
}

const Pool* Match3Particles::FindPool(const ParticlesRequest& request) const {
    if (request.chipType == ChipType::Unknown) return GetPool(request.type);
    // The level goes before the variant: a normal pool that lists this level beats one of the
    // running variant that does not. The fallback ignores levelList.
    const Pool* ofLevel = GetPool(request.type, request.chipType, request.level);
    return ofLevel ? ofLevel : GetPool(request.type, request.chipType);
}

Ref<engine::Object> Match3Particles::CreateParticles(const ParticlesRequest& request) {
    if (disableParticles) return {};
    const Pool* pool = FindPool(request);
    const Ref<engine::Object> effect = pool ? engine::MakeFromLayout("effects/" + pool->effect, &GetObject()) : nullptr;
    if (!effect) return {};
    effect->SetLocalPosition(engine::Vec3(request.place, 0));
    effect->SetLocalAngles({0, 0, request.rotation});
    effect->SetLocalScale(pool->size);

    const auto collector = effect->GetOrAdd<Match3ParticleSystem>();
    // Collects the systems before the modifier runs, so those that it switches off are in the list
    // as well and count as ended.
    collector->StartParticleSystems();
    for (const auto& system : collector->GetAllParticleSystems()) {
        // The tint is multiplied onto the layout's own colour. The part named exactly "Shards" is
        // left untinted and gets the pool's sprite if there is one.
        if (system->Name() != "Shards")
            system->color = system->color * pool->tint;
        else if (pool->shards)
            system->sprites = {pool->shards};
    }
    if (const ItemColorModifier* modifier = pool->GetModifier(request.itemColor)) modifier->Apply(*effect);
    return effect;
}

Ref<engine::Object> Match3Particles::CreateParticlesWorld(engine::Vec3 worldPosition, PositionType type,
                                                          ChipType chipType, ItemColor itemColor) {
    // The depth is dropped, as the board's effects lie at z 0. Level and rotation keep the
    // defaults of the request.
    return CreateParticles({type, engine::Vec2(GetObject().ToLocal(worldPosition)), chipType, itemColor});
}

}  // namespace QzMatch3
