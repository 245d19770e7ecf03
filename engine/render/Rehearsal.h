#pragma once
#include <memory>
#include <vector>

namespace engine {

class DrawList;
class Renderer;
class RenderTexture;
class Texture;

/// Does behind a curtain what would make a later frame stumble: a driver compiles each shader anew for a picture other
/// than the window, as under a blur, and a page is sent to it when it is first drawn. One for the run (`Single`).
class Rehearsal {
public:
    /// The curtain covers the whole window and has been drawn. Until the request, pages are sent a few a frame, and
    /// what they show is missing behind it for so long.
    void Begin() { isCovered_ = true; }
    /// The curtain is about to open: the next frame in the window shows all, and is followed by a rehearsal.
    void Request() {
        isCovered_ = false;
        isRequested_ = true;
    }
    bool IsCovered() const { return isCovered_; }
    /// What every screen may need.
    std::vector<std::shared_ptr<const Texture>> pages;

    /// For `Graphics`, with the frame that it has just shown.
    void Follow(Renderer& renderer, DrawList& list, const RenderTexture& window);

private:
    bool isCovered_ = false;
    bool isRequested_ = false;
};

}  // namespace engine
