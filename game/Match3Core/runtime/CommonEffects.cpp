#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/PoolManager.h"

namespace Match3Core {

using engine::Ref;

/// The render messages that the queue shows by itself.

void RenderManager::Serve(RenderMessageType, const Payload::ShowStandbyEffect& message) {
    if (message.elem) PieceView::ShowStandby(message.elem, message.isShowAnim);
}

void RenderManager::Serve(RenderMessageType, const Payload::ShowOrHideSprite& message) {
    message.renderer->hidden = !message.flag;
}

void RenderManager::Serve(RenderMessageType, const Payload::ChangeSprite& message) {
    if (!BoardView::Picture(message.sprite)) return engine::Log::Warning("Sprite not found in ElementPictures.");
    message.renderer->pictureCode = message.sprite;
}

void RenderManager::Serve(RenderMessageType, const Payload::ProcessWhiteCloud& message) {
    PlaySound("cloud_match");
    message.element->hidden = true;
    ShowEffect(ElementType::Cloud_0, *message.element->board, message.position, 0.6f);
}

}  // namespace Match3Core
