#pragma once
#include "engine/core/Tween.h"
#include "engine/render/VirtualCamera.h"
#include "game/events/common/SceneSingle.h"

class LittleGamePlayer;

/// Says from where the chase is seen, and which of its two cars matters.
class VirtualCameraCtrl : public SceneSingle<VirtualCameraCtrl> {
    FIELDS(VirtualCameraCtrl, engine::Component, targetGroup, inGamingCam, inGameStartAndOverCam)
public:
    engine::Ref<engine::TargetGroup> targetGroup;  // the player's car, and the enemy
    engine::Ref<engine::VirtualCamera> inGamingCam, inGameStartAndOverCam;

    void OpenInGamingCam() { Choose(true); }
    void OpenStartAndOverCam() { Choose(false); }
    void ChangeEnemyTarget(LittleGamePlayer& enemy);
    /// For a second the wreck fills the view.
    void FocusOnEnemy();
    void FocusOnPlayer();
    bool IsOnEnemy() const { return targetGroup->targets[Enemy].weight > 0.5f; }
    void ResetWeight();
    /// The camera stays, and the car drives off.
    void StopFollow();

private:
    enum Target { Player, Enemy };
    void Choose(bool playing);
    engine::Tween& Weigh(Target target, float weight, float seconds);

    engine::Tween weighing_[2];
};
