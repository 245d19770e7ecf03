#include "game/events/common/EventAi.h"

#include <fmt/format.h>

#include "engine/core/Random.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/persistence/tables/Tables.h"

namespace {
constexpr int kAvatars = 16;  // the first is the player's own
}

std::vector<std::string> EventAi::GetRandomNames(int count) {
    std::vector<std::string> names;
    for (const auto& row : GameModule::DataTable->Table().TbName.DataList()) names.push_back(row.Name);
    engine::Random::Effects().Shuffle(names);
    names.resize(std::min(names.size(), size_t(count)));
    return names;
}

std::vector<std::string> EventAi::GetAvatarPaths(int count) {
    std::vector<std::string> paths;
    for (int i = 2; i <= kAvatars; ++i) paths.push_back(fmt::format("avatar/avatar_{:02}", i));
    engine::Random::Effects().Shuffle(paths);
    for (int i = 0; int(paths.size()) < count; ++i) paths.push_back(std::string(paths[i]));
    paths.resize(count);
    return paths;
}
