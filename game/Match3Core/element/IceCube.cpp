#include "game/Match3Core/element/IceCube.h"

#include "engine/animation/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

void IceCube::Init(int type) {
    type_ = type;
    if (type == ElementType::IceCube_0 || type == ElementType::IceCube_1) level = type - ElementType::IceCube_0 + 1;
}

void IceCube::InitRenderObj() {
    if (view_ || level < 1) return;
    view_ = PieceView::Attach(m_Element, GeneralConfig::Loaded().ElementFlags.at(type_));
    if (view_) m_SpriteRender = view_->GetInChildren<engine::SpriteRenderer>();
}

void IceCube::Trigger(MatchState& hit) {
    if (level < 1) return;
    level = std::exchange(hit.cell->DestroyBlock, false) ? 0 : level - 1;
    if (m_SpriteRender) m_SpriteRender->sprite = GeneralConfig::Picture(GeneralConfig::crackedIceCube);
    if (view_) view_->Get<engine::Animator>()->Play("cracked");
    const engine::Ref<Element> piece = m_Element;
    RemoveMatchTool::RemoveMatch(*hit.board, piece);
    if (level > 0) return;
    TargetTool::UpdateTargetState(*hit.board, ElementType::IceCube_0);
    piece->RemoveFlag(this);  // a jewel is free now, and may have arrived
    DropAndMoveTool::CheckDrop(*hit.board, *hit.cell);
    Destroy(view_);
}

}  // namespace Match3Core
