#pragma once
#include "game/match3_classic/views/pieces/PieceView.h"

namespace QzMatch3 {

class Chip;

/// The view of ice, which may look different around each kind of chip, and may draw the chip itself.
class IceBehaviour : public PieceBehaviour {
public:
    struct GraphicsDefinition {
        struct Type {
            FIELDS(Type, engine::Record, chipType, itemColor)
            ChipType chipType = ChipType::Chip;
            ItemColor itemColor = ItemColor::Unknown;  // counts for plain chips only
        };
        FIELDS(GraphicsDefinition, engine::Record, types, container, levels, isChipActive, isForAnyChip)
        std::vector<Type> types;
        engine::Ref<engine::Object> container;
        std::vector<engine::Ref<engine::Object>> levels;
        bool isChipActive = false;  // the chip's own view shows through
        bool isForAnyChip = false;

        bool Contains(ChipType kind, ItemColor color) const;
        void Hide() const;
    };
    FIELDS(IceBehaviour, PieceBehaviour, graphics)
    std::vector<GraphicsDefinition> graphics;

    void Init(const Chip* chip, int level);
    void TryInitIfDifferent(const Chip* chip, int level);
    void DoOnDestroy();

    void Follow(const PieceLook& look, const SlotComponent* piece) override;
    void ResetVisually() override {
        shownLevel = -1;
        isChipShown_ = true;
    }
    void RemoveFromGame() override { DoOnDestroy(); }

private:
    ChipType shownType = ChipType::Unknown;
    ItemColor shownColor = ItemColor::Unknown;
    int shownLevel = -1;
    bool isChipShown_ = true;
    engine::Ref<engine::Component> chipView_;
};

}  // namespace QzMatch3
