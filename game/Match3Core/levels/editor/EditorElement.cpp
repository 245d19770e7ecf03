/*
 * Makes and fills the pictures and texts that lie on the editor's cells. The generator clones a
 * template into one of its layers at the cell's place, and the caller then gives the new element a
 * piece, a picture or a text. A picture and a text can show together, since neither Show nor Write
 * hides the other.
 */
#include "game/Match3Core/levels/editor/EditorElement.h"

#include "engine/core/Application.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/BoardView.h"

namespace Match3Core {

REGISTER(EditorElement)
REGISTER(EditorElementGenerator)

using engine::Ref;
using engine::Vec2;

namespace {
engine::PerRun<Ref<EditorElementGenerator>> instance;
}

void EditorElement::CreateStandard(int code) {
    color = code;
    type = ElementType(code);
    const Ref<engine::Sprite> picture = code > 0 ? GeneralConfig::Picture(code) : nullptr;
    if (code == ElementType::NoInit) return Write("·");
    // A hole, -1, stays blank, other negative codes read "port", and a piece without a picture
    // shows the name of its type.
    if (!picture) return Write(code == -1 ? "" : code < 0 ? "port" : std::string(engine::NameOf(type)));
    Show(picture);
    // The hang is measured in the game board's units, so it is converted to cells and then to the
    // editor's 128 per cell.
    img->GetObject().SetAnchoredPosition(Vec2(BoardView::Hang(*picture)) / Board::CellSize * cellSize);
}

void EditorElement::Show(const Ref<engine::Sprite>& picture, float scale, float angle) {
    img->SetActive(true);
    img->sprite = picture;
    img->GetObject().SetPivot(picture->pivot);
    img->GetObject().SetSize(picture->size * scale);
    img->GetObject().SetLocalAngles({0, 0, angle});
}

void EditorElement::Write(std::string text) { words->text = std::move(text); }

void EditorElement::Recede(Vec2 corner) {
    constexpr float part = 0.55f;
    words->GetObject().SetLocalScale(part);
    // Text shrunk to 0.55 moves 0.45 * 128 / 2 = 28.8 along each axis, which brings a box of one
    // cell's size flush with the cell's corner.
    words->GetObject().SetAnchoredPosition(corner * ((1 - part) * cellSize / 2));
}

Ref<EditorElementGenerator> EditorElementGenerator::Instance() { return *instance; }

void EditorElementGenerator::Awake() { instance = this; }

// `layer` is not checked and must be an index into `layers`. Row 2, column 3 lies at (384, 256).
Ref<EditorElement> EditorElementGenerator::Create(std::string name, int layer, int row, int col) {
    const Ref<EditorElement> made = engine::Clone(picture, layers[layer]);
    made->GetObject().name = std::move(name);
    made->GetObject().SetAnchoredPosition(Vec2(col, row) * EditorElement::cellSize);
    made->row = row;
    made->col = col;
    return made;
}

void EditorElementGenerator::Clear() {
    // The children are copied first, so destroying them cannot disturb the loop.
    for (const auto& layer : layers)
        for (const auto all = layer->Children(); const auto& element : all) engine::Destroy(element);
}

}  // namespace Match3Core
