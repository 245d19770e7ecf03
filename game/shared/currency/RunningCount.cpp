/*
 * Tweens a label's number towards a given amount, starting from whatever number it shows when
 * asked.
 */
#include "game/shared/currency/RunningCount.h"

#include <charconv>

#include "engine/core/Tween.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"

using namespace engine;

void RunTo(const Ref<Label>& count, int64_t amount) {
    if (!count || GameModule::UI->IsOpen(UIType::RewardPopup)) return;
    int64_t from = amount;
    // A text without a leading number leaves `from` equal to `amount`, which makes the duration 0
    // instead of 0.6.
    std::from_chars(count->text.data(), count->text.data() + count->text.size(), from);
    const std::string id = fmt::format("count {}", count.Identity());
    Tween::KillAll(id);
    Tween::Value(0, 1,
                 [label = count.Get(), from, amount](float part) {
                     // From 100 to 250, a part of 0.5 shows 100 + 75 = 175.
                     label->text = std::to_string(from + std::llround(double(amount - from) * double(part)));
                 })
        .Over(from == amount ? 0 : 0.6f)
        .Ease(Ease::OutQuad)
        .Id(id)
        .With(count);
}
