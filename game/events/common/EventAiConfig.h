#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"

/// The computer players that events are played against: "config/EventAiConfig.json".
struct EventAiConfig : engine::Asset {
    FIELDS(EventAiConfig, engine::Record, avatarSpritesPath, playerNames)
    static constexpr const char* playerAvatar = "avatar_01";

    std::vector<std::string> avatarSpritesPath;
    std::string playerNames;  // a file with a name on each line
    std::vector<std::string> playerNameList;

    /// Different ones, in any order.
    std::vector<std::string> GetRandomNames(int count);
    std::string GetAvatarPath() const;
    /// They may repeat.
    std::vector<std::string> GetAvatarPaths(int count) const;

    /// The picture of a path, with or without its folder.
    static engine::Ref<engine::Sprite> Avatar(const std::string& path);
};
