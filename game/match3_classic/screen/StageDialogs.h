#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/PowerupsPanel.h"

namespace QzMatch3 {

/// A window over the board. While it is open, what is around the board makes room.
class StageDialog : public engine::Component {
    FIELDS(StageDialog, engine::Component, rect)
public:
    engine::Ref<engine::Object> rect;

protected:
    void Open();
    void Close();
};

/// Sells three of a powerup that has run out.
class BuyPowerupDialog : public StageDialog {
    FIELDS(BuyPowerupDialog, StageDialog, titleLabel, descriptionLabel, quantityLabel, priceLabel, picture, ButtonCallback_OnPressed, ButtonCallback_OnHide)
public:
    engine::Ref<engine::Label> titleLabel, descriptionLabel, quantityLabel, priceLabel;
    engine::Ref<engine::Image> picture;

    void Show(const PowerupsDB::PowerupDefinition& powerup);
    void ButtonCallback_OnPressed();
    void ButtonCallback_OnHide();

private:
    const PowerupsDB::PowerupDefinition* powerup_ = nullptr;
};

/// Asks whether to leave a stage that was begun, and shows what is still open.
class ExitGameConfirmDialog : public StageDialog {
    FIELDS(ExitGameConfirmDialog, StageDialog, goals, ButtonCallback_OnExit, ButtonCallback_OnQuit)
public:
    engine::Ref<engine::Object> goals;

    void Show(std::function<void(bool isLeaving)> onCompleteCallback);
    void ButtonCallback_OnExit();  // stay
    void ButtonCallback_OnQuit();  // leave

private:
    std::function<void(bool)> onCompleteCallback_;
};

}  // namespace QzMatch3
