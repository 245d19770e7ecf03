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
    /// The next frame in the window is followed by one.
    void Request() { isRequested_ = true; }
    /// What every screen may need.
    std::vector<std::shared_ptr<const Texture>> pages;

    /// For `Graphics`, with the frame that it has just shown.
    void RunIfRequested(Renderer& renderer, DrawList& list, const RenderTexture& window);

private:
    bool isRequested_ = false;
};

}  // namespace engine
