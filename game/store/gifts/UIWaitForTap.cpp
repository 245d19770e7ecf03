/*
 * Shows the tap container and holds one wait at a time, which the first tap or `Hide` ends; the
 * routine and the callback share `tapState`.
 */
#include "game/store/gifts/UIWaitForTap.h"

#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(UIWaitForTap)

Routine UIWaitForTap::DoWaitForTap() {
    OnTap({});
    co_await Until([this] { return !tapState.isWaitingForTap || tapState.isTapped; });
}

void UIWaitForTap::OnTap(std::function<void()> action) {
    tapState = {.isWaitingForTap = true, .onTap = std::move(action)};
    QzUtil::Show(tapContainer);
}

void UIWaitForTap::Hide() {
    tapState = {};
    QzUtil::Hide(tapContainer);
}

void UIWaitForTap::ButtonCallback_OnTap() {
    if (!tapState.isWaitingForTap || tapState.isTapped) return;
    SetActive(false);
    // Set before the action runs, because the action may call `OnTap` and begin a new wait.
    tapState.isTapped = true;
    tapState.CallOnTap();
}
