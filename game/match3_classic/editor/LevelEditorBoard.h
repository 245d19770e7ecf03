#pragma once
#include "game/match3_classic/views/ClassicBoardView.h"
#include "game/shared/view/CellGrid.h"

namespace QzMatch3 {

/// Shows a level as it begins, and over it all that players never see. Above each generator stand the chips that it
/// begins with, from below, and a free cell for one more.
class LevelEditorBoard : public CellGrid {
    FIELDS(LevelEditorBoard, CellGrid, view, normalGravityColor, jumpGravityColor, lowColor, highColor)
public:
    engine::Ref<ClassicBoardView> view;
    engine::Color normalGravityColor, jumpGravityColor{0, 1, 0, 1};
    engine::Color lowColor{0.6f, 1, 1, 1}, highColor{1, 0.65f, 1, 1};  // of portals, by their number
    std::vector<IntVector2> selected;

    void ShowLevel(const LevelDefinition& level);

    struct GeneratorSetupHit {
        bool isHit = false;
        int generatorSetupIndex = 0, generatorSetupChipIndex = 0;  // the latter may be one past the last chip
    };
    GeneratorSetupHit GetGeneratorSetupHit(IntVector2 cell) const;
    /// Where its first chip stands: setups of a column are piled up, those of lower rows first.
    IntVector2 GetStartPositionForGeneratorSetup(size_t index) const;

    void LateUpdate() override;
    void Draw(engine::DrawList& list, const engine::DrawStyle& style) override;

private:
    using Cell = LevelDefinition::SlotDefinition;

    IntVector2 Cells() const override { return {level_.size.width, level_.size.height + rowsAbove_}; }
    bool IsShown(const GeneratorSetup& setup) const;
    void DrawCell(const Cell& cell);
    void DrawGravity(const Cell& cell);
    void DrawSetups();
    void DrawArrow(IntVector2 cell, IntVector2 direction, float size, float fromMiddle, engine::Color color);
    void DrawBox(IntVector2 corner, IntVector2 opposite, float width, engine::Color color, float inset = 0.04f);

    LevelDefinition level_;
    int rowsAbove_ = 0;
};

}  // namespace QzMatch3
