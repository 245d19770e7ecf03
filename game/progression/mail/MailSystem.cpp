#include "game/progression/mail/MailSystem.h"

#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/tables/Tables.h"
#include "game/store/purchase/IAPManager.h"

using namespace engine;

REGISTER(MailSystem)

namespace {

Preferences& Flags() { return Application::Current().storage->preferences; }
std::string ReadKey(int id) { return fmt::format("MailRedDot_{}", id); }

/// Adds a reward to those of the same kind.
void Merge(std::vector<Reward>& all, const Reward& reward) {
    for (Reward& known : all) {
        if (known.RewardType != reward.RewardType || reward.RewardType == RewardType::Package) continue;
        if (reward.RewardType == RewardType::Powerup && known.PowerupType != reward.PowerupType) continue;
        if (reward.RewardType == RewardType::Booster && known.BoosterType != reward.BoosterType) continue;
        if ((known.Amount > 0) != (reward.Amount > 0)) continue;  // some pieces and some minutes stay apart
        known.Amount += reward.Amount;
        known.Minutes += reward.Minutes;
        return;
    }
    all.push_back(reward);
}

}  // namespace

void MailSystem::Awake() { ProcedureLogin::SaveLoaded().Add(this, &MailSystem::OnSaveLoaded); }

void MailSystem::OnSaveLoaded() {
    RegisterSubscriptions();
    IAPManager::instance()->initialized.Add(this, &MailSystem::RegisterSubscriptions);
    CheckRedDot();
}

/// Whoever subscribes to a card is thanked by a letter.
void MailSystem::RegisterSubscriptions() {
    for (const auto& [product, mail] : {std::pair(2, 1), std::pair(3, 2)}) {
        const cfg::ShopItem* item = GameModule::DataTable->Table().TbShop.GetOrDefault(product);
        if (item && Application::Current().services->store->SubscribedSince(item->GoogleId)) Register(mail);
    }
}

MailModel& MailSystem::Model() {
    auto& model = GameModelManager::GetGameModel().mailModel;
    if (!model) model = std::make_shared<MailModel>();
    return *model;
}

MailSystem::Stored* MailSystem::Find(int id) {
    for (Stored& mail : Model().mailStoreModel)
        if (mail.id == id) return &mail;
    return nullptr;
}

const MailData* MailSystem::GetMailInfoById(int id) const {
    for (const MailData& mail : ConfigAsset<MailConfig>("MailConfig")->mailInfos)
        if (mail.id == id) return &mail;
    return nullptr;
}

std::vector<int> MailSystem::GetMails() const {
    std::vector<int> ids;
    for (const Stored& mail : Model().mailStoreModel)
        if (!mail.isDelete && GetMailInfoById(mail.id)) ids.push_back(mail.id);
    return ids;
}

void MailSystem::Register(int id) {
    const MailData* mail = GetMailInfoById(id);
    if (!mail || Find(id)) return;
    auto& stored = Model().mailStoreModel;
    const auto place = std::find_if(stored.begin(), stored.end(), [&](const Stored& other) { return other.id < id; });
    Stored added;
    added.id = id;
    added.title = mail->title;
    added.text = mail->text;
    added.rewardIds.assign(mail->rewardIds.begin(), mail->rewardIds.end());
    stored.insert(place, std::move(added));
    GameModelManager::Save();
    CheckRedDot();
}

// --- rewards ---

bool MailSystem::IsClaimed(int id) const {
    const Stored* mail = Find(id);
    return !mail || mail->isClaimedRewrad;
}

std::vector<Reward> MailSystem::GetRewards(int id) const {
    std::vector<Reward> rewards;
    if (const MailData* mail = GetMailInfoById(id))
        for (int reward : mail->rewardIds) GameModule::RewardManager->TryGetRewardList(reward, rewards);
    return rewards;
}

std::vector<Reward> MailSystem::Claim(const std::vector<int>& ids) {
    std::vector<Reward> all;
    for (int id : ids) {
        Stored* mail = Find(id);
        if (!mail || std::exchange(mail->isClaimedRewrad, true)) continue;
        for (const Reward& reward : GetRewards(id)) Merge(all, reward);
    }
    GameModule::RewardManager->SaveRewards(all);
    GameModelManager::Save();
    return all;
}

void MailSystem::DeleteMail(int id) {
    if (Stored* mail = Find(id)) mail->isDelete = true;  // it stays known, so that it never comes again
    GameModelManager::Save();
    CheckRedDot();
}

// --- what is new ---

bool MailSystem::IsRead(int id) const { return Flags().GetInt(ReadKey(id)) != 0; }

void MailSystem::Read(int id) {
    Flags().SetInt(ReadKey(id), 1);
    CheckRedDot();
}

void MailSystem::CheckRedDot() const {
    int unread = 0;
    for (int id : GetMails()) unread += !IsRead(id);
    GameModule::RedDot->Set("Root/Mail/MailItem", unread);
}
