#pragma once
#include <map>
#include <unordered_map>

#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

struct ElementResourceInfo;

/// Makes the pieces of the level in play.
class ElementGenerator {
public:
    static ElementGenerator& Instance();
    ElementGenerator() { Init(); }
    /// Takes the kinds from ElementConfig; of two with one code the first.
    void Init();

    /// A piece that is in no cell yet; one that never will be has row and column 999, and stands where it is placed.
    /// None, with a report, for a kind that nobody knows.
    static engine::Ref<Element> Create(Board& board, ElementType flag, int row, int col, bool isAnim = true,
                                       bool isUpdateTargetInfo = true);
    /// A piece like that one, at its level, in no cell and without a view.
    static engine::Ref<Element> DeepClone(const Element& elem);

    // --- the game itself calls none of these ---
    /// One that only stands for a larger piece, as Create makes it of that kind.
    static engine::Ref<Element> CreateNoInit(Board& board, int row, int col);
    /// The picture of a flying bomb, outside any board; none for other kinds.
    static engine::Ref<engine::Object> CreateObj(int type);

private:
    static engine::Ref<Element> Build(Board& board, ElementType type, int row, int col);
    /// The colour that all cells of a group share.
    ElementType ColorOf(ElementType group);

    std::unordered_map<int, const ElementResourceInfo*> ElementPrefabs;
    std::map<ElementType, ElementType> randomElementDic;
};

}  // namespace Match3Core
