#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Assets.h"
#include "engine/core/Fields.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

/// A goal that pieces serve, and which ones count for it as they go.
struct PieceGoal {
    CollectElemTypeIndex type{};
    ElementType piece = ElementType(0);    // the code that counts, or the first; 0: all of the line's own
    ElementType last = ElementType(0);     // 0: only `piece`
    ElementType picture = ElementType(0);  // stands for the goal, whose first line decides; 0: that of `piece`
    int most = 1;                          // that one piece can bring; 0: no end
    bool byLayer = false;                  // each layer brings one
    FIELDS(PieceGoal, engine::Record, type, piece, last, picture, most, byLayer)
};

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
    std::vector<PieceGoal> goals;  // that it serves, by itself or by what it makes
    FIELDS(ElementResourceInfo, engine::Record, type, last, behaviour, view, elementLevel, levelCoefficient,
           elementWeight, canSwitch, isBlocked, canRemoveByRoundOfNormalRange, canRemoveByRoundOfBombRange, goals)
};

/// All kinds of pieces: `PieceTable::Get().Find(code)`.
class PieceTable : public engine::Asset {
    FIELDS(PieceTable, engine::Record, elementResourceInfos, otherGoals)
public:
    static const PieceTable& Get();
    const ElementResourceInfo* Find(int code) const;  // null for a kind that does not exist
    const std::unordered_map<int, ElementResourceInfo>& ByCode() const { return byCode_; }
    /// Of all lines, each with its codes and its picture.
    const std::vector<PieceGoal>& Goals() const { return goals_; }
    std::vector<ElementResourceInfo> elementResourceInfos;  // as the file lists them
    std::vector<PieceGoal> otherGoals;                      // for what lies on a board and is no piece

private:
    void Expand();

    std::unordered_map<int, ElementResourceInfo> byCode_;
    std::vector<PieceGoal> goals_;
};

}  // namespace Match3Core
