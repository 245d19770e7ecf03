#include "game/Match3Core/levels/tutorial/GuideConfig.h"

#include "engine/ui/Button.h"
#include "game/persistence/config/ConfigAsset.h"

namespace Match3Core {

REGISTER(GuidePanelBase)

using engine::Tween;

GuideConfig& GuideConfig::Instance() { return *ConfigAsset<GuideConfig>("GuideConfig"); }

const LevelGuide* GuideConfig::GetLevelGuide(int targetLevel) const {
    const auto found = std::ranges::find(levelGuideList, targetLevel, &LevelGuide::level);
    return found == levelGuideList.end() ? nullptr : &*found;
}

void GuidePanelBase::SetPictures(const std::vector<engine::Ref<engine::Sprite>>& pictures) {
    for (size_t i = 0; i < stepList.size(); ++i) {
        stepList[i]->SetActive(i < pictures.size());
        if (i < pictures.size()) stepList[i]->Find("Picture")->Get<engine::Image>()->sprite = pictures[i];
    }
}

void GuidePanelBase::OnEnable() {
    Tween all = Tween::Sequence();
    for (const auto& step : stepList) {
        Tween::KillAll(step);
        step->SetLocalScale(0);
        all.Append(Tween::Scale(step, 1).Over(0.2f).Ease(engine::Ease::OutBack));
    }
}

void GuidePanelBase::Begin() {
    if (const auto button = Get<engine::Button>()) button->onClick.Add(this, &GuidePanelBase::Hide);
}

}  // namespace Match3Core
