/*
 * Plays a book's opening and closing clips in turn and checks where its cover ends up.
 */
#include "game/Match3Core/element/Book.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"

namespace Match3Core {

TEST(BookTest, OpensAndCloses) {
    engine::Application app;
    const auto object = engine::NewObject("Book"), cover = engine::NewObject("Cover", object);
    const auto book = object->Add<Book>();
    book->BookAnimation = object->Add<engine::Animator>();
    book->BookAnimation->clips = engine::AnimationSet::Parse(
        "shu length=0.5\n  Cover\n    x 0:0 0.5:3\n\"shu 2\" length=0.5\n  Cover\n    x 0:3 0.5:0", "book");
    book->PlayOpen();
    // 0.7 outlasts the clip's 0.5, so the cover has come to rest at x 3, which is where the
    // closing clip starts.
    app.Run(0.7f);
    EXPECT_NEAR(cover->LocalPosition().x, 3, 0.01f);
    book->PlayClose();
    app.Run(0.7f);
    EXPECT_NEAR(cover->LocalPosition().x, 0, 0.01f);
}

}  // namespace Match3Core
