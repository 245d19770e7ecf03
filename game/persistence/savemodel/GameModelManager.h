#pragma once
#include <string>
#include <string_view>

#include "game/persistence/savemodel/GameModel.h"

/// Holds the save model. A feature asks for its part whenever it needs it, changes the part and saves:
///
///     SavedPart(&GameModel::questModel).currentProgress += collected;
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

/// A feature's part of the save model; made and saved when there is none yet.
template <class Part> Part& SavedPart(std::shared_ptr<Part> GameModel::* member) {
    std::shared_ptr<Part>& part = GameModelManager::GetGameModel().*member;
    if (!part) {
        part = std::make_shared<Part>();
        GameModelManager::Save();
    }
    return *part;
}
