#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/render/Sprite.h"
#include "game/Match3Core/runtime/PieceTable.h"

namespace Match3Core {

/// A line of config/effects.json: one effect, or a family from `type` to `last`, by a name of PoolType or of a piece,
/// or by a number. It is a layout of "effects/board/", with the pictures of its Shards and the colour of all else.
struct PoolObjectInfo {
    std::string type, last;
    std::string layout;
    std::vector<engine::Ref<engine::Sprite>> sprites;
    engine::Color color;
    int num = 0;  // copies made ahead; a piece's effect is made when a level has the piece
    FIELDS(PoolObjectInfo, engine::Record, type, last, layout, sprites, color, num)
};

struct ElementPrefabInfo {
    int type = 0;
    ElementResourceInfo prefab;
};

/// What pieces and effects there are.
class ElementConfig : public engine::Asset {
    FIELDS(ElementConfig, engine::Record, poolTypeInfos)
public:
    static ElementConfig& Instance();

    std::vector<PoolObjectInfo> poolTypeInfos;

    const std::unordered_map<int, ElementResourceInfo>& ElementMap() const { return PieceTable::Get().ByCode(); }
    /// Gives PoolManager its pools.
    void LoadPoolObject() const;

    // --- the game itself calls none of these ---
    /// Of the kinds that have a picture. The game asks GeneralConfig, which knows those of markers too.
    std::map<int, engine::Ref<engine::Sprite>> ElementPictures() const;
    // Kinds that a tool adds to those of the piece table, before the level is made.
    std::vector<ElementPrefabInfo> elementPrefabsConfig;
    void AddElementPrefabInfo(int type, ElementResourceInfo prefab) {
        elementPrefabsConfig.push_back({type, std::move(prefab)});
    }
    void SortElementPrefabsByType();
};

}  // namespace Match3Core
