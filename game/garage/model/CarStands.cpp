#include "engine/render/MeshRenderer.h"

using namespace engine;

/// Stands that hold a car: they are there while one of its wheels is not.
class CarStands : public Component {
    FIELDS(CarStands, Component)
public:
    void LateUpdate() override {
        const Object* scene = GetObject().Parent();
        if (!scene) return;
        size_t wheels = 0;
        for (const char* part : {"OldWheels", "Wheels"})
            if (const Ref<Object> found = scene->FindBelow(part))
                wheels += found->GetAllInChildren<MeshRenderer>().size();
        for (const Ref<Object>& stand : GetObject().Children()) stand->SetActive(wheels < 4);
    }
};
REGISTER(CarStands)
