#pragma once
#include <memory>

#include "game/persistence/savemodel/GameModelManager.h"

/// What unlocks events, and what they count.
int PassedStages();

/// Keys of the car games that only developers have.
bool IsDeveloperKeyPressed(const std::string& key);

/// An event's part of the save model; made and saved when there is none yet.
template <class Part> Part& SavedPart(std::shared_ptr<Part> GameModel::* member) {
    std::shared_ptr<Part>& part = GameModelManager::GetGameModel().*member;
    if (!part) {
        part = std::make_shared<Part>();
        GameModelManager::Save();
    }
    return *part;
}
