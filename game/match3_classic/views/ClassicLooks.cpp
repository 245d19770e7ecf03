/*
 * Looks up the picture of a piece in maps from a config asset, going from the most specific map to
 * the one by kind alone.
 */
#include "game/match3_classic/views/ClassicLooks.h"

#include "game/persistence/config/ConfigAsset.h"

namespace QzMatch3 {

const ClassicLooks& ClassicLooks::Get() { return *ConfigAsset<ClassicLooks>("ClassicLooks"); }

const ClassicLooks::Picture& ClassicLooks::PictureOf(const PieceLook& look) const {
    if (look.kind == ChipType::Chip || look.kind == ChipType::MonsterChip) return Find(colors, look.color);
    if (look.kind == ChipType::MonsterBlocker)
        if (const Picture& monster = Find(monsters, look.color)) return monster;
    // Levels count from 1 and are clamped: with three pictures, level 5 takes the last and level 0
    // the first.
    if (const auto layered = layers.find(look.kind); layered != layers.end() && !layered->second.empty())
        return layered->second[size_t(std::clamp(look.level - 1, 0, int(layered->second.size()) - 1))];
    return Find(kinds, look.kind);
}

}  // namespace QzMatch3
