#include "engine/input/Input.h"
#include "game/framework/ui/ButtonUtilities.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "tests/game/shared/LayoutFixture.h"

using namespace engine;

namespace {

/// Five pages of 400 units side by side, one of them in view.
struct Pages : LayoutFixture {
    Pages() {
        std::string layout = R"(Window anchor=fill
  .Canvas
  View size=400x200
    .UIScrollRect horizontal vertical=false inertia=false
    .TouchArea
    Content anchor=left size=2000x200
      .RowLayout spacing=0
)";
        for (int i = 0; i < 5; ++i) layout += fmt::format("      Page{} size=400x200\n", i);
        Build(layout);
        view = FindFirst<UIScrollRect>();
    }
    float Page() const { return -view->content->AnchoredPosition().x / 400; }
    void Swipe(float way) {
        Input::Drag({960, 540}, {960 + way, 540});
        app.Run(1);
    }

    Ref<UIScrollRect> view;
};

TEST_F(Pages, ASwipeEndsOnTheNextPageInItsDirection) {
    view->UseMoveMoveCenter(true, false, false);
    for (const auto& [way, page] : {std::pair(-90.f, 1), {-300.f, 2}, {90.f, 1}}) {
        Swipe(way);
        EXPECT_NEAR(Page(), page, 0.01f) << way;
    }
}

TEST_F(Pages, WithoutTheAutomaticTheyStayUntilAsked) {
    view->UseMoveMoveCenter(false, true, true);
    Swipe(-120);
    EXPECT_NEAR(Page(), 0.25f, 0.15f);
    view->OnItemMoveCenter(FindObject("Page3"), true);
    EXPECT_NEAR(Page(), 3, 0.01f);
    ScrollRectExtensions::ScrollToItem(view, 4, 0.2f);
    app.Run(0.5f);
    EXPECT_NEAR(Page(), 4, 0.01f);
}

using RestingButton = LayoutFixture;

TEST_F(RestingButton, TakesOneTapInTwoSecondsAndLooksTheSameMeanwhile) {
    Build("Window anchor=fill\n  .Canvas\n  Go : GreenButton\n    .ButtonUtilities");
    const Ref<Button> button = FindFirst<Button>();
    const Ref<Sprite> look = button->image->sprite;
    int taps = 0;
    button->onClick.Add([&] { ++taps; });
    for (const int total : {1, 1, 2}) {
        Input::TapAt({960, 540});
        app.Run(1.2f);
        EXPECT_EQ(taps, total);
        EXPECT_EQ(button->image->sprite, look);
    }
}

TEST_F(RestingButton, KeepsItsEffectUntilItIsAskedFor) {
    const Ref<Object> object = NewObject("Go");
    const Ref<Image> image = object->Add<Image>();
    const Ref<Material> shine = image->material = Make<Material>();
    object->SetActive(false);
    object->Add<ButtonUtilities>()->hidingMat = true;
    object->SetActive(true);
    EXPECT_FALSE(image->material);
    object->Get<ButtonUtilities>()->ShowEffect(true);
    EXPECT_EQ(image->material, shine);
}

}  // namespace
