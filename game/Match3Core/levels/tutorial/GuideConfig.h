#pragma once

#include <map>

#include "engine/core/Assets.h"
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"

namespace Match3Core {

/// What a level explains before its first move.
struct LevelGuide {
    FIELDS(LevelGuide, engine::Record, level, layout, pictures, localizationKey)
    int level = 0;
    std::string layout = "dialogs/GuidePictures";       // with a GuidePanelBase ...
    std::vector<engine::Ref<engine::Sprite>> pictures;  // ... whose steps show these
    std::string localizationKey;
};

/// The levels that bring something new: config/GuideConfig.json.
class GuideConfig : public engine::Asset {
    FIELDS(GuideConfig, engine::Record, levelGuideList)

public:
    static GuideConfig& Instance();

    std::vector<LevelGuide> levelGuideList;
    const LevelGuide* GetLevelGuide(int targetLevel) const;
};

/// A row of pictures that pop in one after the other. Its button hides it.
class GuidePanelBase : public engine::Component {
    FIELDS(GuidePanelBase, engine::Component, stepList, Show, Hide)

public:
    std::vector<engine::Ref<engine::Object>> stepList;

    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    /// Gives each step a picture, and leaves out the steps that get none.
    void SetPictures(const std::vector<engine::Ref<engine::Sprite>>& pictures);

    void OnEnable() override;
    void Begin() override;
};

}  // namespace Match3Core
