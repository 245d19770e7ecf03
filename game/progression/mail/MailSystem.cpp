/*
 * Keeps the player's letters. The save model holds a record for each letter that was sent, even a
 * deleted one, and mailInfos is the visible list made from those records and the config. Sending,
 * claiming and deleting edit a record and end in SaveData, which rebuilds the list and tells
 * listeners. Whether a letter was read is kept apart, in the preferences. When a save is loaded,
 * the list is built first and subscriptions are checked after that.
 */
#include "game/progression/mail/MailSystem.h"

#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;
using Stored = MailModel::MailStoreModel;

REGISTER(MailSystem)

namespace {
Preferences& Flags() { return Application::Current().storage->preferences; }
std::string ReadKey(int id) { return fmt::format("MailRedDot_{0}", id); }
}  // namespace

const MailData* MailConfig::GetMailInfoById(int id) const {
    const auto found = std::ranges::find(mailInfos, id, &MailData::id);
    // The pointer leads into the config's vector and holds only as long as that is not changed.
    return found == mailInfos.end() ? nullptr : &*found;
}

std::vector<Reward> MailInfo::Rewards() const {
    std::vector<Reward> all, rewards;
    // Ids without rewards are skipped, so the result can be empty although the letter has ids.
    for (const int rewardId : rewardIds)
        if (GameModule::RewardManager->TryGetRewards(rewardId, rewards))
            all.insert(all.end(), rewards.begin(), rewards.end());
    return all;
}

void MailSystem::Awake() {
    if (!mailConfig) mailConfig = Assets::Get<MailConfig>("MailConfig");
    ProcedureLogin::SaveLoaded().Add(LoginStep::Mail, this, [this] {
        // A save can be loaded more than once; the exchange lets only the first time subscribe to
        // the shop.
        if (!std::exchange(isLoaded_, true)) IAPManager::instance()->initialized.Add(this, &MailSystem::CheckIAP);
        Init();
        CheckIAP();
        // Register has counted already if it sent a letter; this is for the case that it sent
        // none.
        CheckRedDot();
    });
}

/// Whoever subscribes to a card is thanked by a letter.
void MailSystem::CheckIAP() {
    // Runs at each load and again when the shop is ready. Register ignores letters that were sent
    // before, so repeating it does no harm.
    for (const auto& [card, mailId] : {std::pair(IAPItemIndex::Week, 1), std::pair(IAPItemIndex::Month, 2)}) {
        const std::string& productId = GameModule::ShopManager->ConfigDic()[int(card)].GoogleId;
        if (Application::Current().services->store->SubscribedSince(productId)) Register(mailId);
    }
}

MailModel& MailSystem::model() {
    // A save without a mail record gets an empty one here, so callers need no null check.
    auto& record = GameModelManager::GetGameModel().mailModel;
    if (!record) record = std::make_shared<MailModel>();
    return *record;
}

Stored* MailSystem::Find(int id) {
    const auto found = std::ranges::find(model().mailStoreModel, id, &Stored::id);
    return found == model().mailStoreModel.end() ? nullptr : &*found;
}

void MailSystem::Init() {
    mailInfos.clear();
    for (const Stored& stored : model().mailStoreModel) {
        const MailData* mail = mailConfig->GetMailInfoById(stored.id);
        // Title, text and rewards come from the config, not from the stored copy. A record whose
        // id the config does not know is not shown, but stays in the save.
        if (mail && !stored.isDelete) mailInfos.push_back({*mail, stored.isClaimedRewrad});
    }
}

void MailSystem::SaveData() {
    // The order matters: the dot is counted from the rebuilt list, and listeners come last, so
    // that they see both up to date.
    GameModelManager::Save();
    Init();
    CheckRedDot();
    changed();
}

void MailSystem::Register(int mailId) {
    const MailData* mail = mailConfig->GetMailInfoById(mailId);
    // Find meets deleted letters too, which is what keeps them from being sent again.
    if (!mail || Find(mailId)) return;
    Stored added;
    added.id = mailId;
    added.title = mail->title;
    added.text = mail->text;
    added.rewardIds.assign(mail->rewardIds.begin(), mail->rewardIds.end());
    auto& all = model().mailStoreModel;
    // Goes in before the first smaller id, which keeps the highest first: 5 put into 7, 4, 2 gives
    // 7, 5, 4, 2.
    all.insert(std::ranges::find_if(all, [&](const Stored& other) { return other.id < mailId; }), std::move(added));
    SaveData();
}

void MailSystem::ClaimedReward(int messageId) {
    if (Stored* mail = Find(messageId)) mail->isClaimedRewrad = true;
    SaveData();
}

void MailSystem::DeleteMail(int mailId) {
    if (Stored* mail = Find(mailId)) mail->isDelete = true;  // it stays known, so that it never comes again
    SaveData();
}

bool MailSystem::IsRead(int mailId) const { return Flags().GetInt(ReadKey(mailId)) != 0; }

void MailSystem::Read(int mailId) {
    // Does not go through SaveData, so changed is not fired and an open list has to redraw itself.
    Flags().SetInt(ReadKey(mailId), 1);
    CheckRedDot();
}

void MailSystem::CheckRedDot() const {
    // Deleted letters are not in mailInfos, so one deleted unread does not keep the dot alive.
    const auto unread = std::ranges::count_if(mailInfos, [this](const MailInfo& mail) { return !IsRead(mail.id); });
    GameModule::RedDot->Set("Root/Mail/MailItem", int(unread));
}
