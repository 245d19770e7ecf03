#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Model.h"

/// From a place in a direction of length 1.
struct Ray {
    engine::Vec3 origin{0}, direction{0, 0, 1};
};

/// A shape that rays can meet.
class MeshCollider : public engine::Component {
    FIELDS(MeshCollider, engine::Component, model)
public:
    engine::Ref<engine::Model> model;
};
