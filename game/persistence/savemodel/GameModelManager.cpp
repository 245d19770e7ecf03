/*
 * Keeps the one GameModel of the running game, reads it from its file when it is first asked for,
 * and exchanges it with the cloud save as bytes. Reload and LoadModelFromCloud go through
 * TakeOver, so references to parts that both sides have stay good; Load and Reset destroy the held
 * model, and such references end with it.
 */
#include "game/persistence/savemodel/GameModelManager.h"

#include "engine/core/Application.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/records/ProtoIO.h"

namespace {

constexpr std::string_view kPath = "game.bytes";

struct Held {
    std::optional<GameModel> model;
};
Held& Holder() { return *engine::Single<Held>(); }

struct InTheCloud : ICloudSave {
    std::optional<std::string> GetModelToSave() override { return GameModelManager::GetModelToSave(); }
    bool LoadModelFromCloud(std::string_view bytes) override { return GameModelManager::LoadModelFromCloud(bytes); }
};
const CloudRecord inTheCloud(CloudSave::gamePath, []() -> ICloudSave* { return engine::Single<InTheCloud>(); });

}  // namespace

GameModel& GameModelManager::GetGameModel() {
    if (!Holder().model) Load();
    return *Holder().model;
}

void GameModelManager::Load() {
    // Dropped first, so that an unreadable file leads Reload to Reset and not back to the old
    // model.
    Holder().model.reset();
    Reload();
}

void GameModelManager::Reload() {
    std::optional<GameModel>& model = Holder().model;
    if (auto stored = ProtoIO::LoadFromFileLocal<GameModel>(kPath))
        (model ? *model : model.emplace()).TakeOver(std::move(*stored));
    else if (!model)
        Reset();
}

void GameModelManager::Save() {
    const Held* held = engine::Single<Held>();  // none when the game ends before anybody asked for the model
    // Before the first load nothing is written, so the file is not replaced by an empty model.
    if (held && held->model) ProtoIO::SaveToFileCS(kPath, *held->model);
}

void GameModelManager::Reset() {
    Holder().model.emplace();
    Save();
}

std::string GameModelManager::GetModelToSave() { return Serialize(GetGameModel()); }

bool GameModelManager::LoadModelFromCloud(std::string_view bytes) {
    // Decoded before the held model is touched, which is why bad bytes change nothing.
    auto model = ProtoIO::LoadFromByteStream<GameModel>(bytes);
    if (!model) return false;
    GetGameModel().TakeOver(std::move(*model));
    Save();

    return true;
}
