#pragma once
#include <string>
#include <string_view>

#include "engine/core/Event.h"
#include "game/persistence/savemodel/GameModel.h"

/// Holds the save model. A feature asks for it whenever it needs its part, changes the part and saves:
///
///     auto& quest = GameModelManager::GetGameModel().questModel;
///     if (!quest) quest = std::make_shared<QuestModel>();
///     quest->currentProgress += collected;
///     GameModelManager::Save();
class GameModelManager {
public:
    static GameModel& GetGameModel();
    /// The model reaches the device when the frame ends.
    static void Save();
    /// An empty model takes the place of everything.
    static void Reset();

    /// The model was replaced by that of the player's account: whoever keeps something taken from it takes it anew.
    static engine::Event<>& Restored();

    static std::string GetModelToSave();
    /// False for bytes that are no save model; then nothing changes.
    static bool LoadModelFromCloud(std::string_view bytes);
};
