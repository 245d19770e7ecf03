#include "game/Match3Core/element/ColorBottleBehaviour.h"

#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

BEHAVIOUR(ColorBottleBehaviour)

namespace {
std::vector<int> MarksOf(const Element& bottle) {
    return CoverOfFour::ColorsOf(bottle, bottle.board->data.colorBottleDatas, &ColorBottleData::PointDatas);
}
}  // namespace

bool ColorBottleUtilites::HaveColorBottle(const Cell& cell) {
    const Cell* anchor = &cell;
    if (!cell.topElement && cell.element && cell.element->IsNoInit())
        anchor = GetHaveElementAndCellTool::GetTopElementCellArrayFromNoInit(cell.board, cell.row, cell.col);
    return anchor && anchor->topElement && IsColorBottle(*anchor->topElement);
}

void ColorBottleUtilites::Process(Board& board, Cell& cell, ElementType fromElemType, ElementDealType dealType) {
    const engine::Ref<Element> bottle = cell.topElement;
    if (bottle && IsColorBottle(*bottle) && !bottle->removed)
        static_cast<ColorBottleBehaviour&>(*bottle->behaviour).BottleBreak(board, fromElemType, dealType);
}

engine::Ref<engine::Object> ColorBottleUtilites::ShowStandby(Payload::ShowStandbyEffect& message) {
    const Element& piece = *message.elem;
    const auto bottle = piece.view ? PoolManager::Ins().SpawnEffect(PoolType::ColorBottle, piece.view, true) : nullptr;
    if (!bottle) return {};
    bottle->SetLocalPosition(engine::Vec3(0));
    message.isShowAnim = false;
    bottle->Get<ColorBottle>()->SetColorBottleColor(MarksOf(piece));
    return bottle;
}

void ColorBottleBehaviour::InitRenderer(const InitRenderInfo&) { pointDatas = MarksOf(*element); }

void ColorBottleBehaviour::InitRenderObj(const engine::Ref<engine::Object>&) {
    ViewOf<ColorBottle>(*element)->SetColorBottleColor(pointDatas);
}

void ColorBottleBehaviour::Trigger(MatchState& hit) {
    ColorBottleUtilites::Process(*hit.board, *hit.cell, hit.triggerByType, hit.dealType);
}

void ColorBottleBehaviour::BottleBreak(Board& board, ElementType fromElemType, ElementDealType dealType) {
    const bool byColor = fromElemType >= 0;
    if (!byColor && !IsBomb(dealType)) return;
    if (UpdateManager::Instance().Now() > resetAt_) ResetType();
    if (byColor ? fromElemType == lastFromType : dealType == lastFromDealType) return;
    DebugUtils::Log(DebugType::Other, "{0} {1}", engine::NameOf(fromElemType), engine::NameOf(dealType));
    for (int mark = 0; mark < marks; ++mark) {
        if (pointsActive[mark] || (byColor && ColorOf(mark) != fromElemType)) continue;
        if (byColor) {
            lastFromType = fromElemType;
            PlaySound("cflt");
        } else {
            lastFromDealType = dealType;
        }
        return BreakMark(board, mark);
    }
}

void ColorBottleBehaviour::BreakMark(Board& board, int mark) {
    pointsActive[mark] = true;
    resetAt_ = UpdateManager::Instance().Now() + 0.4;
    engine::Ref<engine::Sprite> picture;
    if (const auto bottle = ViewOf<ColorBottle>(*element)) {
        picture = bottle->points.at(mark)->sprite;
        bottle->points[mark]->SetActive(false);
    }
    // The marks lie in two rows. Their views are not asked: a flight's time must not depend on one.
    const engine::Vec3 from = Middle() + engine::Vec3(mark % 2 - 0.5f, 0.5f - mark / 2, 0) * (Board::CellSize / 2);
    TargetTool::UpdateTargetState(board, ElementType::ColorBottle, from, picture);
    if (PointsAllActive()) Process({.wholeBlocks = false});
}

void ColorBottleBehaviour::ResetType() {
    lastFromType = ElementType::None;
    lastFromDealType = ElementDealType::None;
}

void ColorBottleBehaviour::Gone() {
    constexpr int breaks = 60820000;
    CoverOfFour::Gone();
    PlaySound("ice_match");
    ShowEffect(breaks, *element->board, Middle(), 0.6f);
}

}  // namespace Match3Core
