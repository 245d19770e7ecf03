#include "game/garage/story/TipPage.h"

#include "engine/core/Tween.h"
#include "engine/ui/LayoutGroup.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(TipPage)

using namespace engine;

Routine TipPage::Play() {
    ArrangeNow(imageParent);
    const std::vector<Ref<Object>> pictures = imageParent->Children();
    places_.clear();
    for (const Ref<Object>& picture : pictures) {
        places_.push_back(picture->LocalPosition());
        picture->SetLocalScale(0);
    }
    co_await Seconds(startWaitingTime);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Ref<Object>& picture = pictures[i];
        picture->SetLocalPosition(places_[i] + startOffset);
        picture->SetLocalScale(0.5f);
        Tween::MoveLocal(picture, places_[i]).Over(durationHorizontal).Ease(Ease::OutCubic);
        Tween::Scale(picture, 1).Over(durationHorizontal).Ease(Ease::OutBack);
        QzSoundSystem::Play(SFXType::FlyIn);
        co_await Seconds(intervalTime);
    }
}

void TipPage::OnDisable() {
    const auto& pictures = imageParent->Children();
    for (size_t i = 0; i < std::min(places_.size(), pictures.size()); ++i) {
        Tween::KillAll(pictures[i]);
        pictures[i]->SetLocalPosition(places_[i]);
    }
}
