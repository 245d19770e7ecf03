#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "game/framework/ui/PanelBase.h"

/// The settings page: four switches and the way to the other pages.
class UISettingPanel : public ScalePopupPanelBase {
    FIELDS(UISettingPanel, ScalePopupPanelBase, music, sound, vibration, notification, restorePurchasesBtn, tips,
           OnClickMusic, OnClickSound, OnClickVibration, OnClickNotification, OnClickSaveProgress, OnClickLocalization,
           OnClickFollowUs, OnClickSupportUs, OnClickPrivacyPolicy, OnClickRestorePurchase)

    /// The player wants back what was bought before. The store's handler answers whether there was anything.
    static engine::Event<std::function<void(bool restored)>>& RestoreAsked();

    void Open(const PanelData& userData) override;
    void Close() override;

    void OnClickMusic();
    void OnClickSound();
    void OnClickVibration();
    void OnClickNotification();
    void OnClickSaveProgress();
    void OnClickLocalization();
    void OnClickFollowUs();
    void OnClickSupportUs();
    void OnClickPrivacyPolicy();
    void OnClickRestorePurchase();
    /// One notice at a time.
    void ShowTips(const std::string& textKey);

    engine::Ref<engine::Toggle> music, sound, vibration, notification;
    engine::Ref<engine::Button> restorePurchasesBtn;
    engine::Ref<engine::Label> tips;
};
