#pragma once
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

/// Remembers where a body was sprayed: a space of small cubes, of which those that its surface goes through are to be
/// covered. So a model needs no preparation for being painted.
class PaintVolume {
public:
    /// Makes a space for a box; nothing in it is sprayed.
    void Begin(engine::Vec3 low, engine::Vec3 high);
    void AddSurface(const engine::Mesh& mesh, uint32_t firstIndex, uint32_t count, const engine::Mat4& place);

    void RenderSphere(engine::Vec3 center, float radius);
    /// Everything is sprayed at least so much, from 0 to 1.
    void Fill(float least);
    /// The part of the surface that is covered; all of it when there is none.
    float PaintInPercentage() const;

    /// A material that is there only where this was sprayed.
    engine::Ref<engine::Material> Masked(const engine::Ref<engine::Material>& material) const;
    /// Sends what has changed to the graphics processor.
    void Update();

private:
    struct Cube {
        uint8_t sprayed = 0;
        bool surface = false;
    };
    Cube* At(engine::Vec3 world);

    engine::Vec3 low_{0};
    glm::ivec3 count_{0};
    float size_ = 1;  // of a cube
    std::vector<Cube> cubes_;
    bool changed_ = false;
    std::shared_ptr<engine::Texture> texture_;  // a level after the other, in rows
};
