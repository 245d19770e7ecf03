#include "game/events/common/EventAiConfig.h"

#include <sstream>

#include "engine/core/Random.h"

using namespace engine;

std::vector<std::string> EventAiConfig::GetRandomNames(int count) {
    playerNameList.clear();
    std::istringstream lines(Assets::ReadFile(playerNames).value_or(""));
    for (std::string name; std::getline(lines, name);) playerNameList.push_back(name);
    Random::Effects().Shuffle(playerNameList);
    std::vector<std::string> names = playerNameList;
    names.resize(size_t(count));
    return names;
}

std::string EventAiConfig::GetAvatarPath() const { return Random::Effects().Pick(avatarSpritesPath); }

std::vector<std::string> EventAiConfig::GetAvatarPaths(int count) const {
    std::vector<std::string> paths;
    while (int(paths.size()) < count) paths.push_back(GetAvatarPath());
    return paths;
}

Ref<Sprite> EventAiConfig::Avatar(const std::string& path) {
    return Assets::Get<Sprite>(path.find('/') == path.npos ? "avatar/" + path : path);
}
