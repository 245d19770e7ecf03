#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

/// Haze over all models: none up to `start` units from the camera, evenly more up to `end`, and only its colour beyond.
/// As a component it lies over the scene while its object is shown.
class Fog : public Component {
    FIELDS(Fog, Component, color, start, end)
public:
    Color color;
    float start = 50, end = 100;

    static void Open(Color color, float start, float end);
    static void Close();
    static bool IsOpen();

    void OnEnable() override { Open(color, start, end); }
    void OnDisable() override { Close(); }
};

}  // namespace engine
