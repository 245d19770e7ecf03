/*
 * Finds a level by two names: levelDBName leads to the database, levelName to the level, with null
 * if there is no database.
 */
#include "game/match3_classic/model/LevelDB.h"
#include "game/persistence/stages/Match3StagesDB.h"

using QzMatch3::LevelDB;

engine::Ref<LevelDB> Match3StagesDB::LevelReference::levelDB() const { return LevelDB::NamedInstance(levelDBName); }

const QzMatch3::LevelDefinition* Match3StagesDB::LevelReference::level() const {
    const engine::Ref<LevelDB> levels = levelDB();
    return levels ? levels->Get(levelName) : nullptr;
}
