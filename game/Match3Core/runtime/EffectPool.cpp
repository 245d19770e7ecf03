/*
 * Builds board effects from layouts and lends them out again once they are returned. The
 * constructor maps numbers to lines of the effects table. Take reuses an idle object of a number
 * or has Make build one, and notes the loan in taken_. Return finds the number there and files the
 * hidden object under it, so an effect that is never returned keeps its entry.
 */
#include "game/Match3Core/runtime/EffectPool.h"

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/core/Log.h"
#include "engine/render/ParticleSystem.h"
#include "game/Match3Core/runtime/ElementType.h"
#include "game/Match3Core/runtime/PoolType.h"

namespace Match3Core {

using engine::Object;
using engine::ParticleSystem;
using engine::Ref;

namespace {
/// The numbers of a family whose ends are named.
template <class Names> std::vector<int> NumbersOf(const EffectKind& kind) {
    const auto first = engine::EnumFromName<Names>(kind.type);
    // A kind without `last` is a family of one. If either end is unknown to Names, the list stays
    // empty, which lets the constructor try the same line against both enums.
    const auto last = kind.last.empty() ? first : engine::EnumFromName<Names>(kind.last);
    std::vector<int> numbers;
    if (first && last)
        for (const auto& [name, id] : NamesOf(Names{}).Members())
            if (id >= *first && id <= *last) numbers.push_back(int(id));
    return numbers;
}
}  // namespace

EffectPool& EffectPool::Instance() { return *engine::Single<EffectPool>(); }

EffectPool::EffectPool() : table_(engine::Assets::Get<EffectTable>("effects")) {
    if (!table_) return;
    for (const EffectKind& kind : table_->effects) {
        std::vector<int> numbers = NumbersOf<PoolType>(kind);
        for (int piece : NumbersOf<ElementType>(kind)) numbers.push_back(piece);  // a few bear the same name
        if (numbers.empty())
            engine::Log::Error("config/effects.json names {}, which is neither an effect nor a piece.", kind.type);
        // emplace keeps what is already there, so the earlier line wins when two cover the same
        // number. The pointers lead into the table's own vector, which table_ keeps alive.
        for (int number : numbers) kinds_.emplace(number, &kind);
    }
}

Ref<Object> EffectPool::Make(int id, const Ref<Object>& parent) {
    const auto found = kinds_.find(id);
    if (found == kinds_.end()) {
        engine::Log::Warning("The board has no effect {}.", id);
        // The empty entry marks the number as reported, so later requests end quietly at the check
        // below.
        kinds_.emplace(id, nullptr);
        return {};
    }
    if (!found->second) return {};
    const EffectKind& kind = *found->second;
    const Ref<Object> effect = engine::MakeFromLayout("effects/board/" + kind.layout, parent.Get());
    if (!effect) return {};
    // A new effect starts inactive, like one that Return has put away, so the caller switches on
    // both in the same way.
    effect->SetActive(false);
    for (const Ref<ParticleSystem>& particles : effect->GetAllInChildren<ParticleSystem>(true)) {
        // Shards with pictures of their own keep their colours; everything else, including Shards
        // without pictures, is multiplied by the kind's colour.
        if (particles->Name() == "Shards" && !kind.sprites.empty())
            particles->sprites = kind.sprites;
        else
            particles->color = particles->color * kind.color;
    }
    return effect;
}

Ref<Object> EffectPool::Take(int id, const Ref<Object>& parent) {
    std::vector<Ref<Object>>& idle = idle_[id];
    Ref<Object> effect;
    while (!effect && !idle.empty()) {  // some may have gone with their level
        effect = idle.back();
        idle.pop_back();
    }
    if (!effect) effect = Make(id, parent);
    if (!effect) return {};
    effect->SetParent(parent.Get());
    // The last user may have scaled the object, as the glove's tween does. Position and angles are
    // not reset here.
    effect->SetLocalScale(1);
    taken_.push_back({id, effect});
    return effect;
}

void EffectPool::Return(const Ref<Object>& effect) {
    const auto taken = std::find_if(taken_.begin(), taken_.end(), [&](const Taken& t) { return t.effect == effect; });
    // An effect that is not on loan is ignored, so returning it twice does not file it twice and
    // hand it to two users.
    if (taken == taken_.end()) return;
    if (effect) {
        effect->SetActive(false);
        idle_[taken->id].push_back(effect);
    }
    taken_.erase(taken);
}

void EffectPool::Pause(bool paused) {
    // Only effects on loan are reached. Resuming sets the speed to 1 and does not restore an
    // earlier value.
    for (const Taken& taken : taken_)
        if (taken.effect)
            for (const Ref<ParticleSystem>& particles : taken.effect->GetAllInChildren<ParticleSystem>())
                particles->playbackSpeed = paused ? 0 : 1;
}

}  // namespace Match3Core
