#pragma once
#include <functional>

namespace Match3Core {

/// The shop's offers beside the panel before a level.
class OfferCarousel {
public:
    virtual ~OfferCarousel() = default;
    /// `whenEmpty` runs when the last offer was bought.
    virtual void InitBeforeLevel(std::function<void()> whenEmpty) = 0;
    virtual bool NeedShow() = 0;
};

}  // namespace Match3Core
