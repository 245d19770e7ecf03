#include "engine/core/Random.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/element/Throws.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;

namespace {
/// What the level lists for the piece's cell.
template <class Record>
std::vector<int> ColorsOf(const Element& piece, const std::vector<Record>& records, std::vector<int> Record::* colors) {
    for (const Record& record : records)
        if (record.Position.x == piece.col && record.Position.y == piece.row) return record.*colors;
    return {};
}

/// The piece takes no hit for so long.
void Rest(const Ref<Element>& piece, float seconds) {
    piece->SetMoving(true);
    HoldTurn(seconds, [piece] { piece->SetMoving(false); });
}
}  // namespace

/// Every hit eats a slice.
class CakeBehaviour : public CoverOfFour {
    void InitRenderObj(const Ref<Object>&) override { ShowSlices(); }
    void Trigger(MatchState& hit) override {
        if (!Process({.wholeBlocks = false, .leaving = Leaving::Never})) return;
        TargetTool::UpdateTargetState(*hit.board, ElementType::Cake1);
        ShowSlices();
    }
    void ShowSlices() {
        if (const auto cake = ViewOf<Cake>(*element))
            while (cake->Left() > elementLevel) cake->CollectCake();
    }
};
BEHAVIOUR(CakeBehaviour)

/// The first hit opens its doors, each further one takes a cup.
class TeaCabinetBehaviour : public CoverOfFour {
    static constexpr int cups = 10, breaks = 60500000;
    static constexpr float delay = 0.4f;

    void InitRenderObj(const Ref<Object>&) override {
        ViewOf<StandByTeaCabinet>(*element)->ShowAllTeaCabinet(elementLevel);
    }
    void Trigger(MatchState& hit) override {
        DebugUtils::Log(DebugType::Other, "[TeaCabinet] ({0}, {1})", element->row, element->col);
        const int had = elementLevel;
        if (element->moving() || !Process({.delay = delay, .leaving = Leaving::Never})) return;
        if (had > cups) Rest(element, delay);
        // One that is cleared at once gives all its cups: the goal waits for them.
        for (int index = had - 1; index >= elementLevel; --index) {
            RenderManager::AddMessageToRenderList(Message::ProcessTeaCabinet,
                                                  Payload::ProcessTeaCabinet{element, index}, &ShowCup);
            if (index < cups)
                HoldTurn(delay,
                         [board = hit.board, type = element->type] { TargetTool::UpdateTargetState(*board, type); });
        }
    }
    static void ShowCup(const Payload::ProcessTeaCabinet& hit) {
        if (const auto cabinet = ViewOf<StandByTeaCabinet>(*hit.element))
            cabinet->HideTeaCabinet(*hit.element->board, hit.index);
    }
    void Gone() override {
        CoverOfFour::Gone();
        PlaySound("ice_match");
        ShowEffect(breaks, *element->board, Middle(), 0.6f);
    }
};
BEHAVIOUR(TeaCabinetBehaviour)

/// A bottle with four marks: a match of its colour breaks one, a blast the first that is left.
class ColorBottleBehaviour : public CoverOfFour {
    static constexpr int marks = 4, breaks = 60820000;

    void InitRenderer(const InitRenderInfo& made) override {
        pointDatas = ColorsOf(*element, made.board->data.colorBottleDatas, &ColorBottleData::PointDatas);
        elementLevel = marks;
    }
    void InitRenderObj(const Ref<Object>&) override { ViewOf<ColorBottle>(*element)->SetColorBottleColor(pointDatas); }
    void Trigger(MatchState& hit) override { BottleBreak(*hit.board, hit.triggerByType, hit.dealType); }

    void BottleBreak(Board& board, ElementType fromElemType, ElementDealType dealType) {
        const bool byColor = fromElemType >= 0;
        if (!byColor && dealType == ElementDealType::None) return;
        // One match or blast takes one mark, however many of its cells it touches.
        const double now = UpdateManager::Instance().Now();
        if (now > resetAt_) ResetType();
        if (byColor ? fromElemType == lastFromType : dealType == lastFromDealType) return;
        for (int mark = 0; mark < marks; ++mark) {
            const int color = mark < int(pointDatas.size()) ? pointDatas[mark] + 1 : int(ElementType::None);
            if (pointsActive[mark] || (byColor && color != fromElemType)) continue;
            pointsActive[mark] = true;
            resetAt_ = now + 0.4;
            if (byColor) {
                lastFromType = fromElemType;
                PlaySound("cflt");
            } else {
                lastFromDealType = dealType;
            }
            Process({.wholeBlocks = false, .leaving = Leaving::AtTheLast});
            if (const auto bottle = ViewOf<ColorBottle>(*element)) bottle->points.at(mark)->SetActive(false);
            return TargetTool::UpdateTargetState(board, ElementType::ColorBottle, Middle(),
                                                 BoardView::Picture(color > 0 ? color : int(ElementType::Pearl)));
        }
    }
    void ResetType() {
        lastFromType = ElementType::None;
        lastFromDealType = ElementDealType::None;
    }
    void Gone() override {
        CoverOfFour::Gone();
        PlaySound("ice_match");
        ShowEffect(breaks, *element->board, Middle(), 0.6f);
    }

