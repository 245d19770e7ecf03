#include "game/framework/ui/settings/UISettingPanel.h"

#include "engine/core/Tween.h"
#include "engine/services/Services.h"
#include "engine/services/Store.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/Links.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(UISettingPanel)

namespace {

void OpenPage(UIType page) { GameModule::UI->OpenPanel(page); }

/// These settings say what is switched off.
bool IsOff(const char* setting, bool missing) { return GameModule::SaveManager->GetBool(setting, missing); }

}  // namespace

void UISettingPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    const QzPlayerSettings& profile = *QzPlayerSettings::instance();
    music->Set(!profile.isMusicOff(), false);
    sound->Set(!profile.isSoundFXOff(), false);
    vibration->Set(!IsOff("Vibration", true), false);
    notification->Set(!IsOff("Notification", false), false);
    if (restorePurchasesBtn) restorePurchasesBtn->interactable = true;
}

void UISettingPanel::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    SetActive(false);
}

void UISettingPanel::OnClickMusic() { QzPlayerSettings::instance()->SetMusicOff(!music->isOn); }
void UISettingPanel::OnClickSound() { QzPlayerSettings::instance()->SetSoundFXOff(!sound->isOn); }
void UISettingPanel::OnClickVibration() { GameModule::SaveManager->SetBool("Vibration", !vibration->isOn); }
void UISettingPanel::OnClickNotification() { GameModule::SaveManager->SetBool("Notification", !notification->isOn); }

void UISettingPanel::OnClickSaveProgress() { OpenPage(UIType::LoginPanel); }
void UISettingPanel::OnClickLocalization() { OpenPage(UIType::LanguagePanel); }
void UISettingPanel::OnClickFollowUs() { OpenPage(UIType::FollowUsPopup); }
void UISettingPanel::OnClickSupportUs() { Links::OpenStorePage(); }
void UISettingPanel::OnClickPrivacyPolicy() { Links::OpenPrivacyPolicy(); }

Event<std::function<void(bool)>>& UISettingPanel::RestoreAsked() {
    struct Holder {
        Event<std::function<void(bool)>> event;
    };
    return Single<Holder>()->event;
}

void UISettingPanel::OnClickRestorePurchase() {
    const Ref<UISettingPanel> self = this;
    // Whoever answers first: the store, or the clock, so that the button never stays dead.
    const auto answer = [self, open = std::make_shared<bool>(true)](const char* notice) {
        if (!std::exchange(*open, false) || !self) return;
        self->restorePurchasesBtn->interactable = true;
        self->ShowTips(notice);
    };
    restorePurchasesBtn->interactable = false;
    const bool hasStore = !RestoreAsked().Empty();
    After(hasStore ? 10 : 0.5f, [answer, hasStore] { answer(hasStore ? "StoreUnreachable" : "RestoreNothing"); });
    RestoreAsked()([answer](bool restored) {
        // A store that did not start cannot know that there is nothing.
        const bool hasAnswered = Application::Current().services->store->IsInitialized();
        answer(restored ? "RestoreDone" : hasAnswered ? "RestoreNothing" : "StoreUnreachable");
    });
}

void UISettingPanel::ShowTips(const std::string& textKey) {
    if (!tips || Tween::IsTweening(tips)) return;
    tips->SetKey(textKey);
    tips->SetActive(true);
    tips->GetObject().SetAnchoredPosition({0, 0});
    Tween::Sequence()
        .Interval(1)
        .Append(Tween::MoveAnchored(tips, {0, 50}).Over(0.5f))
        .With(tips)
        .OnComplete([tips = tips] { tips->SetActive(false); });
}
