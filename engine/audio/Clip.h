#pragma once
#include <memory>

#include "engine/audio/Wave.h"
#include "engine/core/Assets.h"

namespace engine {

/// A sound by name: `Assets::Get<Clip>("CoinCollect")` is the file sound/CoinCollect.wav.
class Clip : public Asset {
public:
    static Ref<Clip> Load(std::string_view name);

    float Length() const { return wave->Length(); }  // in seconds

    std::shared_ptr<const Wave> wave;  // shared with the sound device, which may play it to its end
};

}  // namespace engine
