#include "game/Match3Core/element/ColoredMarks.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/PoolType.h"

namespace Match3Core {

/// One match or blast takes one mark, however many of its cells it touches.
class ColorBottleBehaviour : public ColoredMarks {
    std::vector<int> ColorsAt(const BoardData& level, Pos cell) const override {
        for (const ColorBottleData& bottle : level.colorBottleDatas)
            if (bottle.Position.x == cell.x && bottle.Position.y == cell.y) return bottle.PointDatas;
        return {};
    }
    bool IsBlast(const MatchState& hit) const override {
        return hit.triggerByType < 0 && hit.dealType != ElementDealType::None;
    }
    bool Accepts(const MatchState& hit) const override {
        return MarkFor(hit) && !(element->removed && CauseOf(hit) == lastCause);
    }
    void Struck(const MatchState& hit, int before) override {
        lastCause = CauseOf(hit);
        ColoredMarks::Struck(hit, before);
    }
    void ShowHit(int) override { CoverOfFour::ShowHit(PoolType::ColorBottle); }
    const char* Sound(int) const override { return "cflt"; }
    void Taken(int mark) override {
        TargetTool::UpdateTargetState(*element->board, ElementType::ColorBottle, Middle(), marks[mark] + 1);
    }
    std::vector<Detail> Details() const override {
        static const char* const pictures[] = {"match3/mark_0", "match3/mark_1", "match3/mark_2", "match3/mark_3",
                                               "match3/mark_4", "match3/mark_5", "match3/mark_6"};
        std::vector<Detail> shown;
        for (int i = 0; i < int(marks.size()); ++i)
            if (marks[i] != out)
                shown.push_back(
                    {pictures[marks[i] % 7], {0.18f + 0.64f * float(i % 2), i < 2 ? -0.48f : -1.04f}, 1.0f});
        return shown;
    }
    static std::pair<int, ElementDealType> CauseOf(const MatchState& hit) { return {hit.triggerByType, hit.dealType}; }
    std::pair<int, ElementDealType> lastCause;
};
BEHAVIOUR(ColorBottleBehaviour)

}  // namespace Match3Core
