#include "game/shared/view/BoardNumber.h"

#include <glm/gtc/matrix_transform.hpp>
#include <map>

#include "engine/core/Application.h"
#include "engine/render/Graphics.h"

void DrawBoardNumber(engine::DrawList& list, const std::string& text, const engine::Mat4& place,
                     const engine::DrawStyle& style) {
    static engine::PerRun<std::map<std::string, engine::TextBlock>> numbers;
    constexpr float cell = 128;  // pixels of the board's art
    engine::TextBlock& block = (*numbers)[text];
    engine::TextStyle look;
    look.size = 56;
    look.color = {1, 1, 1, 1};
    look.outlineColor = {0.25f, 0.1f, 0.05f, 1};
    look.outline = 0.1f;
    block.Set(engine::Graphics::Current().fonts, text, look, {cell, cell});
    list.Add(block, glm::translate(glm::scale(place, engine::Vec3(1 / cell)), engine::Vec3(-cell / 2, -cell / 2, 0)),
             style);
}
