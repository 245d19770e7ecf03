#include "game/persistence/savemodel/GameModelManager.h"

#include "engine/core/Application.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/records/ProtoIO.h"

namespace {

constexpr std::string_view kPath = "game.bytes";

struct Held {
    std::optional<GameModel> model;
    engine::Event<> restored;
};
Held& Holder() { return *engine::Single<Held>(); }

struct InTheCloud : ICloudSave {
    std::optional<std::string> GetModelToSave() override { return GameModelManager::GetModelToSave(); }
    bool LoadModelFromCloud(std::string_view bytes) override { return GameModelManager::LoadModelFromCloud(bytes); }
};
const CloudRecord inTheCloud("game.bytes", []() -> ICloudSave* { return engine::Single<InTheCloud>(); });

}  // namespace

GameModel& GameModelManager::GetGameModel() {
    std::optional<GameModel>& model = Holder().model;
    if (!model) {
        model = ProtoIO::LoadFromFileLocal<GameModel>(kPath);
        if (!model) Reset();
    }
    return *model;
}

void GameModelManager::Save() {
    const Held* held = engine::Single<Held>();  // none when the game ends before anybody asked for the model
    if (held && held->model) ProtoIO::SaveToFileCS(kPath, *held->model);
}

void GameModelManager::Reset() {
    Holder().model.emplace();
    Save();
}

engine::Event<>& GameModelManager::Restored() { return Holder().restored; }

std::string GameModelManager::GetModelToSave() { return Encode(GetGameModel()); }

bool GameModelManager::LoadModelFromCloud(std::string_view bytes) {
    auto model = ProtoIO::LoadFromByteStream<GameModel>(bytes);
    if (!model) return false;
    GetGameModel().TakeOver(std::move(*model));
    Save();
    Holder().restored();
    return true;
}
