#include "game/match3_classic/screen/HudContainers.h"

#include "engine/ui/Label.h"
#include "game/match3_classic/screen/StageScreens.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(ShuffleContainer)
REGISTER(MovesContainer)
REGISTER(GameTapToContinueContainer)

Routine StageBanner::PlayState(std::string state) {
    animator->Play(state);
    co_await NextFrame();
    co_await Until([&] { return !IsActive() || !animator->IsPlaying(state); });
}

Routine StageBanner::DoShow() {
    SetActive(true);
    co_await PlayState("InAnimation");
}

Routine StageBanner::DoHide() {
    co_await PlayState("OutAnimation");
    SetActive(false);
}

void MovesContainer::Show(int movesRemaining) {
    QzUtil::Hide(movesList);
    const size_t entry = movesRemaining == 5 ? movesList.size() - 1 : size_t(movesRemaining - 1);
    if (movesRemaining != 4 && entry < movesList.size()) {
        movesList[entry]->SetActive(true);
        if (const Ref<Label> words = movesList[entry]->GetInChildren<Label>(true); words && !words->key.empty()) {
            SetActive(true);  // a label translates its key when it wakes
            words->text = Translated(words->key, movesRemaining);
        }
    }
    _animation = ShowAndHide();
    _animation.Step();
}

Routine MovesContainer::ShowAndHide() {
    DoShow().Step();
    co_await Seconds(showTime);
    co_await DoHide();
}

void GameTapToContinueContainer::Show(std::function<void()> onTap) {
    SetActive(true);
    onTapped = std::move(onTap);
    isTapped = false;
}

void GameTapToContinueContainer::ButtonCallback_OnTap() {
    isTapped = true;
    if (const auto tapped = onTapped) tapped();  // it may hide this
}

}  // namespace QzMatch3
