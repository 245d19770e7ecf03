#include "game/Match3Core/element/CoverOfFour.h"
#include "game/Match3Core/element/Detailed.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"

namespace Match3Core {

/// The first hit opens its door, each further one takes a cup.
class TeaCabinetBehaviour : public CoverOfFour, public Detailed {
    static constexpr int cups = 10;
    void InitRenderer(const InitRenderInfo&) override { ShowDoor(); }
    void ShowDoor() { element->sprite = elementLevel > cups ? "match3/TeaCabinet_door" : "match3/TeaCabinet_open"; }
    const char* Sound(int before) const override {
        return before == ElementType::TeaCabinet10 ? "DoorOpen" : "ice_match";
    }
    void Struck(const MatchState&, int before) override {
        ShowDoor();
        // One that is cleared at once gives all its cups: the goal waits for them.
        const int had = std::min(cups, (before - ElementType::TeaCabinet0) / levelCoefficient + 1);
        for (int i = std::max(0, elementLevel); i < had; ++i)
            TargetTool::UpdateTargetState(*element->board, element->type);
    }
    std::vector<Detail> Details() const override {
        static const char* const pictures[cups] = {
            "match3/TeaCup_0", "match3/TeaCup_1", "match3/TeaCup_2", "match3/TeaCup_3", "match3/TeaCup_4",
            "match3/TeaCup_5", "match3/TeaCup_6", "match3/TeaCup_7", "match3/TeaCup_8", "match3/TeaCup_9"};
        std::vector<Detail> shelves;
        for (int i = 0; i < elementLevel && elementLevel <= cups; ++i)
            shelves.push_back({pictures[i], {-0.12f + 0.31f * float(i % 5), i < 5 ? -0.38f : -1.03f}, 0.82f});
        return shelves;
    }
};
BEHAVIOUR(TeaCabinetBehaviour)

}  // namespace Match3Core
