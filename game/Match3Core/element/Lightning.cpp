#include <glm/gtc/matrix_transform.hpp>

#include "engine/core/Time.h"
#include "engine/render/Drawable.h"

namespace Match3Core {

using engine::Vec2;
using engine::Vec3;

/// A ray that crackles along its object's x axis, as far as its child "AAA" stands.
class Lightning : public engine::Drawable {
    FIELDS(Lightning, engine::Drawable, sprite, width, swing, AAA)
public:
    engine::Ref<engine::Sprite> sprite;  // of one stretch
    float width = 0.3f, swing = 0.1f;
    engine::Ref<engine::Object> AAA;

    void Draw(engine::DrawList& list) override {
        constexpr float stretch = 0.3f;
        const float length = AAA->LocalPosition().x;
        const int count = int(std::ceil(length / stretch));
        const float time = float(std::fmod(engine::Time::Now(), 100)) * 28 + GetObject().LocalAngles().z;
        const auto point = [&](int i) {
            const float wave = std::sin(float(i) * 2.3f - time) + 0.6f * std::sin(float(i) * 5.1f + time * 1.7f);
            return Vec2(length * float(i) / float(count), i % count ? wave * swing : 0);
        };
        const engine::DrawStyle style = Style(list);
        for (int i = 0; i < count; ++i) {
            const Vec2 from = point(i), way = point(i + 1) - from;
            const engine::Mat4 place = glm::rotate(glm::translate(GetObject().World(), Vec3(from, 0)),
                                                   std::atan2(way.y, way.x), Vec3(0, 0, 1));
            const float span = glm::length(way);
            list.Add(*sprite, {{-0.12f * span, -width / 2}, {1.24f * span, width}}, place, style);
        }
    }
};
REGISTER(Lightning)

}  // namespace Match3Core
