/*
 * Answers questions about what a cell holds by testing ranges of numbers on the pieces it refers
 * to. The cell type passes itself as Self, so cell() can cast to it and read its fields without
 * virtual calls. Range questions end in Is, which tests a piece's current code, or in HaveType,
 * which tests the kind it was made as. Both ends of a range belong to it, and an empty cell
 * answers false, so callers need no null check. The ranges rely on the enumerators of a family
 * standing next to each other in order.
 */
#pragma once
#include <array>

#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

/// What lies in a cell; every Cell answers these. `Have…` goes by a piece's code, which follows its level, `is…` by
/// the kind that it was made as.
template <class Self> class CellExtensions {
public:
    bool HaveColor(int from, int to) const { return Is(piece(), from, to); }
    bool HaveColor(int code) const { return HaveColor(code, code); }
    bool HaveBox() const { return HaveColor(ElementType::Box_0, ElementType::Box_4); }
    bool HaveButton() const { return HaveColor(ElementType::Button_0, ElementType::Button_3); }
    // IsChest gets the bare code, so an empty cell has to be ruled out before it is read.
    bool HaveTreasure() const { return piece() && IsChest(piece()->color); }
    // A cloud already marked as removed no longer counts, although the cell still refers to it.
    // HaveColor must come first, because it proves that there is a piece to read `removed` from.
    bool HaveWhitCloud() const { return HaveColor(ElementType::Cloud_0) && !piece()->removed; }
    bool HaveBlackCloud() const { return HaveColor(ElementType::Cloud_1, ElementType::Cloud_2) && !piece()->removed; }
    bool HaveShell() const { return HaveColor(ElementType::Shell) && !piece()->removed; }
    bool HaveJewel() const { return HaveColor(ElementType::Jewel); }
    bool HaveButterfly() const { return HaveColor(ElementType::Butterfly); }
    bool HaveFire() const { return HaveColor(ElementType::Fire_0, ElementType::Fire_1); }
    bool isCat() const { return piece() && piece()->type == ElementType::Cat; }
    bool isFish() const { return piece() && piece()->type == ElementType::Fish; }
    bool HaveTop(int from, int to) const { return Is(cell().topElement, from, to); }
    bool HaveHoney() const { return HaveTop(ElementType::Honey_0, ElementType::Honey_4); }
    bool HaveBramble() const { return HaveTop(ElementType::Bramble_0, ElementType::Bramble_3); }
    bool HaveJuice() const { return cell().bottomElement && cell().bottomElement->type == ElementType::Juice; }
    bool HaveVase() const { return Is(cell().lastElement, ElementType::Collect_1_2, ElementType::Collect_6_3); }
    bool HaveCurtains() const { return cell().IsHaveCurtain; }
    bool HaveGrass() const { return cell().isHavaGrass; }

    // --- the game itself calls none of these ---
    // What one kind does is known to its ElementBehaviour.
    bool HavePlate() const { return HaveColor(ElementType::Plate_0, ElementType::Plate_2); }
    bool HaveHarp() const { return HaveColor(ElementType::Harp); }
    bool HaveColorBox() const { return HaveColor(ElementType::SameColorGreen_0, ElementType::SameColorYellow_3); }
    bool HaveHelmet() const { return HaveColor(ElementType::Helmet); }
    bool HaveStone() const { return HaveColor(ElementType::Stone_0, ElementType::Stone_3); }
    bool HaveGingerbreadMan() const { return HaveColor(ElementType::GingerbreadMan_0, ElementType::GingerbreadMan_2); }
    bool HaveElementFlag() const { return piece() && piece()->HaveFlag(); }
    // A piece made as Box_3 stays a box here even when its code has left the Box range, while
    // HaveBox would then say no.
    bool isBox() const { return HaveType(ElementType::Box_0, ElementType::Box_4); }
    bool isButton() const { return HaveType(ElementType::Button_0, ElementType::Button_3); }
    bool isTreasure() const { return piece() && piece()->IsTreasure(); }
    bool isColorBox() const {
        return piece() && (piece()->IsMultiLayerGreenBoxs() || piece()->IsMultiLayerPinkBoxs() ||
                           piece()->IsMultiLayerCyanBoxs() || piece()->IsMultiLayerBlueBoxs() ||
                           piece()->IsMultiLayerRedBoxs() || piece()->IsMultiLayerYellowBoxs());
    }
    bool isSod() const { return HaveType(ElementType::SodHorizontal_X, ElementType::SodVertical_2); }
    bool isStone() const { return HaveType(ElementType::Stone_0, ElementType::Stone_3); }
    // Ice is told by the current code of the bottom element, but HaveJuice goes by the kind of
    // that same element.
    bool HaveIce() const { return Is(cell().bottomElement, ElementType::Ice_0, ElementType::Ice_2); }
    // Also for the cells that such a cover of 2 x 2 takes besides its own.
    bool HaveTeaCabinet() const { return IsCovered(ElementType::TeaCabinet10, ElementType::TeaCabinet0); }
    bool HavePetard() const { return IsCovered(ElementType::Petard, ElementType::Petard); }

private:
    // Valid only while Self itself derives from CellExtensions<Self>; with another class as the
    // argument the cast would be undefined behaviour.
    const Self& cell() const { return static_cast<const Self&>(*this); }
    const engine::Ref<Element>& piece() const { return cell().element; }
    bool HaveType(int from, int to) const { return piece() && piece()->type >= from && piece()->type <= to; }
    static bool Is(const engine::Ref<Element>& piece, int from, int to) {
        return piece && piece->color >= from && piece->color <= to;
    }
    /// By a cover that is made as `whole` and wears down to `least`.
    bool IsCovered(int whole, int least) const {
        // A cell with a top element of its own is decided by that element alone, and by its kind,
        // so wear does not change the answer.
        if (cell().topElement) return cell().topElement->type == whole;
        if (!piece() || !piece()->IsNoInit()) return false;
        // The cover belongs to the upper left cell of its square, so the other three look back
        // towards it. With y growing upwards and the cover at (3, 5), the cell (4, 5) finds it on
        // the left, (3, 4) above, and (4, 4) to the upper left.
        return std::ranges::any_of(std::array{Direction::Left, Direction::Up, Direction::LeftUp}, [&](Direction side) {
            const Self* near = cell().Beside(side);
            // There may be no neighbour on that side. The neighbour's cover is tested by its code,
            // from `least` to `whole`, so a worn one still counts.
            return near && near->HaveTop(least, whole);
        });
    }
};

}  // namespace Match3Core
