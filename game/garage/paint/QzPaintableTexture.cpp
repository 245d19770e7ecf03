// No car has one: what is sprayed is a SprayedCoat.
#include "game/garage/paint/QzPaintableTexture.h"

#include "engine/render/TexturePass.h"

REGISTER(QzPaintableMesh)
REGISTER(QzPaintableTexture)

using namespace engine;

void QzPaintableMesh::SetMask(const Texture* mask) const {
    const Ref<MeshRenderer> renderer = meshRenderer();
    if (!renderer) return;
    renderer->values.Set("_LayerLerp", mask);
    renderer->values.Set("_LayerLerpSlider", mask ? 1.f : 0.f);
}

const RenderTexture& QzPaintableTexture::Made(std::unique_ptr<RenderTexture>& texture) const {
    if (!texture) texture = std::make_unique<RenderTexture>(int(imageSize.x), int(imageSize.y));
    return *texture;
}

void QzPaintableTexture::DrawMeshes(const RenderTexture& target, Material& material) const {
    for (const auto& mesh : meshes) {
        const Ref<MeshRenderer> renderer = mesh ? mesh->meshRenderer() : nullptr;
        if (!renderer || !renderer->model || mesh->ignoreForRendering) continue;
        material.values.Set(QzPaintableShader::Channel, QzPaintableShader::IndexToVector(int(mesh->uvIndex())));
        for (size_t i = 0; i < renderer->model->Sections().size(); ++i)
            TexturePass::DrawUnwrapped(target, *renderer->model, i, mesh->GetObject().World(), material,
                                       mesh->secondUvs);
    }
}

void QzPaintableTexture::ClearToColor(Color color) {
    TexturePass::Clear(renderTexture(), color);
    CreateIslandMap();
}

void QzPaintableTexture::CreateIslandMap() {
    TexturePass::Clear(islandMapTexture(), {0, 0, 0, 0});
    QzMarkIslands::material().values.Set(QzPaintableShader::Color, Color{1, 0, 0, 1});
    DrawMeshes(islandMapTexture(), QzMarkIslands::material());
}

void QzPaintableTexture::RenderSphere(const QzPSphereCommand::Params& params) {
    const RenderTexture& mask = renderTexture();
    BufferTexture::Buffer buffer = bufferTexture.CopyToBuffer(mask);
    Material& brush = QzPSphereCommand::material();
    params.SetToMaterial(brush);
    brush.values.Set(QzPaintableShader::Texture, buffer.get());
    DrawMeshes(mask, brush);
    ApplyRenderTextureToMaterials();

    QzGraphics::CopyTexture(mask, *buffer);
    Material& edges = QzFixIslandEdges::material();
    edges.values.Set(QzPaintableShader::MainTex, buffer.get());
    edges.values.Set(QzPaintableShader::IslandMap, &islandMapTexture());
    edges.values.Set(QzPaintableShader::TexelSize, Vec4(1.f / imageSize, imageSize));
    TexturePass::Blit(mask, edges);
    bufferTexture.ReleaseBuffer(std::move(buffer));
}

float QzPaintableTexture::PaintInPercentage() {
    const RenderTexture counted(int(countImageSize.x), int(countImageSize.y));
    TexturePass::Clear(counted, {0, 0, 0, 1});
    QzCountCommand::material().values.Set(QzPaintableShader::Texture, &renderTexture());
    DrawMeshes(counted, QzCountCommand::material());
    const Bitmap image = QzCountCommand::GetReadableCopy(&counted);
    int total = 0, painted = 0;
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        if (image.pixels[i + 1] < 128) continue;
        ++total;
        painted += image.pixels[i] > 8;
    }
    return total ? float(painted) / float(total) : 0;
}

void QzPaintableTexture::ApplyRenderTextureToMaterials() {
    for (const auto& mesh : meshes)
        if (mesh) mesh->SetMask(&renderTexture());
}

void QzPaintableTexture::RemoveRenderTextureFromMaterials() {
    for (const auto& mesh : meshes)
        if (mesh) mesh->SetMask(nullptr);
}

void QzPaintableTexture::ReleaseRenderTexture() {
    RemoveRenderTextureFromMaterials();  // nobody may draw with what is gone
    renderTexture_.reset();
    islandMapTexture_.reset();
}
