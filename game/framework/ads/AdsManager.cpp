#include "game/framework/ads/AdsManager.h"

#include "game/framework/ads/MediationAdsSdk.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/Translate.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/shared/view/ScreenMessage.h"

using namespace engine;

REGISTER(AdsManager)

void AdsManager::OnInit() { ProcedureLogin::SaveLoaded().Add(LoginStep::Ads, this, &AdsManager::CheckIAP); }

void AdsManager::AdsInit(std::function<void()> initializationCallback) {
    m_MainSDK = Make<MediationAdsSdk>();
    m_MainSDK->OnInit(std::move(initializationCallback));
    isInit = true;
}

void AdsManager::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    if (isInit) m_MainSDK->OnUpdate(elapseSeconds, realElapseSeconds);
}

void AdsManager::OnApplicationPause(bool paused) {
    if (isInit) m_MainSDK->OnPause(paused);
}

void AdsManager::ShowReward(AdsRewardType type, std::function<void()> callback, bool useTicket) {
    if (useTicket && PlayerInventory::instance()->GetTicketItemCount() > 0)
        return GameModule::UI->OpenPanel(UIType::UseTicketPanel, AdsRewardData{type, std::move(callback)});
    if (isInit && m_MainSDK->HasReward()) return m_MainSDK->ShowReward(type, std::move(callback));
    if (notice && !IsVideoRunning()) notice->Get<ScreenMessagePanel>()->Play(Translate("NoVideoNow"));
}

void AdsManager::ShowBanner(bool show) {
    if (isInit) m_MainSDK->ShowBanner(show);
}

void AdsManager::CheckIAP() {
    if (isInit && hasPaidCard) m_MainSDK->IAPSetting(hasPaidCard());
}