    std::vector<int> pointDatas;  // the marks' colours, from 0; marks beyond it break for blasts only
    bool pointsActive[marks]{};   // broken
    ElementType lastFromType = ElementType::None;
    ElementDealType lastFromDealType = ElementDealType::None;
    double resetAt_ = 0;
};
BEHAVIOUR(ColorBottleBehaviour)

/// A bundle of fuses in colours. The last one to go out sets off the whole board.
class PetardBehaviour : public CoverOfFour {
    static constexpr int out = -1;

    void InitRenderer(const InitRenderInfo& made) override {
        PointDatas = ColorsOf(*element, made.board->data.petradDatas, &PetardData::PointDtas);
        elementLevel = std::max(1, int(PointDatas.size()));
    }
    void InitRenderObj(const Ref<Object>&) override { ViewOf<Petard>(*element)->Init(PointDatas); }
    void Trigger(MatchState& hit) override {
        if (element->moving()) return;
        Rest(element, 0.4f);
        HidePetard(hit.triggerByType, hit.dealType);
    }

    void HidePetard(ElementType fromElemType, ElementDealType dealType) {
        using enum ElementDealType;
        constexpr ElementDealType blasts[] = {FlyBomb,        AreaBomb, ColorBomb,   VerticalBomb,
                                              HorizontalBomb, VH3Bomb,  DoubleCrown, Spoon};
        const bool isBlast = std::ranges::find(blasts, dealType) != std::end(blasts);
        const auto fuse = std::ranges::find_if(PointDatas, [&](int color) {
            return color != out && (isBlast || (dealType == None && color + 1 == fromElemType));
        });
        if (fuse == PointDatas.end()) return;
        *fuse = out;
        Process({.wholeBlocks = false, .leaving = Leaving::Never});
        if (const auto petard = ViewOf<Petard>(*element)) petard->PutOut(int(fuse - PointDatas.begin()));
    }
    void Gone() override {
        CoverOfFour::Gone();
        DealElementTool::RemoveAll(*element->board, element->row, element->col, false);
    }

    std::vector<int> PointDatas;  // each fuse's colour, from 0, or `out`
};
BEHAVIOUR(PetardBehaviour)

/// Its last hit throws jewels onto places that the level names. What finds no place counts at once.
class RingGeneratorBehaviour : public CoverOfFour {
    static constexpr size_t jewels = 3;

    void InitRenderObj(const Ref<Object>&) override { ViewOf<RingGenerator>(*element)->Trigger(element->color); }
    void Trigger(MatchState& hit) override {
        if (element->removed || !Process({.delay = 0.3f})) return;
        if (const auto view = ViewOf<RingGenerator>(*element)) view->Trigger(element->color);
        if (!IsCanDestroy()) return;
        for (Cell* target : GetTargetCellList(*hit.board))
            Throws::Throw(*hit.board, Middle(), *target, ElementType::Jewel, 0.4f);
    }

    static std::vector<Cell*> GetTargetCellList(Board& board) {
        std::vector<Cell*> places;
        for (const RingTargetPosData& place : board.data.ringPositions)
            if (Cell* cell = board.GetCell({place.Position.x, place.Position.y});
                cell && !cell->Blocked() && cell->element && !cell->HaveJewel())
                places.push_back(cell);
        engine::Random::Play().Shuffle(places);
        places.resize(std::min(places.size(), jewels));
        for (Cell* place : places) place->isBlocked = true;
        if (places.size() < jewels) DebugUtils::Log(DebugType::Other, "[RingGenerator] Count:{0}", places.size());
        for (size_t i = places.size(); i < jewels; ++i) TargetTool::UpdateTargetState(board, ElementType::Jewel);
        return places;
    }
};
BEHAVIOUR(RingGeneratorBehaviour)

}  // namespace Match3Core
