#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

/// Keeps flat things, such as particles, turned to a camera with perspective.
class Billboard : public Component {
    FIELDS(Billboard, Component, eye)
public:
    Ref<Object> eye;

    void LateUpdate() override {
        if (eye) GetObject().SetRotation(eye->Rotation());
    }
};

}  // namespace engine
