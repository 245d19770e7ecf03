#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/PowerupsDB.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

class GameScreen;
class PowerupsPanel;

/// What is shown for one kind of powerup.
struct PowerupVisual {
    FIELDS(PowerupVisual, engine::Record, powerupType, container)
    PowerupType powerupType{};
    engine::Ref<engine::Object> container;

    static void ShowOnly(const std::vector<PowerupVisual>& visuals, PowerupType type);
};

/// The ground of the powerups panel: dull at first, it gets its colour as the powerups are unlocked.
class GamePropsBackgroundGradientController : public engine::Component {
    FIELDS(GamePropsBackgroundGradientController, engine::Component, backgroundImageGray, backgroundImageMiddle,
           backgroundImageNormal)
public:
    engine::Ref<engine::Object> backgroundImageGray, backgroundImageMiddle, backgroundImageNormal;
    int unlockedNum = 0;

    void Init();
    void UnlockOneProp();
    void ChangeBg() const;
};

/// The button of a powerup: how many there are, or that it is for sale, or locked.
class PowerupsPanelPowerup : public engine::Component {
    FIELDS(PowerupsPanelPowerup, engine::Component, powerupBtn, objectsToHide, powerups, numberImages, arrowAnimator,
           countLabel, backgroundImages, propGameobjects, freeImage, ButtonCallback_OnPressed)
public:
    enum Indicator { Count, ForSale, Lock };
    enum Background { Normal, Pressed, Locked };

    engine::Ref<engine::Button> powerupBtn;
    std::vector<engine::Ref<engine::Object>> objectsToHide;
    std::vector<PowerupVisual> powerups;
    std::vector<engine::Ref<engine::Object>> numberImages;      // by Indicator
    std::vector<engine::Ref<engine::Object>> backgroundImages;  // by Background
    std::vector<engine::Ref<engine::Image>> propGameobjects;    // dull while it is locked
    engine::Ref<engine::Object> arrowAnimator, freeImage;
    engine::Ref<engine::Label> countLabel;

    const PowerupsDB::PowerupDefinition* powerup = nullptr;
    engine::Ref<PowerupsPanel> panel;
    bool isInit = false;  // the gift was looked at on this visit of the stage
    bool greenBackgroundIsShow = false;
    static inline bool needCleanGreenBackground = false;  // a powerup was placed

    void Init(const PowerupsDB::PowerupDefinition& definition, engine::Ref<PowerupsPanel> of);
    void ShowArrow() const;
    void ButtonCallback_OnPressed();
    /// The badge of the gift stands in place of the count, as long as none of it is used.
    void ShowFree(bool show) const;
    /// On the stage that unlocks it, a powerup is given away, and is there again each time that stage is tried.
    void GetUnLockReward();
    void ChangeBackgroundImage(int index) const;
    void ChangePropColorToGrey(bool isGrey) const;
    void ChangeGreenBackgroundState(bool show);

    void Awake() override;
    void Update() override;

private:
    void ShowIndicator() const;
    std::string Key(std::string_view suffix) const;
};

/// The powerups beside a board, in the order of their list.
class PowerupsPanel : public engine::Component {
    FIELDS(PowerupsPanel, engine::Component, powerupsPool, container, normalStyle, hardStyle, nightmareStyle)
public:
    ComponentPool powerupsPool;
    engine::Ref<engine::Object> container;  // lays the buttons out
    engine::Ref<GamePropsBackgroundGradientController> normalStyle, hardStyle, nightmareStyle;
    engine::Ref<GameScreen> gameScreen;
    std::vector<engine::Ref<PowerupsPanelPowerup>> powerups;
    StageDifficulty difficulty{};

    /// A stage begins.
    void Init(engine::Ref<GameScreen> screen, StageDifficulty stageDifficulty);
    void Refresh();
    void ReinitPowerups();
    void ShowArrowsOnAvailablePowerups() const;
    engine::Vec3 GetPowerUpWordPostion(PowerupType type) const;
    engine::Ref<engine::Button> GetPowerUpButton(PowerupType type) const;
    const engine::Ref<GamePropsBackgroundGradientController>& backgroundController() const;

    void OnEnable() override { Refresh(); }
};

}  // namespace QzMatch3
