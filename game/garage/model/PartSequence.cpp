// A part, as the player fits it piece by piece.
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/tools/CarConfirmPurchase.h"
#include "game/garage/tools/CarWorkbench.h"

using namespace engine;

namespace {
constexpr float nearest = 0.1f;  // the last bit of its way a piece goes by itself

CarConfirmPurchase::InitArguments DragOf(const CarModelSubpart& subpart, Vec3 ring, Vec3 from) {
    const bool isDirect = subpart.subpartInfo.directControl;
    return {.displayName = subpart.displayName(),
            .sprite = subpart.part->Picture(),
            .buttonHandlePosition = ring,
            .directionHandlePosition = from,
            .updateDirection = true,
            .useDistanceToFindIfInside = true,
            .useMinDistanceToConfirm = isDirect,
            .minDistance = isDirect ? nearest : 0};
}
}  // namespace

Routine CarModelPart::AnimateIn(Ref<CarWorkbench> screen) {
    HideSubparts();
    if (partInfo.confirmEachSubpart) {
        ShowSubpartsIfRemoving();
        for (const auto& subpart : subparts) {
            screen->AnimateCameraInto(subpart->subpartInfo.cameraName);
            if (subpart->subpartInfo.removing) {
                co_await RemoveSubpart(subpart, screen);
                co_await subpart->OutAnimation();
            } else {
                co_await FitSubpart(subpart, screen);
            }
        }
    } else {
        std::vector<Routine> all;
        for (const auto& subpart : subparts)
            all.push_back(subpart->InAnimation(partInfo.delaySubpartAnimation * float(all.size())));
        co_await All(std::move(all));
        for (const auto& subpart : subparts)
            if (subpart->HasNutAnimations()) co_await subpart->ShowNutAnimations(screen);
    }
    if (partInfo.variantGroupsToShowAfterPurchase_.empty()) co_return;
    if (const auto* group = model->modelInfo.GetVariantGroup(partInfo.variantGroupsToShowAfterPurchase_[0]))
        co_await screen->ChooseVariant(*group);
}

Routine CarModelPart::FitSubpart(Ref<CarModelSubpart> subpart, Ref<CarWorkbench> screen) {
    const CarSubPartInfo& info = subpart->subpartInfo;
    if (!info.toSayBefore.empty()) screen->Say(info.toSayBefore[0]);
    subpart->SetOffsetPosition(0);
    auto drag = DragOf(*subpart, subpart->buttonHandlePosition(), subpart->floatingHandlePosition());
    if (info.showAtStart) {
        subpart->Show(true);
        subpart->SetOffsetPosition();
    }
    const auto progress = std::make_shared<float>(0);
    if (info.directControl)
        drag.onDrag = [screen, subpart, progress] {
            *progress = std::max(screen->confirmPurchase->DistancePercent(), nearest);
            subpart->SetOffsetPosition(*progress);
            if (subpart->subpartInfo.hideToSayWhenWorking) screen->StopTalking();
        };
    co_await screen->confirmPurchase->Ask(screen, drag);
    screen->StopTalking();
    subpart->Show();
    if (info.directControl)
        co_await subpart->InAnimationOffset(*progress);
    else
        co_await subpart->InAnimation(0);
    if (info.showChangeAnimAfterIn) co_await subpart->DoShowChange(1);
    if (subpart->HasNutAnimations()) co_await subpart->ShowNutAnimations(screen);
}

Routine CarModelPart::RemoveSubpart(Ref<CarModelSubpart> subpart, Ref<CarWorkbench> screen) {
    const CarSubPartInfo& info = subpart->subpartInfo;
    co_await subpart->ShowRemoveNutAnimations(screen);
    if (!info.toSayBeforeWork.empty()) screen->Say(info.toSayBeforeWork[0]);
    auto drag = DragOf(*subpart, subpart->floatingHandlePosition(), subpart->buttonHandlePosition());
    if (info.directControl)
        drag.onDrag = [screen, subpart] {
            subpart->SetOffsetPosition(1 - std::max(screen->confirmPurchase->DistancePercent(), nearest));
        };
    co_await screen->confirmPurchase->Ask(screen, drag);
    screen->StopTalking();
}
