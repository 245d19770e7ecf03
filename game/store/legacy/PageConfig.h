#pragma once
#include "engine/core/Fields.h"

/// A line along which elements are put one after the other.
struct PageSpace {
    struct SpacingInfo {
        engine::Vec2 size{0};
        engine::Vec2 offset{0};       // the gap that belongs to each element,
        engine::Vec2 groupOffset{0};  // and the one after all of a kind
        engine::Vec2 direction{0};

        float Along(engine::Vec2 extent) const;
        float totalSize() const { return Along(size); }
    };
    struct FittingResult {
        bool succeeded = false;
        engine::Vec2 position{0};  // of the element's middle
    };

    float occupiedSpace = 0;
    SpacingInfo spaceInfo;

    void Init(const SpacingInfo& info) { spaceInfo = info; }
    void Clear() { occupiedSpace = 0; }
    float freeSpace() const { return spaceInfo.totalSize() - occupiedSpace; }
    FittingResult TryToFit(engine::Vec2 space);
};

/// One kind of element to place, and the places that it got.
struct PageItemInfo {
    engine::Vec2 space{0};
    int count = 0;
    std::vector<PageSpace::FittingResult> results;
    int rank = 0;  // lower ones come first
    PageSpace::SpacingInfo spacingInfo;
};

/// Places all elements that fit, kind after kind.
struct PageConfig {
    virtual ~PageConfig() = default;
    PageSpace pageSpace;

    void Pack(std::vector<PageItemInfo*> infos);
    static bool Sort_Rank(const PageItemInfo* a, const PageItemInfo* b) { return a->rank < b->rank; }

protected:
    virtual int MostOfKind(size_t kind) const { return std::numeric_limits<int>::max(); }
};

/// Places no more than so many of the first kind and of the second.
struct LimitTypePageConfig : PageConfig {
    FIELDS(LimitTypePageConfig, engine::Record, maxBigElements, maxSmallElements)
    int maxBigElements = 0, maxSmallElements = 0;

protected:
    int MostOfKind(size_t kind) const override { return kind == 0 ? maxBigElements : kind == 1 ? maxSmallElements : 0; }
};
