#include "game/framework/ads/AdsManager.h"

#include "game/framework/ads/MediationAdsSdk.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/PlayerInventory.h"

using namespace engine;

REGISTER(AdsManager)

void AdsManager::AdsInit(std::function<void()> ready) {
    m_MainSDK = Make<MediationAdsSdk>();
    m_MainSDK->OnInit(std::move(ready));
}

void AdsManager::OnUpdate(float, float realElapseSeconds) {
    if (m_MainSDK) m_MainSDK->OnUpdate(realElapseSeconds);
}

void AdsManager::ShowReward(AdsRewardType type, std::function<void()> callback, bool useTicket) {
    if (useTicket && PlayerInventory::instance()->GetTicketItemCount() > 0)
        return GameModule::UI->OpenPanel(UIType::UseTicketPanel, AdsRewardData{type, std::move(callback)});
    if (!m_MainSDK || !m_MainSDK->HasReward()) return;
    _savedLastRewardType = NameOf(type);
    m_MainSDK->ShowReward(std::move(callback));
}
