#pragma once
#include "engine/animation/Animator.h"

namespace Match3Core {

/// A drawn book; the layout that shows it opens and closes it.
class Book : public engine::Component {
    FIELDS(Book, engine::Component, BookAnimation, PlayOpen, PlayClose)
public:
    engine::Ref<engine::Animator> BookAnimation;

    void PlayOpen() { BookAnimation->Play("shu"); }
    void PlayClose() { BookAnimation->Play("shu 2"); }
};

}  // namespace Match3Core
