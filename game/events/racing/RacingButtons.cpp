// The ways into a race.
#include "game/events/common/EventBasics.h"
#include "game/events/common/EventMatchPanel.h"
#include "game/events/common/EventPanel.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/Translate.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"
#include "game/Match3Core/ui/EventButton.h"
#include "game/shared/format/Countdown.h"

using namespace engine;

namespace {

RacingTimeGameManager& Race() { return *RacingTimeGameManager::Instance(); }

// Both buttons draw their state here. EndEventTime answers 0 when no race runs, so the text handed
// over covers that case: "Start!" if one could begin, "Finish!" if not. IsPrizeWaiting moves the
// racers up to the present moment before it answers.
void ShowState(Countdown& time, Object& prizeWaits) {
    time.Run(Race().EndEventTime(), Translate(Race().IsReady() ? "Start!" : "Finish!"), &Countdown::Minutes);
    prizeWaits.SetActive(Race().IsPrizeWaiting());
}

}  // namespace

class RacingTimeStartPanel : public EventStartPanel {
    FIELDS(RacingTimeStartPanel, EventStartPanel)
private:
    // GeneratorAi does more than answer: it replaces the saved field with the player and newly
    // drawn racers. The faces shown while players are sought are therefore those of the racers who
    // will drive.
    std::vector<std::string> DrawOpponents() override {
        std::vector<std::string> avatars;
        for (const AiPlayerData& racer : Race().GeneratorAi()) avatars.push_back(racer.avatarPath);
        return avatars;
    }

    void FindPlayers(std::vector<std::string> avatars) override {
        // The race starts in continueCallback, so its time does not run before that is called. The
        // callback reads the passed stages anew, while continueParam keeps their number from now.
        GameModule::UI->OpenPanel(UIType::EventMatchPanel,
                                  EventMatchPanelParam{.totalPlayerCount = 5,
                                                       .openPanelType = UIType::RacingTimeGamePanel,
                                                       .playerAvatars = std::move(avatars),
                                                       .continueCallback = [] { Race().StartEvent(PassedStages()); },
                                                       .continueParam = PassedStages()});
        ProductAnalyticsTrack::IndependentEventRecord("RacingTime");
    }
};
REGISTER(RacingTimeStartPanel)

/// On the home screen.
class RacingTimeGameEntryBtn : public MainEntryBtnBase {
    FIELDS(RacingTimeGameEntryBtn, MainEntryBtnBase, countdownText, badge)
public:
    Ref<Countdown> countdownText;
    Ref<Object> badge;  // a prize waits

    void Awake() override {
        countdownText->ended.Add(this, &RacingTimeGameEntryBtn::Refresh);
        MainEntryBtnBase::Awake();
    }
    void Refresh() override {
        ShowState(*countdownText, *badge);
        // Asked with 0, the config answers the level of the very first race. Once that is reached
        // the button stays, also between races.
        SetActive(PassedStages() >= Race().config().GetNextUnlockLevel(0));
    }
    void OnClick() override {
        // A waiting prize goes before a new race, because StartEvent clears the arrivals and the
        // prize with them.
        if (Race().IsOpening() || Race().IsPrizeWaiting())
            return GameModule::UI->OpenPanel(UIType::RacingTimeGamePanel, PassedStages());
        GameModule::UI->OpenPanel(UIType::RacingTimeStartPanel,
                                  StartPanelParam{Race().IsReady(), Race().NextUnlockLevel()});
    }
};
REGISTER(RacingTimeGameEntryBtn)

/// Beside the win dialog, while a race runs.
class RacingTimeWinBtn : public Match3Core::EventButton {
    FIELDS(RacingTimeWinBtn, Match3Core::EventButton, countdownText, badge)
public:
    Ref<Countdown> countdownText;
    Ref<Object> badge;

    // Unlike the entry on the home screen, this one does not stay for a prize that outlasts its
    // race.
    bool IsActive() override { return Race().IsOpening(); }
    void Init() override { ShowState(*countdownText, *badge); }
    void ClickCallback() override {
        EventButton::ClickCallback();
        GameModule::UI->OpenPanel(UIType::RacingTimeGamePanel, PassedStages());
        Init();  // its prize is taken
    }
};
REGISTER(RacingTimeWinBtn)
