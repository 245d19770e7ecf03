#include "game/garage/story/TipPage.h"

#include "engine/core/Layout.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

using TipPageTest = GameFixture;

TEST_F(TipPageTest, PicturesShareTheirRowEvenly) {
    World::Current().BuildLayout(*Layout::Parse(R"(Page size=900x400
  .TipPage imageParent=Row
  .TipHorizontalLayoutGroupChildWidthController panel=Page childImages=["Aside"]
  Aside size=100x50
  Row size=800x300
    First size=100x50
    Second size=100x100)",
                                                "test"),
                                 nullptr);
    game->Run(0.1f);
    EXPECT_TRUE(FindObject("First") && !FindObject("Second")) << "one after the other";
    game->Run(2);
    EXPECT_EQ(FindObject("First")->Size(), Vec2(400, 200));
    EXPECT_EQ(FindObject("First")->LocalPosition().x, -200);
    EXPECT_EQ(FindObject("Second")->LocalPosition().x, 200);
    EXPECT_EQ(FindObject("Aside")->Size(), Vec2(300, 150));
}
