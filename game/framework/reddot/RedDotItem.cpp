#include "game/framework/reddot/RedDotItem.h"

#include "engine/core/Tween.h"

using namespace engine;

REGISTER(RedDotItem)

void RedDotItem::SetDotState(bool isShow, int dotCount) {
    Tween::KillAll(m_DotObj);
    m_DotObj->SetActive(isShow);
    if (!isShow) return;
    m_DotObj->SetLocalScale(1);
    Tween::Scale(m_DotObj, 1.1f).Over(0.3f).Loops(-1, true);
    if (m_DotCountText) m_DotCountText->text = dotCount < 0 ? "" : std::to_string(dotCount);
}
