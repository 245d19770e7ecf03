/*
 * Makes one border mesh for each kind of cover and draws it at that kind's place in the order.
 * Show sets up a region for every entry of the table and then calls Update, which asks each
 * region's test about all slots and rebuilds a mesh when the answers differ from the last ones.
 * Draw uses the finished meshes, so it needs no board.
 */
#include "game/match3_classic/views/SlotRegions.h"

#include "engine/core/World.h"

namespace QzMatch3 {

namespace {
// A slate of level 2 passes both the test for 1 and that for 2, so frost lies on top of ice
// instead of replacing it.
template <int level> bool HasSlate(const Slot& slot) {
    const auto* slate = slot.GetSlotComponent<SlotColorSlate>();
    return slate && slate->level >= level;
}

struct Kind {
    const char* sheet;
    int order;
    bool (*holds)(const Slot& slot);
};
// The hint has to stay last: Show takes the last region as the one that pulses.
constexpr Kind kinds[] = {
    {"carpet", BoardOrder::Carpet, [](const Slot& slot) { return slot.hasCarpet(); }},
    {"pit", BoardOrder::Carpet,
     [](const Slot& slot) { return slot.game.board->burriedElements.ContainsPosition(slot.position); }},
    {"ice", BoardOrder::Slates, &HasSlate<1>},
    {"frost", BoardOrder::Slates + 1, &HasSlate<2>},
    {"snow", BoardOrder::Snow, [](const Slot& slot) { return slot.GetSlotComponent<SnowCover>() != nullptr; }},
    {"foam", BoardOrder::Bubbles,
     [](const Slot& slot) { return slot.GetSlotComponent<BubblesPieceBlocker>() != nullptr; }},
    {"hint", BoardOrder::Hint,
     [](const Slot& slot) { return std::ranges::count(slot.game.show.hinted, slot.position) > 0; }},
};

/// Every sheet is laid out like that of the juice.
engine::Ref<BorderTilemap> TilemapOf(const char* sheet) {
    const auto rules = engine::Assets::Get<BorderTilemap>("JuiceTilemap");
    // A new tilemap borrows the tiles and UV size, since setting the sprite on the loaded asset
    // would change it for everyone who uses it.
    const auto tilemap = engine::Make<BorderTilemap>();
    tilemap->tiles = rules->tiles;
    tilemap->uvSize = rules->uvSize;
    tilemap->sprite = engine::Assets::Get<engine::Sprite>(std::string("classic/region_") + sheet);
    return tilemap;
}

// Holds references only, so the board and the cells must live as long as it is used.
struct BoardSlotsProvider : RenderSlotsProvider {
    const Match3Board& board;
    const std::vector<bool>& cells;
    BoardSlotsProvider(const Match3Board& board, const std::vector<bool>& cells) : board(board), cells(cells) {}

    engine::Vec2 StartPosition(float slotSize) const override { return board.size.ToVector2() * slotSize * -0.5f; }
    Slot GetSlot(IntVector2 position) const override {
        // Positions outside the board count as empty, which closes the border at the board's edge;
        // the check comes first because they have no valid index.
        return {position, board.IsInBoard(position) && cells[size_t(board.Index(position))]};
    }
    std::vector<Slot> GetAllSlots() const override {
        std::vector<Slot> all;
        for (int i = 0; i < int(cells.size()); ++i) all.push_back({board.PositionFromIndex(i), cells[size_t(i)]});
        return all;
    }
};
}  // namespace

void SlotRegions::Show(Match3Game& game, engine::Object& view) {
    for (const Region& region : regions_) engine::Destroy(engine::Ref<engine::Object>(&region.renderer->GetObject()));
    regions_.clear();
    for (const Kind& kind : kinds) {
        const auto renderer = engine::NewObject(kind.sheet, &view)->Add<BorderTilemapRenderer>();
        renderer->tilemap = TilemapOf(kind.sheet);
        renderer->GetObject().SetActive(false);
        // The cells start out all false, so the first Update builds meshes just for kinds that are
        // on the board.
        regions_.push_back({kind.order, kind.holds, renderer, std::vector<bool>(game.board->slots.size())});
    }
    hint_ = regions_.back().renderer;
    Update(game);
}

void SlotRegions::Update(const Match3Game& game) {
    const Match3Board& board = *game.board;
    now_.resize(board.slots.size());
    for (Region& region : regions_) {
        // A board may have gaps without a slot; they are false for every kind, and the test is not
        // called on them.
        for (size_t i = 0; i < now_.size(); ++i) now_[i] = board.slots[i] && region.holds(*board.slots[i]);
        if (now_ == region.cells) continue;
        // Stored before the mesh is built, because the provider reads region.cells and not now_.
        region.cells = now_;
        region.renderer->ShowBorder(BoardSlotsProvider(board, region.cells));
    }
    // Pulses between 0.6 and 1, about once in 1.26 seconds of board time.
    hint_->color.a = 0.8f + 0.2f * std::sin(board.currentTime * 5);
}

void SlotRegions::Draw(const BoardBrush& brush) const {
    for (const Region& region : regions_)
        if (!region.renderer->mesh.Empty())
            brush.Draw(*region.renderer->sprite, region.renderer->mesh, region.order, {.tint = region.renderer->color});
}

}  // namespace QzMatch3
