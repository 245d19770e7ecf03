#include "game/garage/MainEntryButtons.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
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
    // Buttons put some of their words together by themselves.
    if (GameModule::Localization) GameModule::Localization->AddTextUpdateListener({this, &MainButtonGroup::Refresh});
}

/// Hidden ones as well: this is how they come to light.
void MainButtonGroup::Refresh() {
    if (needRefreshBtns.empty()) needRefreshBtns = GetObject().GetAllInChildren<MainEntryBtnBase>(true);
    for (const auto& button : needRefreshBtns)
        if (button) button->Refresh();
}
