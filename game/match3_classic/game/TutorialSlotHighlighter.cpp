#include "game/match3_classic/game/TutorialSlotHighlighter.h"

#include "engine/core/Time.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(TilesTutorialBorderRendererFade)

void TutorialSlotHighlighter::SetActive(bool active) const {
    SetTutorialBackgroundActive(active);
    QzUtil::SetActive(std::vector{tilesMaskRenderer, borderMaskRenderer, borderRenderer}, active);
}

void TutorialSlotHighlighter::Show(const TilesSlotsProvider& provider) const {
    SetActive(true);
    if (borderMaskRenderer) borderMaskRenderer->ShowBorderOnLevel(provider);
    if (borderRenderer) borderRenderer->ShowSlotsOnLevel(provider);
    const engine::Ref<Match3Game> game = gameScreen ? gameScreen->CurrentGame() : nullptr;
    if (!tilesMaskRenderer || !game) return;
    ListSlotsProvider others;
    others.Init(*game);
    for (const Slot* slot : game->GetAllPlayingSlots())
        if (!provider.GetSlot(slot->position).isOccupied) others.AddSlot({slot->position, true});
    tilesMaskRenderer->ShowSlotsOnLevel(others);
}

void TutorialSlotHighlighter::Hide() const {
    SetActive(false);
    if (gameScreen) QzUtil::Hide(gameScreen->tutorialMask);
}

void TutorialSlotHighlighter::ShowGameScreenTutorialMask() const {
    if (!gameScreen) return;
    QzUtil::Show(gameScreen->tutorialMask);
    SetTutorialBackgroundActive(false);
}

void TutorialSlotHighlighter::SetTutorialBackgroundActive(bool active) const {
    QzUtil::SetActive(tutorialBackground, active);
}

void TilesTutorialBorderRendererFade::OnEnable() {
    startTime = engine::Time::Now();
    Update();
}

void TilesTutorialBorderRendererFade::Update() {
    const float time = std::fmod(float(engine::Time::Now() - startTime), interval);
    if (const auto glow = Get<TilesBorderRenderer>())
        glow->color = {1, 1, 1, std::min(time, interval - time) / interval * scale};
}

}  // namespace QzMatch3
