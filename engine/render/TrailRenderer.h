#pragma once
#include "engine/render/Drawable.h"

namespace engine {

/// The way its object has gone of late, narrowing and fading towards the past.
class TrailRenderer : public Drawable {
    FIELDS(TrailRenderer, Drawable, time, width, endWidth, endColor, step, emitting, sprite, Clear)
public:
    float time = 0.5f;  ///< seconds until a place is forgotten
    float width = 0.3f, endWidth = 0;
    Color endColor{1, 1, 1, 0};  ///< multiplied in towards the past
    float step = 0.05f;          ///< how far the object goes before the next place is kept
    bool emitting = true;
    Ref<Sprite> sprite;

    void Clear() { places.clear(); }
    void OnEnable() override { Clear(); }
    void LateUpdate() override;
    void Draw(DrawList& list) override;

private:
    struct Place {
        Vec3 position;
        float age;
    };
    std::vector<Place> places;  ///< the newest last; that one moves with the object
};

}  // namespace engine
