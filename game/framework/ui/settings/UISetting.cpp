#include "game/framework/ui/settings/UISetting.h"

#include "engine/services/Services.h"
#include "engine/services/Store.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/Links.h"
#include "game/framework/ui/settings/UISettingPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(UISetting)

bool UISetting::musicState() { return QzPlayerSettings::instance()->isMusicOff(); }
bool UISetting::soundState() { return QzPlayerSettings::instance()->isSoundFXOff(); }
bool UISetting::vibrationState() { return GameModule::SaveManager->GetBool("Vibration", true); }
bool UISetting::noticeState() { return GameModule::SaveManager->GetBool("Notification"); }

// The sound system and the board's audio follow the profile by themselves.
void UISetting::SetState(SettingType type, bool isOff) {
    switch (type) {
        case SettingType::Music: return QzPlayerSettings::instance()->SetMusicOff(isOff);
        case SettingType::Sound: return QzPlayerSettings::instance()->SetSoundFXOff(isOff);
        case SettingType::Vibration: return GameModule::SaveManager->SetBool("Vibration", isOff);
        case SettingType::Notice: return GameModule::SaveManager->SetBool("Notification", isOff);
    }
}

void UISetting::OnInit() {
    const auto wire = [this](const Button& button, auto handler) {
        if (button) button->onClick.Add(this, handler);
    };
    wire(music, [this] { Switch(SettingType::Music, !musicState()); });
    wire(sound, [this] { Switch(SettingType::Sound, !soundState()); });
    wire(vibration, [this] { Switch(SettingType::Vibration, !vibrationState()); });
    wire(notification, [this] { Switch(SettingType::Notice, !noticeState()); });
    wire(saveProgress, [] { GameModule::UI->OpenPanel(UIType::LoginPanel, true); });
    wire(localization, [] { GameModule::UI->OpenPanel(UIType::LanguagePanel); });
    wire(followUsBtn, [] { GameModule::UI->OpenPanel(UIType::FollowUsPopup); });
    wire(supportUs, [] { Links::OpenStorePage(); });
    wire(privacyPolicy, [] { Links::OpenPrivacyPolicy(); });
    wire(restorePurchasesBtn, &UISetting::RestorePurchases);
    // The account's copy may bring other switches while the page is open.
    QzPlayerSettings::instance()->soundSwitched.Add(this, &UISetting::UpdateVisualState);
}

void UISetting::OnOpen() {
    ResetPanel();
    UpdateVisualState();
}

void UISetting::ResetPanel() {
    QzUtil::Show(settings);
    QzUtil::Hide(follow);
}

void UISetting::Switch(SettingType type, bool isOff) {
    SetState(type, isOff);
    UpdateVisualState();
}

void UISetting::UpdateVisualState() {
    const auto show = [this](const Button& button, bool isOff, const Sprite& ownOn, const Sprite& ownOff) {
        SetVisual(button, !isOff);
        if (const Sprite& own = isOff ? ownOff : ownOn) QzUtil::SetSprite(button->GetInChildren<Image>(true), own);
    };
    show(music, musicState(), musicOn, musicOff);
    show(sound, soundState(), soundOn, soundOff);
    show(vibration, vibrationState(), vibrationOn, vibrationOff);
    show(notification, noticeState(), notificationOn, notificationOff);
}

void UISetting::SetVisual(const Button& button, bool state) const {
    QzUtil::SetSprite(button->GetInChildren<Image>(true), state ? on : off);
}

void UISetting::RestorePurchases() {
    const Ref<UISetting> self = this;
    // Whoever answers first: the store, or the clock, so that the button never stays dead.
    const auto answer = [self, open = std::make_shared<bool>(true)](const char* notice) {
        if (!std::exchange(*open, false) || !self) return;
        self->restorePurchasesBtn->interactable = true;
        self->ShowTips(notice);
    };
    restorePurchasesBtn->interactable = false;
    After(10, [answer] { answer("StoreUnreachable"); });
    UISettingPanel::RestoreAsked()([answer](bool restored) {
        // A store that did not start cannot know that there is nothing.
        const bool hasAnswered = Application::Current().services->store->IsInitialized();
        answer(restored ? "RestoreDone" : hasAnswered ? "RestoreNothing" : "StoreUnreachable");
    });
}

void UISetting::ShowTips(const std::string& textKey) {
    if (!tips || Tween::IsTweening(tips)) return;
    tips->SetKey(textKey);
    tips->SetActive(true);
    tips->GetObject().SetAnchoredPosition({0, 0});
    Tween::Sequence().Interval(1).Append(Tween::MoveAnchored(tips, {0, 50}).Over(0.5f)).With(tips).OnComplete([this] {
        tips->SetActive(false);
    });
}
