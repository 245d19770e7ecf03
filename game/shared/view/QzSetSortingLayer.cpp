#include "engine/render/MeshRenderer.h"

/// Gives the mesh on its object a place in the drawing order, each time it is shown.
class QzSetSortingLayer : public engine::Component {
public:
    struct Place {
        FIELDS(Place, engine::Record, sortingLayerId, sortingOrder)
        engine::SortingLayer sortingLayerId;
        int sortingOrder = 0;
    };

    FIELDS(QzSetSortingLayer, engine::Component, sortingLayer)
    Place sortingLayer;

    void OnEnable() override {
        const auto mesh = Get<engine::MeshRenderer>();
        if (!mesh) return;
        mesh->sortingLayer = sortingLayer.sortingLayerId;
        mesh->sortingOrder = sortingLayer.sortingOrder;
    }
};

REGISTER(QzSetSortingLayer)
