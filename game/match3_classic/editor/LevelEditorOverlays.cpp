/*
 * Fills the widgets that lie over the cells: an Init takes one record of the level, picks its
 * picture and puts it in place. Elements that span cells get their size and middle from the
 * visualizer, while the chips of a generator are stacked upwards from a start that the caller has
 * worked out. Widgets are used again for other records, so what one record sets, the next must
 * reset.
 */
#include "game/match3_classic/editor/LevelEditorOverlays.h"

#include "game/match3_classic/editor/LevelEditorVisualizer.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(LevelEditorBurriedElement)
REGISTER(LevelEditorMonster)
REGISTER(LevelEditorGeneratorSetupChip)
REGISTER(LevelEditorGeneratorSetup)

using engine::Vec3;

void LevelEditorElement::Place(const LevelEditorVisualizer& visualizer, const LevelDefinition& level, IntVector2 corner,
                               IntVector2 opposite, IntVector2 size) {
    GetObject().SetSize(visualizer.CellSize() * size.ToVector2());
    // The mean of two opposite corner cells is the middle of the element: for columns 2 and 3 it
    // falls on the border between them.
    GetObject().SetLocalPosition(
        (visualizer.GetLocalPosition(level, corner) + visualizer.GetLocalPosition(level, opposite)) / 2.f);
}

void LevelEditorBurriedElement::Init(const LevelEditorVisualizer& visualizer, const LevelDefinition& level,
                                     const LevelDefinition::BurriedElement& element) {
    ShowPicture(elements, element.size);
    Place(visualizer, level, element.position, element.oppositeCornerPosition(), element.size);
    // The size above is that of the upright picture, and the turn swaps its sides on screen. The 0
    // matters too, as the widget may have been turned before.
    GetObject().SetLocalAngles({0, 0, element.orientation == Orientation::Horizontal ? 90 : 0});
}

void LevelEditorMonster::Init(const LevelEditorVisualizer& visualizer, const LevelDefinition& level,
                              const LevelDefinition::MonsterElement& element) {
    ShowPicture(elements, element.size);
    Place(visualizer, level, element.position, element.oppositeCornerPosition(), element.size);
    // Comes after ShowPicture, so that a picture for the colour wins over one for the size.
    if (const auto own = sprites.find(element.itemColor); own != sprites.end()) image->sprite = own->second;
    const auto* colors = Match3Settings::instance().GeMonsterColorSettings(element.itemColor);
    // Null takes away the material of a monster shown here earlier.
    image->material =
        colors && !colors->material.empty() ? engine::Assets::Get<engine::Material>(colors->material) : nullptr;
}

void LevelEditorGeneratorSetupChip::Init(const GeneratorSetup::GeneratorChipSetup* chipSetup,
                                         const GeneratorSetup& setup) {
    // The slot colours its generator by the same row, which ties the chips to their cell by eye.
    if (colorCodeImage) colorCodeImage->color = QzUtil::colorProvider.GetColor(setup.position.y);
    chipsContainer->sprite = chipSetup ? LevelEditorSlot::PictureOf(ChipType::Chip, chipSetup->itemColor) : nullptr;
    QzUtil::SetActive(chipsContainer, bool(chipsContainer->sprite));
    // Depends on the record, not on the picture: a chip without a picture shows neither part, and
    // so is not taken for the free cell.
    QzUtil::SetActive(emptyContainer, !chipSetup);
}

void LevelEditorGeneratorSetup::Init(const GeneratorSetup& generatorSetup, Vec3 startPosition) {
    const auto& chips = generatorSetup.chips;
    chipsPool.Clear();
    // Runs once more than there are chips; the last round passes null and makes the free cell.
    for (size_t k = 0; k <= chips.size(); ++k) {
        const auto cell = chipsPool.Next<LevelEditorGeneratorSetupChip>();
        cell->Init(k < chips.size() ? &chips[k] : nullptr, generatorSetup);
        cell->GetObject().SetLocalPosition(startPosition + Vec3(0, ChipHeight() * float(k), 0));
    }
    chipsPool.HideNotUsed();
}

}  // namespace QzMatch3
