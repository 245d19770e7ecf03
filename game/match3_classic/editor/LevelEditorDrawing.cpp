// The editor's picture of its level, and the way back from a place in it to a cell.
#include "game/match3_classic/editor/LevelEditorOverlays.h"
#include "game/match3_classic/editor/LevelEditorVisualizer.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using engine::Ref;
using engine::Vec2;
using engine::Vec3;

namespace {
// In local units. It lifts the first chip of a column above the middle of the row just over the
// board, and parts each setup from the next one piled on it.
constexpr float setupGap = 50;

// A setup counts while its cell exists and has its generator switched on. Drawing, piling up and
// hit testing all ask here, so that they agree on which setups take up room.
bool IsDrawn(const LevelDefinition& level, const GeneratorSetup& setup) {
    const auto* cell = level.GetSlot(setup.position);
    return cell && cell->generatorSettings.isGeneratorOn;
}
Vec2 SizeOf(const LevelDefinition& level) { return Vec2(level.size.width, level.size.height); }
}  // namespace

void LevelEditorVisualizer::ShowLevel(LevelDefinition& level) {
    lastShownLevelIndex = level.versionIndex;
    lastShownLevelName = level.name;
    // The level is taken by a reference that is not const for this call, and the call must come
    // before anything below reads the size or the slots.
    level.EnsureSizeAndInit();
    boardSizeText->text = fmt::format("row: {0}, col: {1}", level.size.height, level.size.width);

    // Clear and HideNotUsed enclose one round: widgets taken by Next in between are shown again
    // for new data, and those not taken are hidden. A return between the two would leave stale
    // widgets on the board.
    for (UIElementPool* pool : {&slotPool, &burriedElementPool, &monsterElementPool}) pool->Clear();
    for (const auto& definition : level.slots) {
        const auto widget = slotPool.Next<LevelEditorSlot>();
        widget->Init(level, definition);
        // A slot does not place itself, unlike the elements below, which are given the visualizer
        // and do it in Init.
        widget->GetObject().SetLocalPosition(GetLocalPosition(level, definition.position));
    }
    for (const auto& element : level.burriedElements.elements)
        burriedElementPool.Next<LevelEditorBurriedElement>()->Init(*this, level, element);
    for (const auto& element : level.monsterElements.elements)
        monsterElementPool.Next<LevelEditorMonster>()->Init(*this, level, element);
    for (UIElementPool* pool : {&slotPool, &burriedElementPool, &monsterElementPool}) pool->HideNotUsed();
    ShowGeneratorSetups(level);
}

void LevelEditorVisualizer::ShowGeneratorSetups(const LevelDefinition& level) {
    // The highest local y that is in use. The board is centred on zero, so it begins as half the
    // board's height, and the piles can raise it. FitIntoArea relies on it.
    top_ = SizeOf(level).y * CellSize().y / 2;
    generatorSetupPool.Clear();
    for (int i = 0; i < int(level.generatorSetups.size()); ++i) {
        const GeneratorSetup& setup = level.generatorSetups[size_t(i)];
        if (!IsDrawn(level, setup)) continue;
        // The start is worked out from level(), not from the parameter, so index i must mean the
        // same setup in both.
        const Vec3 start = GetStartPositionForGeneratorSetup(i);
        const auto widget = generatorSetupPool.Next<LevelEditorGeneratorSetup>();
        widget->Init(setup, start);
        // The start is already part of each chip's own position; moving the widget as well would
        // count it twice.
        widget->GetObject().SetLocalPosition(Vec3(0));
        // Chip k has its middle at start.y + k heights. With 3 chips the free cell is k = 3, and
        // its upper edge lies 3.5 heights above the start.
        top_ = std::max(top_, start.y + ChipHeight() * (float(setup.chips.size()) + 0.5f));
    }
    generatorSetupPool.HideNotUsed();
}

void LevelEditorVisualizer::FitIntoArea() {
    // What must fit reaches from the board's lower edge, at -board.y / 2, up to top_.
    const Vec2 board = SizeOf(level()) * CellSize(), all(board.x, top_ + board.y / 2);
    // A level without rows or columns would divide by zero below; the former scale stays.
    if (all.x <= 0 || all.y <= 0) return;
    const Vec2 fits = boardArea->Size() / all;
    const float scale = std::min(fits.x, fits.y);
    innerContainer->SetLocalScale(scale);
    // Centres board and piles together. With a board 900 high and top_ at 650, their middle lies
    // at 100, so the container moves down by 100 times the scale.
    innerContainer->SetAnchoredPosition({0, (board.y / 2 - top_) / 2 * scale});
}

void LevelEditorVisualizer::ClearPools() {
    // Later widgets are then cloned from the prefabs anew. The marker is a clone of the slot
    // prefab that no pool owns, so it is replaced by hand, keeping its place, scale and
    // visibility.
    for (UIElementPool* pool : {&slotPool, &burriedElementPool, &monsterElementPool, &generatorSetupPool})
        pool->DestroyCopies();
    const Ref<engine::Object> old = &markerSlot->GetObject(), fresh = engine::Clone(slotPool.prefab, old->Parent());
    fresh->SetLocalPosition(old->LocalPosition());
    fresh->SetLocalScale(old->LocalScale());
    fresh->SetActive(old->IsActiveSelf());
    markerSlot = fresh->Get<LevelEditorSlot>();
    engine::Destroy(old);
    Refresh();
}

