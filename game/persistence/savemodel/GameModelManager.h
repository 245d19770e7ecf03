#pragma once
#include <string>
#include <string_view>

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
    /// Reads the model from the device, or makes and saves an empty one.
    static void Load();
    /// The same; but when there is nothing that can be read, the model that is held stays.
    static void Reload();
    /// An empty model takes the place of everything.
    static void Reset();

    template <class T> static std::string Serialize(const T& message) { return Encode(message); }

    static std::string GetModelToSave();
    /// False for bytes that are no save model; then nothing changes.
    static bool LoadModelFromCloud(std::string_view bytes);

    // --- the game itself calls none of these ---
    /// Throws for bytes that are no such message.
    template <class T> static T DeSerialize(std::string_view bytes) { return Decode<T>(bytes).value(); }
};
