#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

ENUM(SettingType, int, Music, Sound, Vibration, Notice)

/// What stands on the settings page: four switches and the way to the other pages. A layout may leave out any button
/// but the switches.
class UISetting : public engine::Component {
    FIELDS(UISetting, engine::Component, on, off, settings, follow, music, sound, vibration, notification, saveProgress,
           localization, supportUs, rateUs, privacyPolicy, deleteAccount, followUsBtn, restorePurchasesBtn, tips,
           musicOn, soundOn, vibrationOn, notificationOn, musicOff, soundOff, vibrationOff, notificationOff)
    using Button = engine::Ref<engine::Button>;
    using Sprite = engine::Ref<engine::Sprite>;

    engine::Ref<engine::Object> settings, follow;  // the page opens with the first group; the second may be missing
    Button music, sound, vibration, notification;
    Button saveProgress, localization, supportUs, privacyPolicy, followUsBtn, restorePurchasesBtn;
    Button rateUs, deleteAccount;  // they only click
    engine::Ref<engine::Label> tips;
    Sprite on, off;  // of every switch that has no pictures of its own
    Sprite musicOn, soundOn, vibrationOn, notificationOn, musicOff, soundOff, vibrationOff, notificationOff;

    void OnInit();
    void OnOpen();
    void ResetPanel();
    void UpdateVisualState();
    void SetVisual(const Button& button, bool state) const;
    /// One notice at a time.
    void ShowTips(const std::string& textKey);

    // What is stored: true stands for "switched off".
    static bool musicState();
    static bool soundState();
    static bool vibrationState();
    static bool noticeState();
    static void SetState(SettingType type, bool isOff);

private:
    void Switch(SettingType type, bool isOff);
    void RestorePurchases();
};
