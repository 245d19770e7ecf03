// Processor time of whole frames, without drawing. Aims: a busy frame below 4 ms, an idle one below 50 µs.
#include <benchmark/benchmark.h>

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/TextMesh.h"
#include "engine/ui/Label.h"

namespace engine {
namespace {

class Drifter : public Component {
    FIELDS(Drifter, Component, speed)
public:
    Vec3 speed{0};
    // The speed is per second, so the path covered does not depend on the frame rate.
    void Update() override { GetObject().SetLocalPosition(GetObject().LocalPosition() + speed * Time::Delta()); }
};

/// 5,000 moving sprites of two atlases on 50 boards, 500 tweens, and 100 labels of which ten change.
void BusyFrame(benchmark::State& state) {
    Application application;
    DrawList& list = Graphics::Current().list;
    NewObject("Camera")->Add<Camera>();
    // Pieces take the two textures in turn. As the sorting order is i % 10, each order holds one
    // texture only: piece 13 has texture 1 and order 3, piece 14 texture 0 and order 4.
    const std::shared_ptr<const Texture> pages[] = {std::make_shared<Texture>(Bitmap(8, 8)),
                                                    std::make_shared<Texture>(Bitmap(8, 8))};
    std::vector<Ref<SpriteRenderer>> sprites;
    for (int board = 0; board < 50; ++board) {
        const Ref<Object> parent = NewObject("Board");
        for (int i = 0; i < 100; ++i) {
            const Ref<Object> piece = NewObject("Piece", parent);
            piece->SetLocalPosition({Random::Effects().Range(-9.f, 9.f), Random::Effects().Range(-5.f, 5.f), 0});
            piece->Add<Drifter>()->speed = {0.1f, 0.05f, 0};
            sprites.push_back(piece->Add<SpriteRenderer>());
            sprites.back()->sprite = Make<Sprite>(pages[i % 2]);
            sprites.back()->sortingOrder = i % 10;
        }
    }
    // Two tweens on each of the first 250 sprites make the 500; these are the pieces of the first
    // two boards and half of the third.
    for (size_t i = 0; i < 250; ++i) {
        Tween::Scale(sprites[i], 1.2f).Over(0.5f).Loops(-1, true);
        Tween::Fade(sprites[i], 0.5f).Over(0.7f).Loops(-1, true);
    }
    std::vector<Ref<TextMesh>> labels;
    for (int i = 0; i < 100; ++i) {
        labels.push_back(NewObject("Label")->Add<TextMesh>());
        labels.back()->text = fmt::format("Collect {} more", i);
        // Above the sprites, whose orders end at 9.
        labels.back()->sortingOrder = 20;
    }

    int frame = 0;
    size_t commands = 0;
    for (auto _ : state) {
        // The number grows with each label and not with each frame: the first frame writes 1 to
        // 10, the second 11 to 20. No text comes twice, so each of the ten labels really changes.
        for (size_t i = 0; i < 10; ++i) labels[i]->text = fmt::format("{} left", ++frame);
        application.Step();
        // Fills the list without drawing it. It must be cleared each time, or the next frame's
        // commands would be added to these.
        Graphics::Current().Collect();
        commands = list.Sorted().size();
        list.Clear();
    }
    state.counters["commands"] = double(commands);
}
BENCHMARK(BusyFrame)->Unit(benchmark::kMillisecond);

// The 200 renderers get no sprite and nothing moves, so what remains is the cost of stepping
// objects that have nothing to do.
void IdleFrame(benchmark::State& state) {
    Application application;
    for (int i = 0; i < 200; ++i) NewObject("Piece")->Add<SpriteRenderer>();
    for (auto _ : state) application.Step();
}
BENCHMARK(IdleFrame)->Unit(benchmark::kMicrosecond);

/// A full screen of interface: 300 images and 100 labels in 50 rows, none or ten of the labels changing.
void InterfaceFrame(benchmark::State& state) {
    Application application;
    // The indent in this text gives the nesting, so the rows appended below must stay four blanks
    // deep to be children of List. Each row has six images, its own and those of A to E, and two
    // labels.
    std::string layout = "Canvas\n  .Canvas\n  List size=1800x1000\n    .ColumnLayout fit=Height\n";
    for (int i = 0; i < 50; ++i)
        layout += R"(    Row size=1700x60
      .RowLayout spacing=4
      .Image
      A size=60x60
        .Image
      B size=60x60
        .Image
      C size=60x60
        .Image
      D size=60x60
        .Image
      E size=60x60
        .Image
      Name size=400x60
        .Label text="Collect all the pieces"
      Count size=100x60
        .Label text=12/20 fit=Width
)";
    World::Current().BuildLayout(*Layout::Parse(layout, "bench"), nullptr);
    const std::vector<Ref<Label>> labels = FindAll<Label>();
    int frame = 0;
    for (auto _ : state) {
        // The first argument is how many labels change, and must not exceed the 100 that were
        // found.
        for (int i = 0; i < state.range(0); ++i) labels[i]->text = fmt::format("{} left", ++frame);
        application.Step();
        // With the second argument set, the time also includes application.draw and the clearing
        // of what it put in the list.
        if (state.range(1)) {
            application.draw();
            Graphics::Current().list.Clear();
        }
    }
}
BENCHMARK(InterfaceFrame)
    ->ArgNames({"changing", "collected"})
    ->Args({0, 0})
    ->Args({10, 0})
    ->Args({0, 1})
    ->Args({10, 1})
    ->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
