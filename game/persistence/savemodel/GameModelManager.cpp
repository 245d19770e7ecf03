#include "game/persistence/savemodel/GameModelManager.h"

#include "engine/core/Application.h"
#include "game/persistence/records/ProtoIO.h"

namespace {

constexpr std::string_view kPath = "game.bytes";

struct Held {
    std::optional<GameModel> model;
    engine::Event<> restored;
};
Held& Holder() { return *engine::Single<Held>(); }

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
    if (Holder().model) ProtoIO::SaveToFileCS(kPath, *Holder().model);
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
