#pragma once
#include <cstdint>

#include "engine/core/Ref.h"

namespace Match3Core {

class Element;

/// Whether a piece is not drawn. What leaves, or is drawn by something else, is hidden for good, and a new special
/// piece until its entrance begins; whoever else hides a piece for a while keeps a Veil.
class Hidden {
public:
    Hidden& operator=(bool forGood) {
        forGood_ = forGood;
        return *this;
    }
    operator bool() const;

private:
    friend class Veil;
    bool forGood_ = false;
    int veils_ = 0;
    int64_t since_ = 0;  // the step of the first veil
};

/// Keeps a piece from being drawn as long as it lives; then the piece is seen again, unless it is gone.
/// It falls with the next step of the board, in which the effects are shown that the rules ask for now: so a piece
/// never vanishes before its blast is there.
class Veil {
public:
    explicit Veil(const engine::Ref<Element>& piece);
    Veil(Veil&&) noexcept = default;
    Veil& operator=(Veil&&) = delete;
    ~Veil();

private:
    engine::Ref<Element> piece_;
};

/// Hides the piece in the middle of a blast until it was hit. What survives that, below a cover or because it has more
/// layers, is seen again.
void HideUntilHit(const engine::Ref<Element>& piece);

}  // namespace Match3Core
