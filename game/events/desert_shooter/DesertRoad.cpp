// The road of the desert chase: two segments that leapfrog ahead of the car, and the gate on the last one.
#include "engine/animation/Animator.h"
#include "engine/Engine.h"
#include "game/events/desert_shooter/LittleGameManager.h"
#include "game/events/desert_shooter/LittleGameUI.h"
#include "game/events/desert_shooter/VirtualCameraCtrl.h"

using namespace engine;

namespace {
bool IsPlayerCar(const Solid& solid) { return solid.GetObject().tag == "DesertPlayerCar"; }
}  // namespace

/// Stands in a segment. When the car gets here, the segment behind goes ahead of this one.
class RoadEnd : public Component, public CollisionHandler {
    FIELDS(RoadEnd, Component, endGate)
public:
    Ref<Object> endGate;

    void ShowEndGate() { endGate->SetActive(true); }

    void OnCollisionEnter(Solid& other) override {
        constexpr float twoSegments = 240;
        if (!IsPlayerCar(other)) return;
        Object& segment = *GetObject().Parent();
        const Ref<Object> next = segment.Parent()->Children()[1];
        if (next == &segment) return;
        next->SetPosition({0, 0, next->Position().z + twoSegments});
        segment.SetSiblingIndex(1);
        if (LittleGameManager::Instance()->isWin) next->GetInChildren<RoadEnd>()->ShowEndGate();
    }
};
REGISTER(RoadEnd)

/// Before the gate: the car that gets here has finished its run.
class EndTrigger : public Component, public CollisionHandler {
    FIELDS(EndTrigger, Component, gateAnimation)
public:
    Ref<Animator> gateAnimation;

    void OnCollisionEnter(Solid& other) override {
        if (!IsPlayerCar(other) || other.Name() != "PlayerCarBox") return;
        Get<Solid>()->SetEnabled(false);  // a run is paid once
        gateAnimation->Play("OpenGate");
        After(0.5f, [this] { StopFollow(); });
        After(1.5f, [this] { DelayOpenPanel(); });
    }

    void StopFollow() { VirtualCameraCtrl::Instance()->StopFollow(); }

    void DelayOpenPanel() {
        LittleGameManager::Instance()->StopMove();
        LittleGameUIManager::Instance()->OpenRewardPanel();
        LittleGameUIManager::Instance()->OpenWinPanel();
    }
};
REGISTER(EndTrigger)
