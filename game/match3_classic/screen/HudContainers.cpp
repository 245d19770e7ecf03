#include "game/match3_classic/screen/HudContainers.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(StageBanner)

void StageBanner::Show(int number) {
    SetActive(true);
    label->SetKey(words);
    label->text = fmt::format(fmt::runtime(label->text), number);
    animation_.Kill();
    rect->SetLocalScale(0);
    animation_ = Tween::Sequence()
                     .Append(Tween::Scale(rect, 1).Over(0.3f).Ease(Ease::OutBack))
                     .Interval(showTime)
                     .Append(Tween::Scale(rect, 0).Over(0.2f).Ease(Ease::InBack))
                     .Call([self = Ref<StageBanner>(this)] { self->SetActive(false); });
}

}  // namespace QzMatch3
