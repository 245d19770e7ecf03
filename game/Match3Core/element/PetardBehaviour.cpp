#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/ColoredMarks.h"

namespace Match3Core {

/// A bundle of fuses. The last one to go out sets off the whole board.
class PetardBehaviour : public ColoredMarks {
    std::vector<int> ColorsAt(const BoardData& level, Pos cell) const override {
        for (const PetardData& petard : level.petradDatas)
            if (petard.Position.x == cell.x && petard.Position.y == cell.y) return petard.PointDtas;
        return {};
    }
    bool IsBlast(const MatchState& hit) const override {
        constexpr ElementDealType blasts[] = {ElementDealType::FlyBomb,        ElementDealType::AreaBomb,
                                              ElementDealType::ColorBomb,      ElementDealType::VerticalBomb,
                                              ElementDealType::HorizontalBomb, ElementDealType::VH3Bomb,
                                              ElementDealType::DoubleCrown,    ElementDealType::Spoon};
        return std::ranges::find(blasts, hit.dealType) != std::end(blasts);
    }
    void Gone() override {
        CoverOfFour::Gone();
        DealElementTool::RemoveAll(*element->board, element->row, element->col, false);
    }
    std::vector<Detail> Details() const override {
        static const char* const pictures[] = {"match3/fuse_0", "match3/fuse_1", "match3/fuse_2", "match3/fuse_3",
                                               "match3/fuse_4", "match3/fuse_5", "match3/fuse_6"};
        std::vector<Detail> shown;
        const float apart = 1.16f / float(std::max<size_t>(1, marks.size() - 1));
        for (int i = 0; i < int(marks.size()); ++i)
            if (marks[i] != out) shown.push_back({pictures[marks[i] % 7], {-0.08f + apart * float(i), -0.12f}, 0.8f});
        return shown;
    }
};
BEHAVIOUR(PetardBehaviour)

}  // namespace Match3Core
