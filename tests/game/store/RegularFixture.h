#pragma once
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "tests/game/garage/HomeFixture.h"

/// The whole game, for a player who has come so far that the shops, the pass and the cards are open.
struct RegularFixture : HomeFixture {
    bool ComeHome() {
        if (!Boot()) return false;
        Match3Core::UserDataManager& user = *Match3Core::UserDataManager::Instance();
        if (user.GetLevel() > 1) return true;
        user.GetService().level = 61;
        user.Save();
        auto& seen = GameModelManager::GetGameModel().dialogModel;  // the events' introductions would come between
        if (!seen) seen = std::make_shared<DialogModel>();
        seen->isFirstOpenRacingTime = seen->isFirstOpenPolarSurvival = true;
        GameModelManager::Save();
        Restart();
        return Boot();
    }
};
