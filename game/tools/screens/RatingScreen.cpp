/*
 * Leads the player through up to three messages in one coroutine, started each time the screen is
 * enabled. Ask shows a message and opens buttonState for an answer; both buttons end in Answer,
 * which closes it and so lets the coroutine go on. A yes to the last question is recorded before
 * the store is called.
 */
#include "game/tools/screens/RatingScreen.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/tools/screens/RateCallerSettings.h"

REGISTER(RatingScreen)

using engine::Log;
using engine::Routine;
using engine::Until;

void RatingScreen::OnEnable() { StartUntilHidden(DoDialogue()); }

/// Without words for an answer, a tap anywhere goes on.
void RatingScreen::Ask(std::string question, std::string yes, std::string no) {
    mainlabel->SetKey(question);
    yesLabel->SetKey(yes);
    noLabel->SetKey(no);
    ShowOnly(yes.empty() ? clickToContinueStyle : buttonStyle);
    QzSoundSystem::Play(SFXType::FlyIn);
    // Taps before the first message do nothing, since isDone starts out true and is cleared only
    // here.
    buttonState = {false, false, engine::Time::RealNow()};
}

void RatingScreen::Answer(bool yes) {
    Log::Info("{}", yes ? "On Yes" : "On No");
    Log::Info("BUTTON PRESS");
    // One answer counts for each message. With a minimum of 0.5, a press after 0.3 seconds is
    // dropped and has to be repeated.
    if (buttonState.isDone || engine::Time::RealNow() - buttonState.since < minTimeBeforeClick) return;
    buttonState.isAccepted = yes;
    buttonState.isDone = true;
    Log::Info("Is Done");
}

Routine RatingScreen::DoDialogue() {
    const auto isAnswered = [this] { return buttonState.isDone; };
    const auto policy = RateCallerSettings::instance();
    Ask("Are you enjoying Wrenchvale?", "Yes", "No");
    co_await Until(isAnswered);
    if (!buttonState.isAccepted) {
        policy->OnUserNotLike();
        Close();
        co_return;
    }
    Ask("Wohoo!!!", "", "");
    mainAnimation->Play(inState);
    // Either button will do here: isAccepted is not read before the next Ask clears it.
    co_await Until(isAnswered);
    Ask("Please leave us a Rating", "Yes", "Later");
    mainAnimation->Play(inState);
    co_await Until(isAnswered);
    if (buttonState.isAccepted) {
        policy->OnUserRated();
        QzSupportMenu::instance().showRateApp(ConfigBase::instance()->rateProvider);
    }
    Close();
}
