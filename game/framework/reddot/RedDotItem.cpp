#include "game/framework/reddot/RedDotItem.h"

#include "engine/core/Tween.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/reddot/RedDotManager.h"

using namespace engine;

REGISTER(RedDotItem)

void RedDotItem::SetDotState(bool isShow, int dotCount) {
    if (isShow && m_DotCountText) m_DotCountText->text = dotCount < 0 ? "" : std::to_string(dotCount);
    // Beside a gift that counts down it is told so in every frame: the pulse goes on.
    if (isShow && m_DotObj->IsActiveSelf() && Tween::IsTweening(m_DotObj)) return;
    Tween::KillAll(m_DotObj);
    m_DotObj->SetActive(isShow);
    if (!isShow) return;
    m_DotObj->SetLocalScale(1);
    Tween::Scale(m_DotObj, 1.1f).Over(0.3f).Loops(-1, true);
}

void RedDotItem::OnEnable() {
    if (path.empty() || !GameModule::RedDot) return;
    const auto show = [this](int count) { SetDotState(count > 0); };
    GameModule::RedDot->SetRedDotNodeCallBack(path, {this, [show](const RedDotNode& node) { show(node.rdCount); }});
    show(GameModule::RedDot->GetRedDotCount(path));
}
