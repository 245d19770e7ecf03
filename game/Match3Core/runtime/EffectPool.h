#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Fields.h"
#include "engine/core/World.h"
#include "engine/render/Sprite.h"

namespace Match3Core {

/// How an effect looks. A line of config/effects.json describes one, or a family from `type` to `last`, by a name of
/// PoolType or of a piece: a layout of "effects/board/", the pictures of its Shards, and the colour of all else.
struct EffectKind {
    std::string type, last;
    std::string layout;
    std::vector<engine::Ref<engine::Sprite>> sprites;
    engine::Color color;
    FIELDS(EffectKind, engine::Record, type, last, layout, sprites, color)
};
struct EffectTable : engine::Asset {
    FIELDS(EffectTable, engine::Record, effects)
    std::vector<EffectKind> effects;
};

/// Keeps effects that are over for the next time.
class EffectPool {
public:
    static EffectPool& Instance();

    EffectPool();
    /// A hidden effect below `parent`; none for a number without one, which is reported once.
    engine::Ref<engine::Object> Take(int id, const engine::Ref<engine::Object>& parent);
    void Return(const engine::Ref<engine::Object>& effect);
    /// Effects stand still with the board.
    void Pause(bool paused);

private:
    engine::Ref<engine::Object> Make(int id, const engine::Ref<engine::Object>& parent);

    struct Taken {
        int id;
        engine::Ref<engine::Object> effect;
    };
    engine::Ref<EffectTable> table_;
    std::map<int, const EffectKind*> kinds_;
    std::map<int, std::vector<engine::Ref<engine::Object>>> idle_;
    std::vector<Taken> taken_;
};

}  // namespace Match3Core
