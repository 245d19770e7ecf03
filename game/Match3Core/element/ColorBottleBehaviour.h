#pragma once
#include "game/Match3Core/element/CoverOfFour.h"

namespace Match3Core {

/// A bottle with four marks: a match of its colour breaks one, a blast the first that is left.
class ColorBottleBehaviour : public CoverOfFour {
public:
    void InitRenderer(const InitRenderInfo& made) override;
    void InitRenderObj(const engine::Ref<engine::Object>&) override;
    void Trigger(MatchState& hit) override;

    /// One match or blast takes one mark, however many of its cells it touches.
    void BottleBreak(Board& board, ElementType fromElemType, ElementDealType dealType);
    bool PointsAllActive() const { return std::ranges::count(pointsActive, true) == marks; }  // all are broken

    // --- the game itself calls none of these ---
    bool PointsAllDeActive() const { return std::ranges::count(pointsActive, true) == 0; }

private:
    static constexpr int marks = 4;
    static bool IsBomb(ElementDealType dealType) { return dealType != ElementDealType::None; }
    int ColorOf(int mark) const { return mark < std::ssize(pointDatas) ? pointDatas[mark] + 1 : ElementType::None; }
    void BreakMark(Board& board, int mark);
    void ResetType();
    void Gone() override;

    std::vector<int> pointDatas;  // the marks' colours, from 0; marks beyond it break for blasts only
    bool pointsActive[marks]{};   // broken
    ElementType lastFromType = ElementType::None;
    ElementDealType lastFromDealType = ElementDealType::None;
    double resetAt_ = 0;  // until then those two break no other mark
};

namespace ColorBottleUtilites {
inline bool IsColorBottle(const Element& element) { return element.type == ElementType::ColorBottle; }
/// A hit on the cell at which one hangs.
void Process(Board& board, Cell& cell, ElementType fromElemType, ElementDealType dealType);

// --- the game itself calls none of these ---
/// One lies over this cell, wherever it hangs.
bool HaveColorBottle(const Cell& cell);
/// Lays a pooled bottle, with the marks that the level gives to that cell, over a piece that is shown. A board's own
/// come from PieceView::ShowStandby.
engine::Ref<engine::Object> ShowStandby(Payload::ShowStandbyEffect& message);
}  // namespace ColorBottleUtilites

}  // namespace Match3Core
