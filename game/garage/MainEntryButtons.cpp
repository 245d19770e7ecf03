#include "game/garage/MainEntryButtons.h"

#include "game/Match3Core/ui/Match3Entry.h"

REGISTER(MainButtonGroup)

void MainEntryBtnBase::Awake() {
    if (!btn) btn = Get<engine::Button>();
    if (btn) btn->onClick.Add(this, &MainEntryBtnBase::OnClick);
    Refresh();
}

void MainButtonGroup::Awake() {
    if (const auto entry = Match3Core::Match3Entry::Instance())
        entry->OnGameFinished.Add(this, &MainButtonGroup::Refresh);
    Start([this]() -> engine::Routine {  // days begin and end while the player stands here
        for (;; Refresh()) co_await engine::Seconds(60);
    });
}

/// Hidden ones as well: this is how they come to light.
void MainButtonGroup::Refresh() {
    if (needRefreshBtns.empty()) needRefreshBtns = GetObject().GetAllInChildren<MainEntryBtnBase>(true);
    for (const auto& button : needRefreshBtns)
        if (button) button->Refresh();
}
