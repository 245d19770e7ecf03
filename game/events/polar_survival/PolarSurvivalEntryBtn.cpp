#include "game/events/common/EventPanel.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/format/Countdown.h"

/// Onto the ice, from the home screen.
class PolarSurvivalEntryBtn : public MainEntryBtnBase {
    FIELDS(PolarSurvivalEntryBtn, MainEntryBtnBase, countdownText)
public:
    using State = PolarSurvivalManager::EventState;
    engine::Ref<Countdown> countdownText;

    void Awake() override {
        PolarSurvivalManager::Instance()->OnNeedRefreshUI.Add(this, &PolarSurvivalEntryBtn::Refresh);
        MainEntryBtnBase::Awake();
    }
    void Refresh() override {
        PolarSurvivalManager& event = *PolarSurvivalManager::Instance();
        SetActive(Match3StagesDB::instance()->passedStages() >= event.config().GetNextUnlockLevel(0));
        if (event.IsOpening() && event.CurEventState() != State::Failed)
            countdownText->Run(event.EndEventTime(), "Finish!", &Countdown::Hours);
        else if (event.IsReady())
            countdownText->Run(event.EndUnlockTime(), "Finish!", &Countdown::Hours);
        else
            countdownText->Stay("Finish!");
    }
    void OnClick() override {
        PolarSurvivalManager& event = *PolarSurvivalManager::Instance();
        const State state = event.CurEventState();
        if (state == State::Ready || state == State::End)
            GameModule::UI->OpenPanel(UIType::PolarSurvivalStartPanel,
                                      StartPanelParam{event.IsReady(), event.NextUnlockLevel()});
        else
            GameModule::UI->OpenPanel(UIType::PolarSurvivalPanel, false);
    }
};
REGISTER(PolarSurvivalEntryBtn)
