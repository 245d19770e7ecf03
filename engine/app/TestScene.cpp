/*
 * Builds a small scene to play with: a board of animated pieces, a list of rows in a panel and a
 * coin counter. Begin looks up the panel and the counter once, and the other methods work on those
 * two. A touch on a piece makes it cheer and calls Pay on the scene above it, which flies a coin
 * to the counter and counts it on landing. OpenPanel and ClosePanel run their tweens beside a
 * change of the scene's blur.
 */
#include "engine/app/TestScene.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/input/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Label.h"

namespace engine {

REGISTER(TestScene)
REGISTER(TestPiece)

namespace {
constexpr int side = 4;
constexpr float cell = 1;
}  // namespace

void TestScene::Begin() {
    panel_ = GetObject().Find("Panel");
    counter_ = GetObject().Find("Window/Coins/Icon");

    const Ref<Object> pieces = GetObject().Find("Board/Pieces");
    for (int i = 0; i < side * side; ++i) {
        const Ref<Object> piece = NewObject("Piece" + std::to_string(i), pieces);
        // Centres the board on its parent: four columns stand at -1.5, -0.5, 0.5 and 1.5 cells.
        // Piece 6 is column 2 of row 1, so it lands at 0.5, -0.5.
        const Vec2 place(float(i % side) - (side - 1) / 2.0f, float(i / side) - (side - 1) / 2.0f);
        piece->SetLocalPosition({place * cell, 0});
        const Ref<SpriteRenderer> picture = NewObject("Picture", piece)->Add<SpriteRenderer>();
        // Neighbours never get the same picture: a step to the right adds 5 and a step up adds 21,
        // which is 3 modulo 6. The lowest row reads 0, 5, 4, 3 and the next one 3, 2, 1, 0.
        picture->sprite = Assets::Get<Sprite>("match3/Standard_" + std::to_string((i * 5 + i / side) % 6));
        picture->size = Vec2(cell * 0.88f);
        piece->Add<CircleCollider>()->radius = cell * 0.48f;
        piece->Add<TestPiece>();
        piece->SetLocalScale(0);
        // The delay grows with column plus row, so the pieces pop up in a diagonal wave: the first
        // after 0.1 seconds, the opposite corner after 0.34.
        Tween::Scale(piece, 1).Over(0.45f).Delay(0.1f + 0.04f * float(i % side + i / side)).Ease(Ease::OutBack);
    }

    const Ref<Object> rows = panel_->FindBelow("Rows/Content");
    const Ref<Layout> row = Layout::Parse("Row : Row size=472x104\n", "TestScene");
    const char* const icons[] = {"gift", "bomb", "rocket", "hammer", "star", "trophy", "car", "paint"};
    for (int i = 0; i < 16; ++i) {
        const Ref<Object> made = World::Current().BuildLayout(*row, rows.Get());
        made->GetInChildren<Label>(true)->text = "Row " + std::to_string(i + 1);
        const Ref<Object> icon = made->Find("Icon");
        icon->SetActive(true);
        // Eight icons serve sixteen rows, so the ninth row starts again with the first icon.
        icon->Get<Image>()->sprite = Assets::Get<Sprite>(std::string("icon/") + icons[i % std::size(icons)]);
    }
}

void TestScene::Update() {
    // Whole seconds, cut and not rounded: 65.9 becomes 65 and is shown as 1:05.
    const int seconds = int(Time::Now());
    if (const Ref<Object> time = GetObject().Find("Window/Time/Label"))
        time->Get<Label>()->text = fmt::format("{}:{:02}", seconds / 60, seconds % 60);
}

void TestScene::Blur(float radius) {
    Graphics& graphics = Graphics::Current();
    // Starts from the blur as it is now, so the picture does not jump when the panel turns round
    // halfway.
    Tween::Value(graphics.sceneBlur, radius, [&graphics](float now) { graphics.sceneBlur = now; })
        .Over(0.25f)
        .With(this);
}

void TestScene::OpenPanel() {
    // A closing panel stays active until its last tween is done, so a call in those 0.2 seconds
    // does nothing.
    if (!panel_ || panel_->IsActive()) return;
    panel_->SetActive(true);
    Blur(14);
    const Ref<Object> window = panel_->Find("Rect");
    window->SetLocalScale(0.6f);
    Tween::Scale(window, 1).Over(0.35f).Ease(Ease::OutBack);
    const Ref<CanvasGroup> group = window->Get<CanvasGroup>();
    group->SetAlpha(0);
    Tween::Fade(group, 1).Over(0.15f);
}

void TestScene::ClosePanel() {
    const Ref<Object> window = panel_->Find("Rect");
    Blur(0);
    Tween::Fade(window->Get<CanvasGroup>(), 0).Over(0.18f);
    // The fade ends 0.02 seconds before the scaling, so the window is already invisible when the
    // panel is switched off.
    Tween::Scale(window, 0.7f).Over(0.2f).Ease(Ease::InBack).OnComplete([panel = panel_] { panel->SetActive(false); });
}

void TestScene::Pay(Vec3 from) {
    const Ref<Camera> camera = Camera::Main();
    const Ref<Object> coin = NewObject("Coin", &GetObject());
    const Ref<SpriteRenderer> picture = coin->Add<SpriteRenderer>();
    picture->sprite = Assets::Get<Sprite>("ui/coin");
    picture->sortingOrder = 50;
    coin->SetPosition(from);
    coin->SetLocalScale(0.4f);
    // The counter lives on the window and the coin in the world, so the goal is worked out once,
    // at the start of the flight.
    const Vec3 to = camera->ToPlane(Interface::WindowPosition(*counter_));
    Tween::Sequence()
        .Append(Tween::Path(coin, {from + Vec3(0.4f, 1.2f, 0), to}).Over(0.7f).Ease(Ease::InOutQuad))
        .Join(Tween::Scale(coin, 0.85f).Over(0.3f).Ease(Ease::OutBack))
        .OnComplete([this, coin] {
            Destroy(coin);
            // The coin counts when it lands, not when the piece is touched.
            counter_->Parent()->GetInChildren<Label>()->text = std::to_string(++coins_);
            // Coins can land less than 0.3 seconds apart. Ending the counter's older tweens first
            // keeps two punches from working on the same scale.
            Tween::KillAll(counter_, true);
            Tween::PunchScale(counter_, Vec3(0.25f), 4).Over(0.3f);
        })
        .With(this);
}

void TestPiece::Begin() {
    skeleton_ = GetObject().Add<Skeleton>();
    skeleton_->clips = Assets::Get<AnimationSet>("Piece");
    // Slightly different speeds keep the pieces from breathing in step.
    skeleton_->speed = Random::Effects().Range(0.85f, 1.1f);
    skeleton_->Play(0, "breathe", true);
    skeleton_->mix = 0.08f;
    Every(Random::Effects().Range(1.0f, 9.0f), 9, [this] {
        // Track 1 is shared with the cheer, so a look is left out while something plays there.
        if (!skeleton_->Current(1)) Do("look");
    });
}

void TestPiece::Do(const std::string& what) {
    // Plays once on track 1 while the breathing goes on in track 0. Clearing the track at the end
    // frees it for the next look.
    skeleton_->Play(1, what)->ended.Add(this, [this] { skeleton_->ClearTrack(1); });
}

void TestPiece::OnTouchDown(const Touch&) {
    Do("cheer");
    GetInParents<TestScene>()->Pay(Position());
}

}  // namespace engine
