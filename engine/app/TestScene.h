#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Tween.h"
#include "engine/ui/Touches.h"

namespace engine {

class Skeleton;

/// The engine's own scene: a car that idles, pieces that hop and pay a coin when touched, a panel over a blurred
/// picture.
class TestScene : public Component {
    FIELDS(TestScene, Component, OpenPanel, ClosePanel)
public:
    void OpenPanel();
    void ClosePanel();
    /// A coin flies from a place in the world to the counter on the window.
    void Pay(Vec3 from);

    void Begin() override;
    void Update() override;

private:
    void Blur(float radius);

    Ref<Object> panel_, counter_;
    int coins_ = 0;
};

/// A piece that looks around and cheers when it is touched.
class TestPiece : public Component, public TouchHandler {
    FIELDS(TestPiece, Component)
public:
    void Begin() override;
    void OnTouchDown(const Touch&) override;

private:
    void Do(const std::string& what);
    Ref<Skeleton> skeleton_;
};

}  // namespace engine
