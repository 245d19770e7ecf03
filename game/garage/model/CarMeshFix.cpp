// No layout has one: nothing changes the mesh of a car.
#include "engine/render/MeshRenderer.h"

using namespace engine;

/// Gives its object a mesh of its own, so that changes to it reach no other. Baked colours are not carried over.
class CarMeshFix : public Component {
    FIELDS(CarMeshFix, Component)
public:
    void Begin() override {
        const auto renderer = Get<MeshRenderer>();
        if (!renderer || !renderer->model) return;
        Mesh mesh = renderer->model->Geometry();
        for (Vertex& vertex : mesh.vertices) vertex.color = Vertex().color;
        const Ref<Model> own = Make<Model>(std::move(mesh), renderer->model->Sections());
        own->assetName = renderer->model->assetName;
        renderer->model = own;
    }
};
REGISTER(CarMeshFix)
