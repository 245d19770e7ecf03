// Unused: see Match3Util.h.
#include "game/Match3Core/ui/Match3Util.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"
#include "game/Match3Core/levels/LevelFile.h"

namespace Match3Core {

std::optional<LevelData> Match3Util::LoadLevelData(int level) {
    const auto text = engine::Application::Current().storage->files.Read(fmt::format("Level/level_{}.txt", level));
    return text && !text->empty() ? LevelFile::Parse(*text) : std::nullopt;
}

}  // namespace Match3Core
