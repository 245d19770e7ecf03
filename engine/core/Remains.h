#pragma once
#include "engine/core/Component.h"

namespace engine {

/// Destroyed components that somebody still holds. Often that is only another of them, a parent and a child that know
/// each other; so after a while their references are emptied, and such circles are freed.
class Remains {
public:
    void Add(const Component& component);
    /// Empties those that were here at the last call already: work that was under way on them is long over.
    void Age();
    void EmptyAll();

private:
    std::vector<Watch> young_, old_;
};

}  // namespace engine
