#include "game/Match3Core/ui/LockHint.h"

#include "engine/core/Tween.h"
#include "engine/ui/Label.h"

namespace Match3Core {

using engine::Tween;

void LockHint::Show(const engine::Ref<engine::Object>& hint, int unlockLevel, float seconds) {
    hint->GetInChildren<engine::Label>(true)->text = fmt::format("Lv.{}", unlockLevel);
    hint->SetActive(true);
    Tween::KillAll(hint);
    hint->SetLocalScale(0);
    Tween::Sequence()
        .Append(Tween::Scale(hint, 1).Over(0.25f).Ease(engine::Ease::OutBack))
        .Interval(seconds - 0.25f)
        .With(hint)
        .OnComplete([hint] { Shrink(hint); });
}

void LockHint::Shrink(const engine::Ref<engine::Object>& hint) {
    if (!hint->IsActiveSelf()) return;
    Tween::KillAll(hint);
    Tween::Scale(hint, 0).Over(0.15f).OnComplete([hint] { hint->SetActive(false); });
}

}  // namespace Match3Core
