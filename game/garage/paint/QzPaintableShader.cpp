// No car has one: what is sprayed is a SprayedCoat.
#include "game/garage/paint/QzPaintableShader.h"

#include "engine/core/Application.h"
#include "engine/render/Shaders.h"
#include "engine/render/TexturePass.h"

using namespace engine;

namespace {

constexpr const char* Sphere = R"(
    uniform vec4 _Position, _Color;
    uniform float _BrushSize, _BrushHardness;
    uniform sampler2D _Texture;
    vec4 Shade(vec4 color, vec2 uv) {
        float away = distance(place, _Position.xyz) / max(_BrushSize, 1e-6);
        return mix(texture(_Texture, uv), _Color, 1.0 - smoothstep(min(_BrushHardness, 0.999), 1.0, away));
    })";

constexpr const char* Count = R"(
    uniform sampler2D _Texture;
    vec4 Shade(vec4 color, vec2 uv) { return vec4(texture(_Texture, uv).r, 1.0, 0.0, 1.0); })";

constexpr const char* Clear = R"(
    uniform vec4 _Color;
    uniform sampler2D _Texture;
    vec4 Shade(vec4 color, vec2 uv) { return texture(_Texture, uv) * _Color; })";

// Beside an island a texel takes the mean of its neighbours on it, so that filtering finds no gap at a seam.
constexpr const char* FixIslandEdges = R"(
    uniform vec4 _TexelSize;
    uniform sampler2D _MainTex, _IlsandMap;
    vec4 Shade(vec4 color, vec2 uv) {
        vec4 own = texture(_MainTex, uv), sum = vec4(0.0);
        float count = 0.0;
        for (int i = 0; i < 9; ++i) {
            vec2 beside = uv + vec2(i % 3 - 1, i / 3 - 1) * _TexelSize.xy;
            float isIsland = step(0.5, texture(_IlsandMap, beside).r);
            sum += texture(_MainTex, beside) * isIsland;
            count += isIsland;
        }
        return texture(_IlsandMap, uv).r > 0.5 || count == 0.0 ? own : sum / count;
    })";

constexpr const char* MarkIslands = R"(
    uniform vec4 _Color;
    vec4 Shade(vec4 color, vec2 uv) { return _Color; })";

const bool added = [] {
    AddShader("QzPaintableTexture/Sphere", {Sphere});
    AddShader("QzPaintableTexture/Count", {Count});
    AddShader("QzPaintableTexture/Clear", {Clear});
    AddShader("QzPaintableTexture/FixIslandEdges", {FixIslandEdges});
    AddShader("QzPaintableTexture/MarkIslands", {MarkIslands});
    return true;
}();

Material& MaterialOf(const char* shaderName) {
    static PerRun<std::map<std::string, Ref<Material>>> materials;
    Ref<Material>& material = (*materials)[shaderName];
    if (!material) material = QzPaintableShader::Build(QzPaintableShader::Load(shaderName));
    return *material;
}

}  // namespace

std::string QzPaintableShader::Load(std::string_view shaderName) {
    if (!FindShader(shaderName)) throw std::runtime_error(fmt::format("Failed to find shader called: {}", shaderName));
    return std::string(shaderName);
}

Ref<Material> QzPaintableShader::Build(std::string shader) {
    const Ref<Material> material = Make<Material>();
    material->shader = std::move(shader);
    return material;
}

Vec4 QzPaintableShader::IndexToVector(int index) { return {index == 0, index == 1, index == 2, index == 3}; }

Material& QzPSphereCommand::material() { return MaterialOf("QzPaintableTexture/Sphere"); }
Material& QzCountCommand::material() { return MaterialOf("QzPaintableTexture/Count"); }
Material& QzClearCommand::material() { return MaterialOf("QzPaintableTexture/Clear"); }
Material& QzFixIslandEdges::material() { return MaterialOf("QzPaintableTexture/FixIslandEdges"); }
Material& QzMarkIslands::material() { return MaterialOf("QzPaintableTexture/MarkIslands"); }

void QzPSphereCommand::Params::SetToMaterial(Material& material) const {
    material.values.Set(QzPaintableShader::Position, Vec4(worldPosition, 0));
    material.values.Set(QzPaintableShader::BrushSize, brushSize);
    material.values.Set(QzPaintableShader::BrushHardness, brushHardness);
    material.values.Set(QzPaintableShader::Color, brushColor);
}

Bitmap QzCountCommand::GetReadableCopy(const RenderTexture* texture) { return texture ? texture->Read() : Bitmap(); }

void QzGraphics::CopyTexture(const Texture& from, const RenderTexture& to) {
    Material& copy = QzClearCommand::material();
    copy.values.Set(QzPaintableShader::Color, Color());
    copy.values.Set(QzPaintableShader::Texture, &from);
    TexturePass::Blit(to, copy);
}

BufferTexture::Buffer BufferTexture::CopyToBuffer(const RenderTexture& source) {
    Buffer buffer = spare_ ? std::move(spare_) : std::make_unique<RenderTexture>(source.Width(), source.Height());
    buffer->Resize(source.Width(), source.Height());
    QzGraphics::CopyTexture(source, *buffer);
    return buffer;
}
