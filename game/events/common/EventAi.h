#pragma once
#include <string>
#include <vector>

/// The computer players that events are played against.
struct EventAi {
    /// Different ones, in any order.
    static std::vector<std::string> GetRandomNames(int count);
    /// Sprites. They repeat once there are no others left.
    static std::vector<std::string> GetAvatarPaths(int count);

    static constexpr const char* playerAvatar = "avatar/avatar_01";
};
