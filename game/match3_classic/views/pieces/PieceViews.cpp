/*
 * Keeps a view for each thing that the board names in a frame. Each Show goes through Take, which
 * finds or replaces the view of a key and adds it to coming_. EndFrame, due after the last Show of
 * a frame, makes that list the shown one and gives back the views that nobody named; Draw goes
 * over the shown list. Both lists point into entries_, a map whose entries keep their address
 * while others come and go.
 */
#include "game/match3_classic/views/pieces/PieceViews.h"

#include "engine/core/World.h"
#include "game/match3_classic/game/BoardShow.h"
#include "game/match3_classic/views/BoardOrder.h"
#include "game/match3_classic/views/pieces/SolidPieceRenderer.h"

namespace QzMatch3 {

REGISTER(PieceViews)

using engine::Ref;

namespace {
// The class counts first, then the net, and the kind last: a net gets its own template whatever
// kind its look reports.
PieceType TypeOf(const SlotComponent& piece, const PieceLook& look) {
    if (dynamic_cast<const WallBlocker*>(&piece)) return PieceType::WallBlocker;
    return look.isNet ? PieceType::Net : PieceTypeOf(look.kind);
}
}  // namespace

Ref<PieceView> PieceViews::Make(ChipType kind) { return Make(pools->GetPool(PieceTypeOf(kind), kind)); }

Ref<PieceView> PieceViews::Make(const ComponentPool* pool) {
    return pool ? engine::Clone(pool->prefab, &GetObject())->Get<PieceView>() : nullptr;
}

void PieceViews::MakeSpares() {
    for (const Ref<PieceCreatorPool>& one : pools->pieceCreatorPools)
        for (int i = 0; i < one->spares; ++i) {
            const Ref<engine::Object> spare(&Make(&one->pool)->GetObject());
            // Hidden while it waits; Next makes it active again when it takes it out.
            spare->SetActive(false);
            one->pool.notUsedObjects.push_back(spare);
        }
}

Ref<PieceView> PieceViews::Next(ComponentPool* pool) {
    if (!pool || pool->notUsedObjects.empty()) return Make(pool);
    const Ref<engine::Object> next = pool->notUsedObjects.back();
    pool->notUsedObjects.pop_back();
    next->SetActive(true);
    return next->Get<PieceView>();
}

// A view returns to its pool if it was never attached or its piece is over. One still attached to
// a living piece, as after a change of template, is destroyed.
void PieceViews::GiveBack(const Entry& entry) {
    if (!entry.view) return;
    // A piece that lives on would take the view from the next one when it goes.
    entry.view->isPooled = !entry.isAttached || entry.piece.IsOver();
    if (entry.view->isPooled) {
        entry.view->ResetVisually();
        entry.view->GetObject().StopRoutines();
        entry.pool->notUsedObjects.emplace_back(&entry.view->GetObject());
    }
    entry.view->ForceRemoveFromGame();
}

PieceViews::Entry* PieceViews::Take(Key key, Kind kind, const TransformBehaviour& transform, Placing placing,
                                    bool& isNew) {
    Entry& entry = entries_[key];
    // The first naming in a frame wins. The mark is cleared in EndFrame.
    if (std::exchange(entry.isShown, true)) return nullptr;  // it was named twice
    // While the kind stays the same, the search through the pools is spared.
    ComponentPool* pool = entry.kind == kind ? entry.pool : pools->BestPool(kind.type, kind.chipType, kind.itemColor);
    entry.kind = kind;
    // A change of kind alone does not replace the view: if one pool serves both red and blue, the
    // view stays and Follow shows the new colour.
    isNew = !entry.view || entry.pool != pool || entry.piece.IsOver();
    if (isNew) {
        GiveBack(entry);
        entry.view = Next(pool);
        // Should the piece leave before EndFrame, its view is then only hidden and can still go
        // back to the pool.
        if (entry.view) entry.view->isPooled = true;
        entry.isAttached = false;
        entry.pool = pool;
        entry.piece = {};
    }
    if (!entry.view) return nullptr;
    // A sorting set on the transform goes before the order that the caller gave.
    if (transform.sorting != SpriteSortingSettings()) placing.order = transform.sorting.sortingOrder;
    entry.placing = placing;
    entry.layer = transform.sorting.sortingLayerId;
    coming_.push_back(&entry);
    return &entry;
}

void PieceViews::Show(SlotComponent& piece, Placing placing) {
    bool isNew = false;
    const PieceLook look = piece.look();
    Entry* entry = Take({&piece, 0}, {TypeOf(piece, look), look.kind, look.color}, piece.transform, placing, isNew);
    if (!entry) return;
    // Only once for each view, or the piece would be handed the same parts every frame.
    if (isNew) {
        entry->piece = engine::Watch(piece);
        entry->view->AttachTo(piece);
        entry->isAttached = true;
    }
    entry->view->Follow(piece.transform, look, &piece);
}

void PieceViews::Show(FlyingPiece& piece, int order) {
    bool isNew = false;
    Entry* entry = Take({&piece, 0}, {piece.pieceType, piece.kind, piece.itemColor}, piece.transform, {order}, isNew);
    if (!entry) return;
    // Watched but not attached: the flying piece does not know its view, so the view can go back
    // to the pool in any case.
    entry->piece = engine::Watch(piece);
    entry->view->Follow(piece.transform, {piece.kind, piece.itemColor, 1}, nullptr);
    // Has to come after Follow, which may choose another object and set its angles anew.
    if (const auto powerup = entry->view->Get<SolidPieceRenderer>()) powerup->FlyToward(piece.direction, piece.hasBody);
}

Ref<PieceView> PieceViews::Show(Key key, PieceType type, const TransformBehaviour& transform, int order, bool& isNew) {
    const Entry* entry = Take(key, {type}, transform, {order}, isNew);
    if (!entry) return {};
    entry->view->Follow(transform, {}, nullptr);
    return entry->view;
}

void PieceViews::EndFrame() {
    // Swapped and cleared before anything is erased, so that neither list keeps a pointer to an
    // entry that goes below.
    shown_.swap(coming_);
    coming_.clear();
    for (auto one = entries_.begin(); one != entries_.end();) {
        Entry& entry = one->second;
        const bool stays = std::exchange(entry.isShown, false);
        if (!stays) GiveBack(entry);
        one = stays ? std::next(one) : entries_.erase(one);
    }
}

void PieceViews::Draw(engine::DrawList& list, const engine::DrawStyle& style) const {
    for (const Entry* entry : shown_) {
        if (!entry->view) continue;
        engine::DrawStyle own = style;
        own.sorting.order += entry->placing.order;
        // Layer 0 stands for none of its own: the board's layer stays.
        if (entry->layer != 0) own.sorting.layer = entry->layer;
        // The window names the middle of a cell: for (2, 3) the cut begins at (1.5, 2.5), in this
        // object's space.
        if (const auto& cell = entry->placing.window)
            own.clip = list.Clip({*cell - 0.5f, engine::Vec2(1)}, GetObject().World());
        // Counted from the board's order, not the piece's, so the shadows and marks of all pieces
        // share one order.
        entry->view->Draw(list, own, style.sorting.order + BoardOrder::Signs);
    }
}

void PieceViews::OnDestroy() {
    shown_.clear();
    coming_.clear();
    entries_.clear();
}

}  // namespace QzMatch3
