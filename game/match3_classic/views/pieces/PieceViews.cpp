#include "game/match3_classic/views/pieces/PieceViews.h"

#include "engine/core/World.h"
#include "game/match3_classic/game/BoardShow.h"
#include "game/match3_classic/views/BoardOrder.h"
#include "game/match3_classic/views/pieces/SolidPieceRenderer.h"

namespace QzMatch3 {

REGISTER(PieceViews)

using engine::Ref;

namespace {
std::string_view TemplateOf(const PieceLook& look) {
    switch (look.kind) {
        case ChipType::Unknown:
        case ChipType::PickupGrass: return {};  // slates are one shape
        case ChipType::MonsterChip: return "Chip";
        case ChipType::Bomb:
        case ChipType::HorizontalRocket:
        case ChipType::VerticalRocket:
        case ChipType::DiscoBall:
        case ChipType::SeekingMissle: return "Powerup";
        case ChipType::BoxEmpty:
        case ChipType::BoxWithBurriedElement: return "Box";
        case ChipType::MagicHatBomb:
        case ChipType::MagicHatSeekingMissle:
        case ChipType::MagicHatRocket: return "MagicHat";
        default: return engine::NameOf(look.kind);
    }
}

std::string_view TemplateOf(const SlotComponent& piece) {
    if (dynamic_cast<const WallBlocker*>(&piece)) return "Wall";
    const PieceLook look = piece.look();
    return look.isNet ? "Net" : TemplateOf(look);
}

std::string_view TemplateOf(const FlyingPiece& piece) {
    switch (piece.form) {
        case FlyingPiece::Form::Saucer: return "Saucer";
        case FlyingPiece::Form::Feather: return "Feather";
        case FlyingPiece::Form::Points: return "Points";
        default: return piece.kind == ChipType::Unknown ? "Coin" : TemplateOf(PieceLook{piece.kind});
    }
}
}  // namespace

Ref<PieceView> PieceViews::Make(std::string_view name) {
    const Ref<engine::Object> original = name.empty() ? nullptr : templates->Find(name);
    return original ? engine::Clone(original, &GetObject())->Get<PieceView>() : nullptr;
}

PieceViews::Entry* PieceViews::Take(Key key, std::string_view name, const TransformBehaviour& transform,
                                    Placing placing, bool& isNew) {
    if (name.empty()) return nullptr;
    Entry& entry = entries_[key];
    if (entry.isShown) return nullptr;  // it was named twice
    isNew = !entry.view || entry.name != name || entry.piece.IsOver();
    if (isNew) {
        if (entry.view) entry.view->ForceRemoveFromGame();
        entry.view = Make(name);
        entry.name = name;
        entry.piece = {};
    }
    if (!entry.view) return nullptr;
    if (transform.sorting != SpriteSortingSettings()) placing.order = transform.sorting.sortingOrder;
    entry.placing = placing;
    entry.layer = transform.sorting.sortingLayerId;
    entry.isShown = true;
    coming_.push_back(&entry);
    return &entry;
}

void PieceViews::Show(SlotComponent& piece, Placing placing) {
    bool isNew = false;
    Entry* entry = Take({&piece, 0}, TemplateOf(piece), piece.transform, placing, isNew);
    if (!entry) return;
    if (isNew) {
        entry->piece = engine::Watch(piece);
        entry->view->AttachTo(piece);
    }
    entry->view->Follow(piece.transform, piece.look(), &piece);
}

void PieceViews::Show(FlyingPiece& piece, int order) {
    bool isNew = false;
    Entry* entry = Take({&piece, 0}, TemplateOf(piece), piece.transform, {order}, isNew);
    if (!entry) return;
    entry->piece = engine::Watch(piece);
    entry->view->Follow(piece.transform, {piece.kind, piece.itemColor, 1}, nullptr);
    if (const auto powerup = entry->view->Get<SolidPieceRenderer>()) powerup->FlyToward(piece.direction);
}

Ref<PieceView> PieceViews::Show(Key key, std::string_view name, const TransformBehaviour& transform, int order,
                                bool& isNew) {
    const Entry* entry = Take(key, name, transform, {order}, isNew);
    if (!entry) return {};
    entry->view->Follow(transform, {}, nullptr);
    return entry->view;
}

void PieceViews::EndFrame() {
    shown_.swap(coming_);
    coming_.clear();
    for (auto one = entries_.begin(); one != entries_.end();) {
        Entry& entry = one->second;
        const bool stays = std::exchange(entry.isShown, false);
        if (!stays && entry.view) entry.view->ForceRemoveFromGame();
        one = stays ? std::next(one) : entries_.erase(one);
    }
}

void PieceViews::Draw(engine::DrawList& list, const engine::DrawStyle& style) const {
    for (const Entry* entry : shown_) {
        if (!entry->view) continue;
        engine::DrawStyle own = style;
        own.sorting.order += entry->placing.order;
        if (entry->layer != 0) own.sorting.layer = entry->layer;
        if (const auto& cell = entry->placing.window)
            own.clip = list.Clip({*cell - 0.5f, engine::Vec2(1)}, GetObject().World());
        entry->view->Draw(list, own, style.sorting.order + BoardOrder::Signs);
    }
}

void PieceViews::OnDestroy() {
    shown_.clear();
    coming_.clear();
    entries_.clear();
}

}  // namespace QzMatch3
