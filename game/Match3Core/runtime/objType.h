#pragma once
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/render/ParticleSystem.h"

namespace Match3Core {

/// Sits on every pooled effect: knows its pool, and how it looked when it was new.
class objType : public engine::Component {
    FIELDS(objType, engine::Component, type)
public:
    int type = -1;
    int uses = 0;  // how often it was handed out

    void Remember(int pool);
    /// As new, whatever its last user did to it.
    void Show();
    void Pause();
    void Play();
    /// Of its particles and clips.
    void SetSpeed(float speed);

    // --- the game itself calls none of these ---
    /// Fades it out. PoolManager takes effects back as they are; what fades says so in its clips.
    void Hide();

private:
    struct Place {
        engine::Ref<engine::Object> object;
        engine::Vec3 position, angles, scale;
        bool active;
    };
    void RememberPlaces(const engine::Ref<engine::Object>& object);
    void Run(float speed);

    std::vector<Place> places_;
    std::vector<std::pair<engine::Ref<engine::Visual>, engine::Color>> colors_;
    std::vector<std::pair<engine::Ref<engine::ParticleSystem>, float>> plist;  // with their own speeds
    std::vector<std::pair<engine::Ref<engine::ClipPlayer>, float>> ani;
    float speed_ = 1;
};

}  // namespace Match3Core
