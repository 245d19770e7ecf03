#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/shared/view/VisualStyleSet.h"

// The goals and boosters in the dialog before a stage.

namespace QzMatch3 {

class PreGameDialog;

/// A picture with a count.
class PreGameDialogGoalPrefabVisualConfig : public engine::Component {
    FIELDS(PreGameDialogGoalPrefabVisualConfig, engine::Component, image, label)
public:
    engine::Ref<engine::Image> image;
    engine::Ref<engine::Label> label;
};

class PreGameDialogGoalsPrefab : public engine::Component {
public:
    /// A picture of the tile's own, for a goal whose piece has none elsewhere.
    struct NamedSprite {
        FIELDS(NamedSprite, engine::Record, chipType, goalType, itemColor, useItemColor, iconWithText)
        ChipType chipType{};
        GoalType goalType{};
        ItemColor itemColor{};
        bool useItemColor = false;
        engine::Ref<PreGameDialogGoalPrefabVisualConfig> iconWithText;

        bool Matches(const GoalConfig& goal) const {
            return goalType == goal.goalType && chipType == goal.chipType &&
                   (!useItemColor || itemColor == goal.itemColor);
        }
    };
    FIELDS(PreGameDialogGoalsPrefab, engine::Component, namedSprites, widgetsToHide, genericIconWithText)
    std::vector<NamedSprite> namedSprites;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    engine::Ref<PreGameDialogGoalPrefabVisualConfig> genericIconWithText;

    void Init(const GoalConfig& goal) const;
};

/// The look of one kind of booster: how many there are, that it is chosen, for sale or free for a time.
class PreGameDialogBoosterPrefabVisualConfig : public engine::Component {
    FIELDS(PreGameDialogBoosterPrefabVisualConfig, engine::Component, image, imageSize, ownedStyle, notOwnedStyle,
           unlimitedStyle, hideAtStart, numText, duiImage, label, txtTime, boosterType)
public:
    engine::Ref<engine::Image> image;
    float imageSize = 110;
    VisualStyleSet ownedStyle, notOwnedStyle, unlimitedStyle;
    std::vector<engine::Ref<engine::Object>> hideAtStart;
    engine::Ref<engine::Object> numText, duiImage;  // the badge with the count, and the tick in its place
    engine::Ref<engine::Label> label, txtTime;
    BoosterType boosterType{};

    void Init(ChipType chipType);
    void Show(int64_t ownedCount, bool isChosen) const;

    void Update() override;

private:
    bool isTimed() const;
};

/// A booster that the stage can start with.
class PreGameDialogBoosterPrefab : public engine::Component {
public:
    struct NamedSprite {
        FIELDS(NamedSprite, engine::Record, visualConfig, type, chipTypeUsedForRepresentation)
        engine::Ref<PreGameDialogBoosterPrefabVisualConfig> visualConfig;
        BoosterType type{};
        ChipType chipTypeUsedForRepresentation{};
    };
    struct BoosterDefinition {
        BoosterConfig config;
        bool active = false;   // the player has chosen it
        bool isTimed = false;  // it comes by itself
    };
    FIELDS(PreGameDialogBoosterPrefab, engine::Component, activeImage, widgetsToHide, namedSprites, arrowAnimation,
           activeStyle, notActiveStyle, ButtonCallback_OnClick)
    engine::Ref<engine::Object> activeImage, arrowAnimation;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    std::vector<NamedSprite> namedSprites;
    VisualStyleSet activeStyle, notActiveStyle;  // with some of it, and with none
    BoosterDefinition booster;

    void Init(BoosterConfig config, engine::Ref<PreGameDialog> dialog, bool resetChoice);
    const BoosterConfig& GetBooster() const { return booster.config; }
    bool IsActive() const { return booster.active; }  // the booster is: the player has chosen it
    int64_t ownedCount() const;
    void ButtonCallback_OnClick();

private:
    engine::Ref<PreGameDialog> screen;
};

}  // namespace QzMatch3
