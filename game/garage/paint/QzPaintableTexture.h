// No car has one: what is sprayed is a SprayedCoat.
#pragma once
#include "engine/render/MeshRenderer.h"
#include "game/garage/paint/QzPaintableShader.h"

ENUM(UVIndex, int, UV0, UV1)

/// On a mesh that a paintable texture covers.
class QzPaintableMesh : public engine::Component {
    FIELDS(QzPaintableMesh, engine::Component, uvIndex_, ignoreForRendering, secondUvs)
public:
    UVIndex uvIndex_ = UVIndex::UV0;
    bool ignoreForRendering = false;
    std::vector<engine::Vec2> secondUvs;  // one for each corner, since a model has only one set

    UVIndex uvIndex() const { return uvIndex_; }
    engine::Ref<engine::MeshRenderer> meshRenderer() const { return Get<engine::MeshRenderer>(); }
    /// Its own materials blend their layers by that; none takes it away.
    void SetMask(const engine::Texture* mask) const;
};

/// Remembers in a texture where meshes were painted. Clear it before painting.
class QzPaintableTexture : public engine::Component {
    FIELDS(QzPaintableTexture, engine::Component, imageSize, countImageSize, meshes)
public:
    engine::Vec2 imageSize{128}, countImageSize{64};
    std::vector<engine::Ref<QzPaintableMesh>> meshes;

    const engine::RenderTexture& renderTexture() { return Made(renderTexture_); }
    /// Red where the meshes lie.
    const engine::RenderTexture& islandMapTexture() { return Made(islandMapTexture_); }

    void ClearToColor(engine::Color color);
    void CreateIslandMap();
    void RenderSphere(const QzPSphereCommand::Params& params);
    /// The part of the meshes' texels that are painted. This alone waits for the graphics processor.
    float PaintInPercentage();
    void ApplyRenderTextureToMaterials();
    void RemoveRenderTextureFromMaterials();
    void ReleaseRenderTexture();

    void OnDestroy() override { ReleaseRenderTexture(); }

private:
    const engine::RenderTexture& Made(std::unique_ptr<engine::RenderTexture>& texture) const;
    void DrawMeshes(const engine::RenderTexture& target, engine::Material& material) const;

    std::unique_ptr<engine::RenderTexture> renderTexture_, islandMapTexture_;
    BufferTexture bufferTexture;
};
