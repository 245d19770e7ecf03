/*
 * Loads a wave file by name, giving null both for a missing file, silently, and for an unreadable
 * one, with an error in the log.
 */
#include "engine/audio/Clip.h"

#include <stdexcept>

#include "engine/core/Log.h"

namespace engine {

Ref<Clip> Clip::Load(std::string_view name) {
    const std::string file = Assets::FindFile(fmt::format("sound/{}.wav", name));
    if (file.empty()) return nullptr;
    try {
        const Ref<Clip> clip = Make<Clip>();
        clip->wave = Wave::Open(file);
        return clip;
    } catch (const std::runtime_error& error) {
        Log::Error("{}", error.what());
        return nullptr;
    }
}

}  // namespace engine
