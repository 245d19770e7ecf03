#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/Listening.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/element/Throws.h"

namespace Match3Core {

using engine::Ref;

namespace {
constexpr int stones = 3;
constexpr float flight = 0.3f;
}  // namespace

/// Struck once, it shoots its stones over the board at the turn's end. It is complete once all are back.
class BroochBehaviour : public ElementBehaviour {
public:
    void Trigger(MatchState&) override {
        if (!std::exchange(firstTrigger, false)) return;
        Downgrade(false);
        roundEnd.Begin([this] { ShootStone(); });
    }
    /// A stone is back.
    void AddStone() {
        if (++currentStone > stones) return;
        Downgrade(false);
        if (currentStone == stones)
            UpdateManager::Instance().Start(Complete(element, Hold(Match3Logic::Instance()->BlockCount, "brooch")));
    }

private:
    void ShootStone();
    engine::Routine Complete(Ref<Element> brooch, Hold hold) {
        co_await Wait(0.4f);
        if (!brooch) co_return;
        Cell& cell = *brooch->GetCurrentCell();
        MarkedForDestruction(true);
        if (cell.element == brooch) cell.SetElement({});
        TargetTool::UpdateTargetState(*brooch->board, ElementType::Brooch_5);
    }

    int currentStone = 0;
    bool firstTrigger = true;
    RoundEndCall roundEnd;
};
BEHAVIOUR(BroochBehaviour)

/// Two hits send it home.
class BroochStoneBehaviour : public LayeredBehaviour {
public:
    Ref<Element> originElement;

private:
    bool Accepts(const MatchState&) const override { return !element->removed; }
    bool MindsWholeBlocks() const override { return false; }
    float Delay() const override { return 0.2f; }
    void Gone() override {
        if (!originElement) return;
        Throws::Fly(*element->board, ElementType::BroochStone_1, element->position, originElement->position, flight,
                    [home = originElement] {
                        if (home) static_cast<BroochBehaviour&>(*home->behaviour).AddStone();
                    });
    }
};
BEHAVIOUR(BroochStoneBehaviour)

void BroochBehaviour::ShootStone() {
    roundEnd.End();
    Board& board = *element->board;
    const std::vector<Cell*> targets = ProcessTool::GetTargetCellList(board, stones);
    for (Cell* target : targets)
        Throws::Throw(board, element->position, *target, ElementType::BroochStone_2, flight,
                      [home = Ref<Element>(element)](const Ref<Element>& stone) {
                          static_cast<BroochStoneBehaviour&>(*stone->behaviour).originElement = home;
                      });
    for (size_t i = targets.size(); i < stones; ++i) AddStone();  // those without a place never left
}

}  // namespace Match3Core
