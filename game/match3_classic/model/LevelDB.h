#pragma once
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/shared/singleton/Singleton.h"

namespace QzMatch3 {

/// A named list of levels: config/NAME.json. The one without a name is the default, QzMatch3.LevelDB.
class LevelDB : public AssetSingleton<LevelDB> {
public:
    FIELDS(LevelDB, engine::Record, currentLevelName, levels)
    std::string currentLevelName;  // the one that is being edited
    std::vector<LevelDefinition> levels;

    /// The default one stands in for a database that is missing.
    static engine::Ref<LevelDB> NamedInstance(const std::string& levelDBName);
    /// The first level of that name, or null.
    const LevelDefinition* Get(std::string_view levelName) const;
    int currentLevelIndex() const;  // 0 when there is none of that name
};

}  // namespace QzMatch3
