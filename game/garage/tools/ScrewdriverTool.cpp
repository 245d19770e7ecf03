#include "game/garage/tools/ScrewdriverTool.h"

#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/DrillModel.h"

REGISTER(ScrewdriverTool)

using namespace engine;

void ScrewdriverTool::Show() {
    workbench->inputHandler->Clear();
    SetActive(true);
}

bool ScrewdriverTool::isPressed() const { return IsActive() && workbench->inputHandler->IsAnyDown(); }

void ScrewdriverTool::Turn(Vec3 position, Vec3 forward) {
    const bool works = isPressed();
    hint->SetActive(!works);
    hint->SetLocalPosition(workbench->TransformWorldCarPointToLocalUIPosition(position));
    if (!drill_) drill_ = workbench->Make<DrillModel>("tools/Drill");
    if (works)
        drill_->Show(position, forward, workbench->CameraUp());
    else
        drill_->Hide();
}

void ScrewdriverTool::OnDisable() {
    if (drill_) drill_->Hide();
}
