#pragma once
#include "game/match3_classic/views/pieces/PieceCreatorPool.h"
#include "game/match3_classic/views/pieces/PieceView.h"

namespace QzMatch3 {

class FlyingPiece;

/// The views of all pieces of a board: copies of the objects below `templates`, as its `pools` choose them.
/// Each frame the board names what it has; the view of what it does not name any more goes back to its pool.
class PieceViews : public engine::Component {
    FIELDS(PieceViews, engine::Component, templates, pools)
public:
    engine::Ref<engine::Object> templates;
    engine::Ref<PieceCreatorPools> pools;

    /// Where a view lies in the order, and the cell to which it is cut while its piece enters or leaves the board.
    struct Placing {
        int order;
        std::optional<engine::Vec2> window;
    };
    /// What a view stands for: an object, or the numbered part of one.
    using Key = std::pair<const void*, int>;

    void Show(SlotComponent& piece, Placing placing);
    void Show(FlyingPiece& piece, int order);
    /// For what is neither. `isNew` tells that the view is yet to be filled.
    engine::Ref<PieceView> Show(Key key, PieceType type, const TransformBehaviour& transform, int order, bool& isNew);
    void EndFrame();
    void Draw(engine::DrawList& list, const engine::DrawStyle& style) const;

    /// Makes the spares of all pools, before anybody plays.
    void MakeSpares();
    /// A copy of a template that the caller keeps.
    engine::Ref<PieceView> Make(ChipType kind);
    void OnDestroy() override;

private:
    /// What decides on a view's template.
    struct Kind {
        PieceType type{};
        ChipType chipType = ChipType::Unknown;
        ItemColor itemColor = ItemColor::Unknown;
        bool operator==(const Kind&) const = default;
    };
    struct Entry {
        engine::Ref<PieceView> view;
        Kind kind;
        ComponentPool* pool = nullptr;
        engine::Watch piece;  // once it is gone, another may have its address
        Placing placing{};
        int layer = 0;
        bool isShown = false;
        bool isAttached = false;  // the piece knows its view
    };
    engine::Ref<PieceView> Make(const ComponentPool* pool);
    /// One that was given back, or else a new one.
    engine::Ref<PieceView> Next(ComponentPool* pool);
    static void GiveBack(const Entry& entry);
    /// None when there is no such template.
    Entry* Take(Key key, Kind kind, const TransformBehaviour& transform, Placing placing, bool& isNew);

    std::map<Key, Entry> entries_;
    std::vector<const Entry*> shown_, coming_;  // in the order in which they were named
};

}  // namespace QzMatch3
