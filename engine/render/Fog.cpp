#include "engine/render/Fog.h"

#include "engine/render/Graphics.h"

namespace engine {

REGISTER(Fog)

// While the scene has a range, every model's shader ends by asking for these two values.
void Fog::Open(Color color, float start, float end) {
    MaterialValues& scene = Graphics::Current().list.scene;
    scene.Set("fogColor", color);
    scene.Set("fogRange", Vec4(start, 1 / std::max(end - start, 1e-3f), 0, 0));
}

void Fog::Close() { Graphics::Current().list.scene.Set("fogRange", Vec4(0)); }

bool Fog::IsOpen() { return Graphics::Current().list.scene.GetVector("fogRange").y > 0; }

}  // namespace engine
