#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Fields.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

/// What pieces of one code are like. A line of config/pieces.json describes a whole family, from `type` to `last`:
/// each next code has one level more.
struct ElementResourceInfo {
    ElementType type = ElementType::None;
    ElementType last = ElementType(0);           // 0: a family of one
    std::string behaviour;                       // the class that takes its hits; empty for a plain piece
    std::string view;                            // the layout that shows it (see PieceView); empty for a still picture
    int elementLevel = 1;                        // hits until it is gone
    int levelCoefficient = 1;                    // how much the code falls with a level; 0 for pieces without layers
    int elementWeight = 0;                       // as a target; 0: by the level's goals, -1: never
    bool canSwitch = false;                      // colours always may
    bool isBlocked = false;                      // it locks its cell
    bool canRemoveByRoundOfNormalRange = false;  // a match beside it hits it
    bool canRemoveByRoundOfBombRange = false;
    FIELDS(ElementResourceInfo, engine::Record, type, last, behaviour, view, elementLevel, levelCoefficient,
           elementWeight, canSwitch, isBlocked, canRemoveByRoundOfNormalRange, canRemoveByRoundOfBombRange)
};

/// All kinds of pieces: `PieceTable::Get().Find(code)`.
class PieceTable : public engine::Asset {
    FIELDS(PieceTable, engine::Record, elementResourceInfos)
public:
    static const PieceTable& Get();
    const ElementResourceInfo* Find(int code) const;  // null for a kind that does not exist
    const std::unordered_map<int, ElementResourceInfo>& ByCode() const { return byCode_; }
    std::vector<ElementResourceInfo> elementResourceInfos;  // as the file lists them

private:
    void Expand();

    std::unordered_map<int, ElementResourceInfo> byCode_;
};

}  // namespace Match3Core
