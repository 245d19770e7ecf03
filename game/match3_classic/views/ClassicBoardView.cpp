/*
 * Ties one game to the board parts that show it. Show builds the parts from a layout and hooks the
 * game's shakes to the camera, LateUpdate lets the parts follow the game, and Draw has the pieces
 * drawn; before Show and after OnDestroy the last two do nothing.
 */
#include "game/match3_classic/views/ClassicBoardView.h"

#include "game/match3_classic/views/BoardOrder.h"
#include "game/match3_classic/views/BoardParts.h"
#include "game/match3_classic/views/CameraShaker.h"

namespace QzMatch3 {

REGISTER(ClassicBoardView)

using engine::Ref;

void ClassicBoardView::Show(Ref<Match3Game> game) {
    if (parts_) engine::Destroy(Ref<engine::Object>(&parts_->GetObject()));  // of the game before it
    game_ = std::move(game);
    parts_ = engine::MakeFromLayout("classic/Board", &GetObject())->Get<BoardParts>();
    // The layout comes with layers of its own, so its drawables, inactive ones too, take over the
    // layer of this view.
    for (const auto& renderer : parts_->GetObject().GetAllInChildren<engine::Drawable>(true))
        renderer->GetObject().layer = GetObject().layer;
    parts_->Show(*game_, Place());

    BoardShow& show = game_->show;
    show.shakes.Add(parts_, [this](const Match3Settings::CameraShakeSettings& shake) {
        CameraShaker::Shake(shake, game_->settings().generalSettings.shakeScale);
    });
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
