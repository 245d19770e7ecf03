#include "game/match3_classic/views/ClassicBoardView.h"

#include "engine/core/Tween.h"
#include "game/match3_classic/views/BoardOrder.h"
#include "game/match3_classic/views/BoardParts.h"
#include "game/match3_classic/views/CameraShaker.h"

namespace QzMatch3 {

REGISTER(ClassicBoardView)

using engine::Ref;
using engine::Tween;
using engine::Vec2;
using engine::Vec3;

namespace {
struct WinScreenBoardInAnimation {
    FIELDS(WinScreenBoardInAnimation, engine::Record, duration, offset, scale, curve)
    float duration = 0;
    Vec3 offset{0}, scale{1};
    engine::Curve curve;
};
struct WinScreenBoardOutAnimation {
    FIELDS(WinScreenBoardOutAnimation, engine::Record, duration, offset, outCurve)
    float duration = 0;
    Vec3 offset{0};
    engine::Curve outCurve;
};
SettingsPart<WinScreenBoardInAnimation> wayIn{&Match3Settings::winScreenInAnimation};
SettingsPart<WinScreenBoardOutAnimation> wayOut{&Match3Settings::winScreenBoardOutAnimation};
}  // namespace

void ClassicBoardView::Show(Ref<Match3Game> game) {
    if (parts_) engine::Destroy(Ref<engine::Object>(&parts_->GetObject()));  // of the game before it
    game_ = std::move(game);
    parts_ = engine::MakeFromLayout("classic/Board", &GetObject())->Get<BoardParts>();
    for (const auto& renderer : parts_->GetObject().GetAllInChildren<engine::Drawable>(true))
        renderer->GetObject().layer = GetObject().layer;
    parts_->Show(*game_, Place());

    BoardShow& show = game_->show;
    show.shakes.Add(parts_, [this](const Match3Settings::CameraShakeSettings& shake) {
        CameraShaker::Shake(shake, game_->settings().generalSettings.shakeScale);
    });
}

void ClassicBoardView::StartInAnimation() {
    const Vec3 place = GetObject().LocalPosition(), scale = GetObject().LocalScale();
    GetObject().SetLocalPosition(place + wayIn->offset);
    GetObject().SetLocalScale(scale * wayIn->scale);
    const Ref<engine::Object> board(&GetObject());
    Tween::MoveLocal(board, place).Over(wayIn->duration).Ease(wayIn->curve);
    Tween::Scale(board, scale).Over(wayIn->duration).Ease(wayIn->curve);
}
void ClassicBoardView::StartWinScreenBoardAnimation() {
    Tween::MoveLocal(Ref<engine::Object>(&GetObject()), GetObject().LocalPosition() + wayOut->offset)
        .Over(wayOut->duration)
        .Ease(wayOut->outCurve);
}

void ClassicBoardView::LateUpdate() {
    if (parts_ && game_ && game_->board) parts_->Follow(*game_);
}

void ClassicBoardView::OnDestroy() {
    game_ = nullptr;
    parts_ = nullptr;
}

void ClassicBoardView::Draw(engine::DrawList& list) {
    if (parts_) parts_->pieces->Draw(list, Style(list));
}

}  // namespace QzMatch3
