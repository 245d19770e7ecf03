#pragma once
#include <memory>

/// Keeps touches and the back key out while something moves. One Hide undoes any number of Shows, but no Block.
class MaskPanel {
public:
    static void Show();
    static void Hide();
    static bool IsShown();

    /// Blocks for as long as a copy of it lives, so that a movement that is broken off blocks nobody for ever.
    /// A component's routine that holds one needs an object that nobody hides: it would wait, and block.
    static std::shared_ptr<void> Block();
};
