#pragma once
#include <map>

#include "engine/render/DrawList.h"

namespace engine {

/// A picture in which the edges of triangles are smooth; it can only be copied to others.
class SmoothPicture : public RenderTexture {
public:
    SmoothPicture() : RenderTexture(1, 1) {}
    ~SmoothPicture() override;
    unsigned Target() const override;
    unsigned DeepTarget() const override { return Target(); }
    int samples = 4;  ///< to each pixel

private:
    void Release() const;
    mutable unsigned frame = 0, buffers[2] = {}, made = 0;
    mutable int madeWidth = 0, madeHeight = 0, madeSamples = 0;
};

/// Draws a list with OpenGL. Needs a current context from first to last.
class Renderer {
public:
    Renderer();
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    /// Views without a target of their own, then the overlays, go to `screen`. Behind a curtain, pages that the driver
    /// lacks are sent a few a frame, the topmost first, and what they show is left out until then.
    void Draw(DrawList& list, const RenderTexture& screen, bool behindCurtain = false);
    /// Whether the last frame drawn behind a curtain sent any.
    bool HasSentPages() const { return hasSentPages; }
    /// Draws the list once more as under a blur. What that leaves on `screen` is for nobody's eyes.
    void Rehearse(DrawList& list, const RenderTexture& screen);
    int DrawCalls() const { return drawCalls; }
    bool smoothEdges;  ///< of solid things; off where the processor draws, for which it is too much

private:
    using Command = DrawList::Command;
    /// Commands that share a draw call. They need not be neighbours in the order: one may join an earlier batch
    /// when nothing drawn since touches it.
    struct Batch {
        const Command* state;
        uint32_t head, tail;     ///< its commands, chained by `next`
        Vec2 min, max;           ///< what they cover, in clip space
        uint32_t first, count;   ///< its indices
        float distance = 0;      ///< of a model that hides what is behind it
        bool isLeftOut = false;  ///< its page has yet to be sent
    };
    struct Pass {
        View view;
        bool overlay;
        size_t firstBatch, lastBatch;
    };
    /// What a shader is compiled for. Fog is no branch: where the processor draws, every pixel pays for both sides.
    enum Kind { Flat, Solid, SolidInFog, KindCount };
    /// A value that materials give to a shader.
    struct Uniform {
        std::string name;
        int place;
        unsigned type;
        int unit = 0;  ///< of a texture
        Vec4 own{0}, base{0}, next{0},
            sent{0};  ///< the shader's; that or the scene's; the next thing's; what holds now
        const Texture *baseTexture = nullptr, *nextTexture = nullptr;
    };
    struct Program {
        unsigned name = 0;
        std::vector<Uniform> uniforms;
        int view, world, turn, tint, eye, toLight, sunlight, sky, ground;  ///< where the renderer's own values go
        uint64_t preparedFor = 0;                                          ///< the view whose values it has

        Uniform* Find(std::string_view uniform);
    };
    /// A camera's picture, shown again for as long as it would come out the same.
    struct Kept {
        std::vector<std::byte> account;  ///< of all that it shows
        RenderTexture picture{1, 1};
        bool isDrawn = false;
    };

    static bool IsSeeThrough(const Command& command) { return command.material && command.material->queue >= 2500; }

    void DrawViews(DrawList& list, const RenderTexture& screen);
    void LeaveOutPages();
    void Plan(DrawList& list, std::span<const uint32_t> sorted, const View& view, bool overlay);
    void PutNearestFirst(const DrawList& list, size_t firstBatch, Vec3 eye);
    void Execute(const DrawList& list, const Pass& pass, const RenderTexture& target, bool first);
    void DrawModel(const DrawList& list, const Command& command, const View& view);
    void SetMask(const DrawList& list, const Command& command, const Mat4& view);
    void Begin(const Pass& pass, const RenderTexture& target, bool first, bool clear = true);
    void DrawBatches(const DrawList& list, const Pass& pass, size_t from, size_t to);
    std::pair<const RenderTexture*, float> Smaller(const RenderTexture& target, float radius);
    const RenderTexture& Scratch(int width, int height, bool second = false);
    void Shrink(const RenderTexture& target, const RenderTexture& small);
    void Blur(const RenderTexture& picture, float deviation);
    static void Copy(const RenderTexture& from, const RenderTexture& to);
    void DrawSmooth(const DrawList& list, const Pass& pass, const RenderTexture& target, bool first);
    bool MayKeep(size_t pass, const RenderTexture& target, const RenderTexture& screen) const;
    void Describe(std::vector<std::byte>& to, const DrawList& list, const Pass& pass,
                  const RenderTexture& target) const;
    const RenderTexture* KeptPicture(const DrawList& list, size_t pass, const RenderTexture& target);
    Program& Use(std::string_view shader, Kind kind);
    Program Make(std::string_view shader, Kind kind);
    void Prepare(Program& program, const DrawList& list, const View& view);
    void Apply(Program& program, const Material* material, const MaterialValues* values);
    void Bind(const Texture* texture, int unit = 0);
    void Bind(const Model& model);
    void DrawWhole(const RenderTexture& from, const RenderTexture& to, Vec2 stride, float deviation);
    void DrawIndices(uint32_t first, uint32_t count);

    std::vector<Batch> batches;
    std::vector<Pass> passes;
    std::vector<uint32_t> next;     ///< by command number
    std::vector<uint32_t> indices;  ///< in drawing order
    std::vector<uint32_t> shapeAt;  ///< where each mask shape's indices begin
    std::map<std::string, Program, std::less<>> programs[KindCount];
    Texture white;
    Model whole;                                                    ///< a rectangle over all of clip space
    std::map<std::tuple<int, int, bool>, RenderTexture> scratches;  ///< of the blur, by their size
    SmoothPicture smooth;                                           ///< for views of solid things
    RenderTexture resolved{1, 1};                                   ///< the same on its way to the window
    std::vector<std::unique_ptr<Kept>> kept;                        ///< by the number of the pass
    std::vector<std::byte> account;                                 ///< of the pass that is drawn now
    int mostSamples = 0;                                            ///< that the driver can take to a pixel
    uint64_t viewsBegun = 0;
    std::array<unsigned, 16> bound{};  ///< the texture of each unit, as far as this view has bound it
    int unitInUse = -1;
    unsigned programInUse = 0;
    unsigned arrays = 0, buffers[2] = {};
    MaskId currentMask = 0;
    bool isBehindCurtain = false, hasSentPages = false;
    bool depthIsOld = false;  ///< to be cleared before the next model
    int drawCalls = 0;
};

}  // namespace engine