void LevelEditorVisualizer::ShowMarker(const LevelDefinition::SlotDefinition& slotDefinition) {
    markerSlot->Init(level(), slotDefinition);
    markerSlot->SetActive(true);
    markerSlot->GetObject().SetLocalScale({0.5f, 0.5f, 1});
    markerSlot->GetObject().SetLocalPosition(GetLocalPosition(level(), slotDefinition.position));
}

void LevelEditorVisualizer::HideMarker() { QzUtil::Hide(markerSlot); }

// Searches just the widgets in use, and gives none for a position that has no such widget.
Ref<LevelEditorSlot> LevelEditorVisualizer::WidgetAt(IntVector2 position) {
    for (const auto& used : slotPool.usedObjects)
        if (const auto widget = used->Get<LevelEditorSlot>(); widget->SlotInfo().position == position) return widget;
    return {};
}

std::vector<IntVector2> LevelEditorVisualizer::SelectedPositions() const {
    std::vector<IntVector2> positions;
    for (const auto& used : slotPool.usedObjects)  // a hidden widget's cell is gone, whatever its mark says
        if (const auto widget = used->Get<LevelEditorSlot>(); widget->IsSelected())
            positions.push_back(widget->SlotInfo().position);
    return positions;
}

// --- places ---

Vec3 LevelEditorVisualizer::GetLocalPosition(const LevelDefinition& level, IntVector2 position) const {
    // Zero is the board's middle, and the half leads from a cell's corner to its middle. With 9
    // columns 100 wide, column 0 lies at 100 * (0 + 0.5 - 4.5) = -400. Positions off the board
    // work too, which the setups need.
    return {CellSize() * (position.ToVector2() + 0.5f - SizeOf(level) / 2.f), 0};
}

float LevelEditorVisualizer::ChipHeight() const {
    // Asked of the prefab, so it is known before the pool has made a copy.
    return generatorSetupPool.prefab->Get<LevelEditorGeneratorSetup>()->ChipHeight();
}

Vec3 LevelEditorVisualizer::GetStartPositionForGeneratorSetup(int index) {
    const LevelDefinition& shown = level();
    const IntVector2 own = shown.generatorSetups.at(size_t(index)).position;
    // Row `height` is the first one above the board.
    Vec3 start = GetLocalPosition(shown, {own.x, shown.size.height}) + Vec3(0, setupGap, 0);
    for (int i = 0; i < int(shown.generatorSetups.size()); ++i) {
        const GeneratorSetup& other = shown.generatorSetups[size_t(i)];
        // Two setups on one cell are ordered by index, which also keeps a setup from counting
        // itself.
        const bool isBelow = other.position.y < own.y || (other.position.y == own.y && i < index);
        if (other.position.x == own.x && isBelow && IsDrawn(shown, other))
            start.y += ChipHeight() * float(other.chips.size() + 1) + setupGap;
    }
    return start;
}

IntVector2 LevelEditorVisualizer::WorldToBoardPosition(Vec3 worldPosition) {
    // Undoes GetLocalPosition. It takes the floor because a cast rounds towards zero: just left of
    // the board, -0.1 must become column -1 and not 0.
    const Vec2 cell = glm::floor(Vec2(innerContainer->ToLocal(worldPosition)) / CellSize() + SizeOf(level()) / 2.f);
    return {int(cell.x), int(cell.y)};
}

IntVector2 LevelEditorVisualizer::WorldToBoardPositionClamped(Vec3 worldPosition) {
    const IntVector2 cell = WorldToBoardPosition(worldPosition);
    // The max comes last, so that a level without columns gives 0 and not -1.
    return {std::max(std::min(cell.x, level().size.width - 1), 0),
            std::max(std::min(cell.y, level().size.height - 1), 0)};
}

bool LevelEditorVisualizer::IsWorldToPositionOnBoard(Vec3 worldPosition) {
    return level().GetSlot(WorldToBoardPosition(worldPosition));
}

LevelEditorVisualizer::GeneratorSetupHit LevelEditorVisualizer::GetGeneratorSetupHit(Vec3 worldPosition) {
    const int column = WorldToBoardPosition(worldPosition).x;
    const float y = innerContainer->ToLocal(worldPosition).y;
    const auto& setups = level().generatorSetups;
    for (int i = 0; i < int(setups.size()); ++i) {
        const GeneratorSetup& setup = setups[size_t(i)];
        if (setup.position.x != column || !IsDrawn(level(), setup)) continue;
        // The start is a chip's middle, hence the half. With chips 80 high, a point 30 below the
        // start still gives 0, and one 50 below gives -1, a miss. The gap keeps the ranges of two
        // setups apart, so the first match is the one.
        const int chip = int(std::floor((y - GetStartPositionForGeneratorSetup(i).y) / ChipHeight() + 0.5f));
        if (chip >= 0 && chip <= int(setup.chips.size())) return {true, i, chip};
    }
    return {};
}

}  // namespace QzMatch3
