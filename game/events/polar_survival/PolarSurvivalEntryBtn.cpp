// The ways onto the ice.
#include "game/events/common/EventBasics.h"
#include "game/events/common/EventMatchPanel.h"
#include "game/events/polar_survival/PolarSurvivalPanel.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/Translate.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/MainEntryButtons.h"

using namespace engine;

namespace {
PolarSurvivalManager& Polar() { return *PolarSurvivalManager::Instance(); }
}  // namespace

class PolarSurvivalStartPanel : public EventStartPanel {
    FIELDS(PolarSurvivalStartPanel, EventStartPanel, potText)
public:
    Ref<Label> potText;

    void Awake() override { potText->text = std::to_string(Polar().config().totalCoinAmount); }

private:
    std::vector<std::string> DrawOpponents() override { return Polar().GetAiPlayerAvatars(); }

    void FindPlayers(std::vector<std::string> avatars) override {
        GameModule::UI->OpenPanel(UIType::EventMatchPanel,
                                  EventMatchPanelParam{.totalPlayerCount = 100,
                                                       .openPanelType = UIType::PolarSurvivalPanel,
                                                       .playerAvatars = std::move(avatars),
                                                       .continueCallback = [] { Polar().StartEvent(); },
                                                       .continueParam = false});
        ProductAnalyticsTrack::IndependentEventRecord("PolarSurvival");
    }
};
REGISTER(PolarSurvivalStartPanel)

/// On the home screen.
class PolarSurvivalEntryBtn : public MainEntryBtnBase {
    FIELDS(PolarSurvivalEntryBtn, MainEntryBtnBase, countdownText)
public:
    Ref<Countdown> countdownText;

    void Awake() override {
        Polar().OnNeedRefreshUI.Add(this, &PolarSurvivalEntryBtn::Refresh);
        MainEntryBtnBase::Awake();
    }
    void Refresh() override {
        const bool runs = Polar().IsOpening() && !Polar().IsFailed();
        const int64_t end = runs ? Polar().EndEventTime() : Polar().IsReady() ? Polar().EndUnlockTime() : 0;
        countdownText->Run(end, Translate("Finish!"), &Countdown::Hours);
        SetActive(PassedStages() >= Polar().config().GetNextUnlockLevel(0));
    }
    void OnClick() override { PolarSurvivalPanel::OpenAsItStands(); }
};
REGISTER(PolarSurvivalEntryBtn)
