#include "game/Match3Core/runtime/Element.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/levels/PlayGameData.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PieceTable.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using engine::Vec3;

Element::Element(Board& board, ElementType type, int row, int col)
    : board(&board),
      type(type),
      color(type),
      row(row),
      col(col),
      moveSpeed(DropSpeed()),
      position_(board.GetPosition(row, col)),
      before_(position_) {}

Element::~Element() = default;

float Element::DropSpeed() { return engine::Single<PlayGameData>()->gameConfig->DropSpeed; }

void Element::SetMoving(bool moving) {
    if (moving && !moving_)
        moving_ = Hold(board->movingCount, "piece");
    else if (!moving)
        moving_.Release();
}

void Element::Place(Vec3 to, bool jumps) {
    const int64_t step = UpdateManager::Instance().StepNumber();
    if (std::exchange(placedIn_, step) != step) before_ = position_;
    position_ = to;
    if (jumps) before_ = to;
}

Vec3 Element::PositionAt(float rest) const {
    return placedIn_ == UpdateManager::Instance().StepNumber() ? glm::mix(before_, position_, rest) : position_;
}

Cell* Element::GetCurrentCell() const { return board->GetCell({col, row}); }

void Element::Destroy() {
    if (!IsAlive()) return;
    moving_.Release();
    board->KeepForAWhile(this);
    Die();
}

void Element::Explode(bool grassFlag, int withColor) {
    if (std::exchange(exploded, true)) return;
    Match3Logic& logic = *Match3Logic::Instance();
    ++logic.RemoveNum;
    MatchState hit{
        .board = board, .cell = GetCurrentCell(), .element = this, .triggerColor = withColor, .grassFlag = grassFlag};
    behaviour->Trigger(hit);
    if (logic.BombToGold) logic.bombPaid(*this);
}

void Element::ExplodeSoon() {
    // Special pieces that come up in the show after a won level go off by themselves.
    UpdateManager::Instance().Start([](Ref<Element> piece) -> Routine {
        co_await Wait(0.3f);
        if (piece && piece->IsBomb() && !piece->IsMoving() && !piece->removed)
            piece->Explode(piece->GetCurrentCell()->isHavaGrass, -1);
    }(this));
}

void Element::Upgrade() {
    const bool cloud = color == 41 || color == 42, chest = color == 51 || color == 61;
    if (!cloud && !chest) return;
    behaviour->Upgrade(1);
    if (chest) PlaySound("JewelryBoxClose");
}

void Element::ProcessDoubleClick() {
    Cell& cell = *GetCurrentCell();
    if (!IsBomb() || !cell.isTopElementClear() || exploded || IsMoving() || removed) return;
    engine::Single<MessageDispatcher>()->DoubleClickSuccess(*board);
    DealElementTool::RemoveElement(*board, {.cell = &cell, .grassFlag = cell.isHavaGrass, .delay = 0.2f});
    Match3Logic::Instance()->CountMove();
}

void Element::MoveFail(Direction direction) {
    // Only its picture shakes: the piece stays free to be moved.
    ShowShake(this, ToVector3(direction) * 0.2f);
}

int Element::GetWeight() const {
    if (behaviour->elementWeight == -1) return -1000;
    if (behaviour->elementWeight) return behaviour->elementWeight;
    const auto& weights = PlayGameData::WeightDic();
    const auto found = weights.find(color);
    const int base = found == weights.end() ? -1 : found->second;
    return TargetTool::ElementInTargetState(color) && !TargetTool::isCollectFinish(color) ? base + 150 : base;
}

void Element::AddFlag(const Ref<ElementFlag>& flag) {
    if (!flag) return;
    flag->element = this;
    const auto before = [](const Ref<ElementFlag>& a, const Ref<ElementFlag>& b) { return a->priority < b->priority; };
    flags.insert(std::upper_bound(flags.begin(), flags.end(), flag, before), flag);
}
void Element::RemoveFlag(const Ref<ElementFlag>& flag) { std::erase(flags, flag); }
bool Element::TriggerFlag(MatchState& hit) {
    for (const Ref<ElementFlag>& flag : std::vector(flags))
        if (flag && flag->Trigger(hit)) return true;
    return false;
}

Ref<Element> CreateElement(Board& board, ElementType type, int row, int col, bool isAnim, bool isUpdateTargetInfo) {
    Match3Logic* logic = Match3Logic::Instance();
    if (type >= ElementType::RandomColor_1 && type <= ElementType::RandomColor_6) type = logic->ColorOfGroup(type);
    const PieceKind* kind = PieceTable::Get().Find(type);
    if (!kind) {
        engine::Log::Error("There is no piece {} ({}).", int(type), engine::NameOf(type));
        return {};
    }
    Ref<Element> piece = engine::Make<Element>(board, type, row, col);
    piece->behaviour = ElementBehaviour::Make(kind->behaviour);
    ElementBehaviour& behaviour = *piece->behaviour;
    behaviour.element = piece.Get();
    behaviour.elementLevel = kind->elementLevel;
    behaviour.levelCoefficient = kind->levelCoefficient;
    behaviour.elementWeight = kind->elementWeight;
    behaviour.canSwitch = kind->canSwitch;
    behaviour.isBlocked = kind->isBlocked;
    behaviour.canRemoveByRoundOfNormalRange = kind->canRemoveByRoundOfNormalRange;
    behaviour.canRemoveByRoundOfBombRange = kind->canRemoveByRoundOfBombRange;
    piece->isCanClose = type == ElementType::Treasure_0 || type == ElementType::NullTreasure_0;
    behaviour.InitRenderer(
        {.isShowAnim = isAnim, .isUpdateTarget = isUpdateTargetInfo, .color = type, .board = &board});
    if (piece->IsBomb() && logic && logic->BombAutoBomb) piece->ExplodeSoon();
    return piece;
}

}  // namespace Match3Core
