#include "game/events/common/EventPanel.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/format/Countdown.h"

namespace {

RacingTimeGameManager& Race() { return *RacingTimeGameManager::Instance(); }

void Show(Countdown& time) {
    const char* const idle = Race().IsReady() ? "Start!" : "Finish!";
    if (Race().IsOpening())
        time.Run(Race().EndEventTime(), idle, &Countdown::Minutes);
    else
        time.Stay(idle);
}

}  // namespace

/// Into the race, from the home screen.
class RacingTimeGameEntryBtn : public MainEntryBtnBase {
    FIELDS(RacingTimeGameEntryBtn, MainEntryBtnBase, countdownText)
public:
    engine::Ref<Countdown> countdownText;

    void Refresh() override {
        SetActive(Match3StagesDB::instance()->passedStages() >= Race().config().GetNextUnlockLevel(0));
        Show(*countdownText);
    }
    void OnClick() override {
        if (Race().IsOpening())
            GameModule::UI->OpenPanel(UIType::RacingTimeGamePanel, Match3StagesDB::instance()->passedStages());
        else
            GameModule::UI->OpenPanel(UIType::RacingTimeStartPanel,
                                      StartPanelParam{Race().IsReady(), Race().NextUnlockLevel()});
    }
};
REGISTER(RacingTimeGameEntryBtn)

/// The same beside the win dialog, while a race runs.
class RacingTimeWinBtn : public Match3Core::EventButton {
    FIELDS(RacingTimeWinBtn, Match3Core::EventButton, countdownText)
public:
    engine::Ref<Countdown> countdownText;

    bool IsActive() override { return Race().IsOpening(); }
    void Init() override { Show(*countdownText); }
    void ClickCallback() override {
        EventButton::ClickCallback();
        GameModule::UI->OpenPanel(UIType::RacingTimeGamePanel, Match3StagesDB::instance()->passedStages());
    }
};
REGISTER(RacingTimeWinBtn)
