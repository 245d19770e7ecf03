#pragma once
#include <algorithm>

#include "game/Match3Core/runtime/ElementType.h"

namespace Match3Core {

/// What kind a piece is; every Element answers these.
template <class Self> class ElementExtensions {
public:
    bool IsStandard() const {
        return int(kind()) >= ElementFlags::StandardElementStart && int(kind()) <= ElementFlags::StandardElementEnd;
    }
    bool IsBomb() const { return kind() >= ElementType::FlyBomb && kind() <= ElementType::ColorBomb; }
    bool IsNoInit() const { return kind() == ElementType::NoInit; }
    bool IsShell() const { return kind() == ElementType::Shell; }
    bool IsJewel() const { return kind() == ElementType::Jewel && !IsIceCube(); }
    bool IsTreasure() const { return IsChest(kind()); }
    bool IsIceCube() const {
        return std::ranges::any_of(piece().elementFlags, [](const auto& flag) { return flag && flag->Freezes(); });
    }

    // --- the game itself calls none of these ---
    bool IsPlate() const { return kind() >= ElementType::Plate_0 && kind() <= ElementType::Plate_2; }
    bool IsHelmet() const { return kind() == ElementType::Helmet; }
    bool IsMultiLayerGreenBoxs() const { return IsBoxOf(ElementType::SameColorGreen_0); }
    bool IsMultiLayerPinkBoxs() const { return IsBoxOf(ElementType::SameColorPink_0); }
    bool IsMultiLayerCyanBoxs() const { return IsBoxOf(ElementType::SameColorCyan_0); }
    bool IsMultiLayerBlueBoxs() const { return IsBoxOf(ElementType::SameColorBlue_0); }
    bool IsMultiLayerRedBoxs() const { return IsBoxOf(ElementType::SameColorRed_0); }
    bool IsMultiLayerYellowBoxs() const { return IsBoxOf(ElementType::SameColorYellow_0); }

private:
    const Self& piece() const { return static_cast<const Self&>(*this); }
    ElementType kind() const { return piece().type; }
    bool IsBoxOf(int first) const { return kind() >= first && kind() < first + 4; }
};

}  // namespace Match3Core
