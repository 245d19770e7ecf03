#include "tests/game/match3_classic/input/Finger.h"

#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "game/match3_classic/game/Match3Game.h"

using namespace engine;

namespace QzMatch3 {

Finger::Finger(Match3Game& game) : game_(game) {
    static constexpr const char* layout =
        "Scene\n  Eye at=0,0,-10\n    .Camera\n  Touch\n    .InputHandler\n    .PlayerInput";
    scene_ = Application::Current().world->BuildLayout(*Layout::Parse(layout, "finger"), nullptr);
    input = scene_->GetInChildren<PlayerInput>();
    input->SetCamera(scene_->GetInChildren<Camera>());
    input->Init(game);
    game.show.bolts.Add(scene_.Get(), [this](Ref<LightingBolt> bolt) { bolts.push_back(bolt); });
}

Finger::~Finger() {
    input->Cancel();
    Destroy(scene_);
}

Touch Finger::TouchAt(Vec2 place) const {
    return {.position = Vec2(scene_->GetInChildren<Camera>()->ToScreen(Vec3(place, 0)))};
}

void Finger::Press(IntVector2 cell) {
    Application::Current().Step();  // presses are told apart by their frame
    place_ = press_ = game_.LocalPositionOfCenter(cell);
    input->input->OnTouchDown(TouchAt(place_));
    isDown_ = true;
}
void Finger::Drag(Vec2 way) { input->input->OnDrag(TouchAt(place_ = press_ + way)); }
void Finger::Lift() {
    input->input->OnTouchUp(TouchAt(place_));
    isDown_ = false;
}

Bolts Finger::ShownBolts() const {
    Bolts shown = bolts;
    std::erase_if(shown, [](const auto& bolt) { return !bolt || !bolt->isActive; });
    return shown;
}

}  // namespace QzMatch3
