#pragma once
#include <vector>

#include "engine/ui/Graphic.h"

namespace Match3Core {

/// Dims the screen and takes its touches, except where a tutorial points: there it has windows with round corners.
/// Windows that touch become one.
class GuideMask : public engine::MeshGraphic {
    FIELDS(GuideMask, engine::MeshGraphic)
public:
    void Open(std::vector<engine::Rect> windows);  // in this object's space
    void FadeIn();
    void FadeOut();  // takes no touches from now on
    bool IsOpenAt(engine::Vec2 local) const;
    bool IsTouchedAt(engine::Vec2 local) const override { return !IsOpenAt(local); }

protected:
    void Build(engine::Mesh& mesh) override;

private:
    std::vector<engine::Rect> windows_;
};

}  // namespace Match3Core
