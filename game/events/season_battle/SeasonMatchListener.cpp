#include "game/events/season_battle/SeasonMatchListener.h"

#include "game/events/common/Outing.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/shared/sound/QzSoundSystem.h"

void SeasonMatchListener::OnGameComplete(const QzMatch3::GameCompleteParams& completed) {
    QzSoundSystem::Play(MusicType::MainMenuMusic);
    Outing::ShowGarage(true);
}
