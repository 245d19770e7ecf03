#pragma once
#include "engine/core/Random.h"

class IWeight {
public:
    virtual ~IWeight() = default;
    virtual int Weight() const = 0;
};

/// Draws one of its items, each as often as its weight says. The items must outlive it.
class RewardSelector {
public:
    void Add(const IWeight& item) {
        weightItems.push_back(&item);
        totalWeight += item.Weight();
    }
    /// The item that a number from 0 to below the sum of the weights falls to; 0 when none.
    int IndexOf(int number) const {
        for (size_t i = 0; i < weightItems.size(); ++i)
            if ((number -= weightItems[i]->Weight()) < 0) return int(i);
        return 0;
    }
    int GetRandomIndex() const { return IndexOf(engine::Random::Play().Range(0, totalWeight)); }

    // --- the game itself calls none of these ---
    /// Null when there is nothing to draw.
    const IWeight* GetRandom() const { return totalWeight > 0 ? weightItems[size_t(GetRandomIndex())] : nullptr; }

private:
    std::vector<const IWeight*> weightItems;
    int totalWeight = 0;
};
