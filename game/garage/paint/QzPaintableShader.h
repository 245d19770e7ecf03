// No car has one: what is sprayed is a SprayedCoat.
#pragma once
#include "engine/render/Material.h"

/// The programs that paint into textures, and the names of what they read.
struct QzPaintableShader {
    static constexpr const char *Channel = "_Channel", *Position = "_Position", *BrushSize = "_BrushSize",
                                *BrushHardness = "_BrushHardness", *Color = "_Color", *Texture = "_Texture",
                                *MainTex = "_MainTex", *IslandMap = "_IlsandMap", *TexelSize = "_TexelSize";

    /// Throws for a name that no shader has.
    static std::string Load(std::string_view shaderName);
    static engine::Ref<engine::Material> Build(std::string shader);
    /// Chooses one of four components.
    static engine::Vec4 IndexToVector(int index);
};

// Each command has one material, for the whole run.

struct QzPSphereCommand {
    struct Params {
        engine::Vec3 worldPosition{0};
        engine::Color brushColor;
        float brushSize = 0;      // its radius in the world
        float brushHardness = 0;  // the part of that which is covered fully

        void SetToMaterial(engine::Material& material) const;
    };
    static engine::Material& material();
};

struct QzCountCommand {
    static engine::Material& material();
    /// Empty for none.
    static engine::Bitmap GetReadableCopy(const engine::RenderTexture* texture);
};

struct QzClearCommand {
    static engine::Material& material();
};

struct QzFixIslandEdges {
    static engine::Material& material();
};

struct QzMarkIslands {
    static engine::Material& material();
};

struct QzGraphics {
    static void CopyTexture(const engine::Texture& from, const engine::RenderTexture& to);
};

/// Copies of a texture for the time in which it is drawn into.
class BufferTexture {
public:
    using Buffer = std::unique_ptr<engine::RenderTexture>;
    Buffer CopyToBuffer(const engine::RenderTexture& source);
    void ReleaseBuffer(Buffer buffer) { spare_ = std::move(buffer); }

private:
    Buffer spare_;
};
