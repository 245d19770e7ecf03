#include "game/Match3Core/ui/WellDone.h"

#include "engine/core/Application.h"
#include "engine/core/Tween.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace Match3Core {

REGISTER(WellDoneContainer)
REGISTER(WellDoneScreen)

using engine::Ease;
using engine::Tween;
using engine::Vec2;

namespace {
constexpr float lasts = 2.1f;
}

void WellDoneContainer::Awake() {
    if (streakPart) streakInitPos = streakPart->AnchoredPosition();
}

void WellDoneContainer::Show(std::function<void()> onComplete) {
    onComplete_ = std::move(onComplete);
    SetActive(true);
    StreakUIInit();
    QzSoundSystem::Play(SFXType::YouWinAnimation);
    if (timer_) timer_->Stop();
    timer_ = After(lasts, [this] { Hide(); });
}

void WellDoneContainer::Hide() {
    SetActive(false);
    if (const auto done = std::exchange(onComplete_, {})) done();
}

void WellDoneContainer::StreakUIInit() {
    const WinStreak* streak = engine::Single<GlobalVariables>()->winStreak;
    const bool grows = streak && streak->IsUnlocked() && !streak->IsAlreadyFill();
    const int step = grows ? std::min(streak->Count(), int(barList.size()) - 1) : -1;
    if (!streakPart) return;
    streakPart->SetActive(step >= 0);
    if (step < 0) return;
    for (int i = 0; i < int(barList.size()); ++i) {
        barList[i]->SetActive(i <= step);
        barList[i]->fillAmount = i < step;
        rewardList[i]->SetActive(i == step);
        engineList[i]->SetActive(i == step);
    }
    const engine::Ref<engine::Image> bar = barList[step];
    const Vec2 place = streakInitPos, hidden{0, -streakPart->Size().y}, above{0, 40};
    Tween::KillAll(streakPart);
    streakPart->SetAnchoredPosition(hidden);
    Tween::Sequence()
        .Append(Tween::MoveAnchored(streakPart, place + above).Over(0.35f))
        .Append(Tween::MoveAnchored(streakPart, place).Over(0.15f))
        .Append(Tween::Value(0, 1,
                             [bar](float part) {
                                 if (bar) bar->fillAmount = part;
                             })
                    .Over(0.5f))
        .Interval(0.5f)
        .Append(Tween::MoveAnchored(streakPart, place + above).Over(0.15f))
        .Append(Tween::MoveAnchored(streakPart, hidden).Over(0.35f))
        .With(streakPart);
}

void WellDoneScreen::Show(InitArguments arguments) {
    initArguments = std::move(arguments);
    if (const auto navigation = QzMatch3::NavigationManager::instance())
        navigation->Push(engine::Ref<engine::Component>(this), true);
}

void WellDoneScreen::OnEnable() {
    mainTextLabel->SetKey(initArguments.mainText);
    container->Show([this] {
        if (const auto done = std::exchange(initArguments.onComplete, {})) done();
    });
}

}  // namespace Match3Core
