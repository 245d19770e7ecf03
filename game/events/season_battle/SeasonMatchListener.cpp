/*
 * Takes down a finished board: its screen is popped before the objects it created are destroyed,
 * and the garage is shown last.
 */
#include "game/events/season_battle/SeasonMatchListener.h"

#include "game/events/common/Outing.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/StageScreens.h"
#include "game/shared/sound/QzSoundSystem.h"

/// A duel costs no life, so none is given back.
void SeasonMatchListener::OnGameComplete(const QzMatch3::GameCompleteParams& completed) {
    QzSoundSystem::Play(MusicType::MainMenuMusic);
    // Without a game there is no screen to remove, but the garage still opens.
    if (const auto screen = completed.game ? completed.game->gameScreen : nullptr) {
        QzMatch3::PopScreen(*screen);
        screen->DestroyCreatedGameObjects();
    }
    Outing::ShowGarage(true);
}
