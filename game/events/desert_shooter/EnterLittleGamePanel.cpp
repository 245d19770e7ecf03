// The way from the garage into the desert.
#include "engine/Engine.h"
#include "engine/ui/Label.h"
#include "game/events/common/Outing.h"
#include "game/events/desert_shooter/ChaseRewards.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/MainEntryButtons.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

/// On the home screen, once the second car is finished.
class AshgullyEntryButton : public MainEntryBtnBase {
    FIELDS(AshgullyEntryButton, MainEntryBtnBase)
public:
    void Refresh() override {
        const auto cars = CarsDB::instance();
        SetActive(cars && cars->carsList.size() > 1 && cars->carsList[1].isPassed());
    }
    void OnClick() override { OnDesertButtonClicked(); }

    void OnDesertButtonClicked() {
        ProductAnalyticsTrack::IndependentEventRecord("desertcarclick");
        GameModule::UI->OpenPanel(UIType::DesertCarPanel);
        QzSoundSystem::Play(SFXType::TipOpen);
    }
};
REGISTER(AshgullyEntryButton)

/// Explains the chase and what it pays, and leads there.
class EnterLittleGamePanel : public ScalePopupPanelBase {
    FIELDS(EnterLittleGamePanel, ScalePopupPanelBase, noAdNumText, startBtn)
public:
    Ref<Label> noAdNumText;  // tickets that the next win pays
    Ref<Button> startBtn;

    void Awake() override { startBtn->onClick.Add(this, &EnterLittleGamePanel::OpenAshgully); }
    void OnEnable() override { noAdNumText->text = ChaseRewards::PaysTicket(3) ? "1" : "0"; }

    void OpenAshgully() {
        if (!IsOpened) return;  // pressed again on its way out
        Outing::Go("Ashgully");
        OnClickCloseBtn();
    }

    void Close() override {
        QzSoundSystem::Play(SFXType::TipClose);
        SetActive(false);
    }
};
REGISTER(EnterLittleGamePanel)
