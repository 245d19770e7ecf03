#include "engine/render/LineRenderer.h"

#include "engine/render/Line.h"

namespace engine {

REGISTER(LineRenderer)

void LineRenderer::Draw(DrawList& list) {
    static std::vector<LinePoint> line;
    static Mesh mesh;
    line.clear();
    mesh.Clear();
    for (size_t i = 0; i < points.size(); ++i) {
        const float part = points.size() > 1 ? float(i) / float(points.size() - 1) : 0;
        line.push_back({points[i], glm::mix(width, endWidth < 0 ? width : endWidth, part), Lerp({}, endColor, part)});
    }
    AddLine(mesh, line, closed, sprite.Get());
    DrawStyle style = Style(list);
    style.texture = sprite ? sprite->texture.get() : nullptr;
    list.Add(mesh, GetObject().World(), style);
}

}  // namespace engine
