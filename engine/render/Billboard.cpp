#include "engine/render/Camera.h"

namespace engine {

/// Keeps flat things, such as particles, turned to the main camera, or to the one with perspective in its stack.
class Billboard : public Component {
    FIELDS(Billboard, Component)
public:
    void LateUpdate() override {
        Ref<Camera> eye = Camera::Main();
        if (!eye) return;
        const auto deep =
            std::ranges::find_if(eye->stack, [](const auto& over) { return over && !over->orthographic; });
        if (deep != eye->stack.end()) eye = *deep;
        GetObject().SetRotation(eye->GetObject().Rotation());
    }
};
REGISTER(Billboard)

}  // namespace engine
