#pragma once
#include <map>

#include "engine/render/Sprite.h"
#include "game/match3_classic/model/SlotComponent.h"

namespace QzMatch3 {

/// Which picture shows a piece, "config/ClassicLooks.json": by its kind, then by its colour or its number of layers.
struct ClassicLooks : engine::Asset {
    using Picture = engine::Ref<engine::Sprite>;
    FIELDS(ClassicLooks, engine::Record, colors, layers, kinds, monsters, shards)
    std::map<ItemColor, Picture> colors;              // of plain chips
    std::map<ChipType, std::vector<Picture>> layers;  // the thinnest first
    std::map<ChipType, Picture> kinds;
    std::map<ItemColor, Picture> monsters;
    std::map<ItemColor, Picture> shards;  // what flies off a chip

    const Picture& PictureOf(const PieceLook& look) const;  // none when nothing is to be seen
    static const ClassicLooks& Get();

    template <class Key> static const Picture& Find(const std::map<Key, Picture>& in, Key key) {
        static const Picture none;
        const auto found = in.find(key);
        return found == in.end() ? none : found->second;
    }
};

}  // namespace QzMatch3
