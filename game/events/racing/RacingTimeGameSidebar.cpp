/*
 * Fills the list of places for a running race and brings it in beside another window. Enabling the
 * sidebar restarts its countdown and refills the rows from the race manager, so showing it is what
 * refreshes it.
 */
#include "game/events/racing/RacingTimeGameSidebar.h"

#include "engine/animation/Animator.h"
#include "game/events/common/EventBasics.h"
#include "game/events/racing/RacingTimeGameManager.h"

using namespace engine;

REGISTER(RacingTimePlayerViewItem)
REGISTER(RacingTimeGameSidebar)

void RacingTimePlayerViewItem::Init(const InitParam& param) {
    passedLevelText->text = std::to_string(param.passedLevel);
    rankText->text = std::to_string(param.ranking);
    // Places 1 to 3 go without a number; from 4 on it is shown.
    rankText->SetEnabled(param.ranking >= 4);
    avatarImg->sprite = EventAiConfig::Avatar(param.avatarPath);
    itemBg->sprite = param.isPlayer ? playerItemBgSprite : normalItemBgSprite;
}

void RacingTimeGameSidebar::OnEnable() {
    countdownText->Run(RacingTimeGameManager::Instance()->EndEventTime(), "00:00", &Countdown::Minutes);
    Init();
}

void RacingTimeGameSidebar::Init() {
    RacingTimeGameManager& race = *RacingTimeGameManager::Instance();
    for (const AiPlayerData& racer : race.AiPlayerDataList()) {
        const bool isPlayer = racer.id == 0;
        // Rows are counted from 0 and places from 1, so place 1 fills row 0. The places must be
        // distinct and within the list: at() throws for place 0 or for one beyond the last row.
        playerViewItems.at(size_t(racer.curRanking - 1))
            ->Init({.passedLevel = isPlayer ? PassedStages() : race.StartLevel() + racer.curForwardStep,
                    .ranking = racer.curRanking,
                    .avatarPath = isPlayer ? EventAiConfig::playerAvatar : racer.avatarPath,
                    .isPlayer = isPlayer});
    }
}

/// Brings the sidebar in beside a window that knows nothing of races.
class RaceSidebarHolder : public Component {
    FIELDS(RaceSidebarHolder, Component, sidebar)
public:
    Ref<RacingTimeGameSidebar> sidebar;

    void OnEnable() override {
        // Hidden first, so that the later Show really activates it and thereby runs its OnEnable.
        sidebar->Hide();
        if (RacingTimeGameManager::Instance()->IsOpening()) StartUntilHidden(ShowSoon());
    }

private:
    Routine ShowSoon() {
        co_await Seconds(0.4f);
        sidebar->Show();
        sidebar->Get<Animator>()->Play("SidebarOpenAnim");
    }
};
REGISTER(RaceSidebarHolder)
