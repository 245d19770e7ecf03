/*
 * Looks up level databases by name and levels within one, keeping each named database for the rest
 * of the run.
 */
#include "game/match3_classic/model/LevelDB.h"

namespace QzMatch3 {

engine::Ref<LevelDB> LevelDB::NamedInstance(const std::string& levelDBName) {
    if (levelDBName.empty()) return instance();
    static engine::PerRun<std::map<std::string, engine::Ref<LevelDB>>> levelDBDictionary;
    // The entry is made before loading, so each name is loaded once. If nothing was found, the
    // default is stored under that name and later calls get it directly.
    const auto [found, isNew] = levelDBDictionary->try_emplace(levelDBName);
    if (isNew) found->second = engine::Assets::Get<LevelDB>(levelDBName);
    if (!found->second) found->second = instance();
    return found->second;
}

const LevelDefinition* LevelDB::Get(std::string_view levelName) const {
    const auto found = std::find_if(levels.begin(), levels.end(),
                                    [&](const LevelDefinition& level) { return level.name == levelName; });
    return found == levels.end() ? nullptr : &*found;
}

int LevelDB::currentLevelIndex() const {
    const LevelDefinition* level = Get(currentLevelName);
    // Get points into levels, so the distance from its start is the index: 2 for the third level.
    return level ? int(level - levels.data()) : 0;
}

}  // namespace QzMatch3
