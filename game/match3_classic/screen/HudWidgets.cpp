#include "game/match3_classic/screen/HudWidgets.h"

#include "game/match3_classic/screen/StageScreens.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/format/QzFormat.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

REGISTER(GameScreenMenu)
REGISTER(LivesCountDisplay)
REGISTER(PlayButton)

namespace {
constexpr float kMenuDelay = 0.15f;
}

void GameScreenMenu::OnEnable() {
    state = State::Closed;
    exitButtonInAnimation->Stop();
    exitButtonOutAnimation->Stop();
    exitButtonInAnimation->Init();
    QzUtil::Hide(backgroundButton);
}

void GameScreenMenu::Show() {
    exitButtonOutAnimation->Stop();
    exitButtonInAnimation->Init();
    exitButtonInAnimation->Play(kMenuDelay);
    QzUtil::Show(backgroundButton);
    state = State::Open;
}

void GameScreenMenu::Hide() {
    exitButtonInAnimation->Stop();
    exitButtonOutAnimation->Init();
    exitButtonOutAnimation->Play(0);
    QzUtil::Hide(backgroundButton);
    state = State::Closed;
}

void GameScreenMenu::ButtonCallback_OnMenuButtonClicked() {
    const bool isOpening = state == State::Closed;
    isOpening ? Show() : Hide();
    QzSoundSystem::Play(isOpening ? SFXType::ButtonPress : SFXType::CancelPress);
}

void LivesCountDisplay::Update() {
    if ((time_ += engine::Time::Delta()) < regenerationIntervalSeconds) return;
    time_ = 0;
    UpdateVisualy();
}

void LivesCountDisplay::UpdateVisualy() {
    EnergyManager& lives = *EnergyManager::instance();
    VisibilityHelper visibility;
    visibility.SetActive(widgetsToHide, false);
    const auto show = [&](const VisualStyleSet& style, const std::string& words) {
        style.Apply(visibility);
        QzUtil::ChangeText(livesText, words);
    };
    QzUtil::ChangeText(heartsLivesText, lives.ownedPlayCoins());
    if (lives.isLimitedFreeEnergyActive())
        show(infiniteEnergyCountStyle, QzFormat::FormatTimeSpan(lives.limitedEnergyTimespanLeft()));
    else if (lives.isFullLives())
        show(fullLivesCountStyle, Translated("Full"));
    else
        show(livesCountStyle, QzFormat::FormatTimeSpan(int64_t(lives.secToNextCoin()) * engine::Clock::second));
    visibility.Complete();
}

void PlayButton::OnClick() {
    QzPlayerSettings::instance()->walletManager.AddCurrency(CurrencyType::coins, int(coins.Random()));
}

}  // namespace QzMatch3
