#include "game/match3_classic/screen/BuyDialogs.h"

#include "engine/Engine.h"
#include "engine/services/Services.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/postprocess/PostProcessingManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(BuyPowerupDialog)
REGISTER(BuyBoosterDialog)

namespace {
// By PowerupType.
constexpr const char* kPowerupTried[] = {"10playhabuy11", "22playchbuy11", "37playspbuy11", "45playdibuy11"};
constexpr const char* kPowerupBought[] = {"10habuyture11", "22chbuyture11", "37spbuyture11", "45dibuyture11"};
constexpr BoosterEvents kBoosterTried{"10playrobuy1", "10playdibuy1", "10playbobuy1"};
constexpr BoosterEvents kBoosterBought{"10robuyture1", "10dibuyture1", "10bobuyture1"};

WalletManager& Wallet() { return QzPlayerSettings::instance()->walletManager; }

void RecordGain(int amount, const char* itemType, std::string_view itemId) {
    Application::Current().services->productAnalytics->Send("resource", {{"flow", "source"},
                                                                         {"currency", "Gold"},
                                                                         {"amount", double(amount)},
                                                                         {"itemType", itemType},
                                                                         {"itemId", std::string(itemId)}});
}

template <class Definition, class Type> const Definition* Find(const std::vector<Definition>& list, Type type) {
    const auto found = std::ranges::find(list, type, &Definition::powerupType);
    return found == list.end() ? nullptr : &*found;
}
}  // namespace

void BuyDialog::Fill(const std::string& name, const std::string& description, int quantity,
                     const SingleCurrencyPrice& price, const Ref<Object>& picture) const {
    QzUtil::Hide(widgetsToHide);
    QzUtil::Show(picture);
    titleLabel->SetKey(name);
    descriptionLabel->SetKey(description);
    quantityLabel->text = fmt::format("x{0}", quantity);
    priceLabel->text = std::to_string(price.cost);
    InitExposure(ShopExposurePanelType::BuyBoosterDialog);
}

// --- powerups, during a stage ---

Ref<BuyPowerupDialog> BuyPowerupDialog::instance() { return FindFirst<BuyPowerupDialog>(true); }

void BuyPowerupDialog::Show(InitArguments arguments) {
    const Ref<BuyPowerupDialog> dialog = instance();
    if (!dialog) return;
    dialog->SetActive(true);
    dialog->Init(std::move(arguments));
    dialog->PopUp();
    QzSoundSystem::Play(SFXType::FlyIn);
    if (const auto screen = GameScreen::Instance()) screen->DoEndHide();
}

void BuyPowerupDialog::Init(InitArguments arguments) {
    initArguments = std::move(arguments);
    const PowerupsDB::PowerupDefinition& powerup = *initArguments.powerup;
    const PowerupDefinition* look = GetDefinition(powerup.type);
    Fill(powerup.name, powerup.description, powerup.buyQuanitty, powerup.buyPrice, look ? look->container : nullptr);
    if (HasExposure()) ShowExposureSoon();
}

void BuyPowerupDialog::Hide() {
    SetActive(false);
    HideExposure();
}

auto BuyPowerupDialog::GetDefinition(PowerupType powerupType) const -> const PowerupDefinition* {
    return Find(powerups, powerupType);
}

void BuyPowerupDialog::ButtonCallback_OnPressed() {
    const PowerupsDB::PowerupDefinition& powerup = *initArguments.powerup;
    if (const auto screen = GameScreen::Instance()) screen->DoEndShow();
    ProductAnalyticsTrack::IndependentEventRecord(kPowerupTried[int(powerup.type)]);
    if (!Wallet().CanBuyItemWithPrice(powerup.buyPrice)) {
        Hide();
        OnComplete(false);
        return OpenCoinStore();
    }
    PlayerInventory::instance()->Add(powerup.type, powerup.buyQuanitty);
    Wallet().BuyItem(powerup.buyPrice);
    OnComplete(true);
    Hide();
    QzSoundSystem::Play(SFXType::ButtonPress);
    RecordGain(powerup.buyQuanitty, "Powerup", NameOf(powerup.type));
    ProductAnalyticsTrack::IndependentEventRecord(kPowerupBought[int(powerup.type)]);
}

void BuyPowerupDialog::ButtonCallback_OnHide() {
    OnComplete(false);
    Hide();
    QzSoundSystem::Play(SFXType::CancelPress);
    if (const auto screen = GameScreen::Instance()) screen->DoEndShow();
}

// --- boosters, before it ---

bool BoosterEvents::AreRecorded() { return Match3StagesDB::instance()->passedStages() > 10; }

void BoosterEvents::Record(BoosterType type) const {
    const char* event = type == BoosterType::VerticalRocketBooster ? rocket
                        : type == BoosterType::DiscoBooster        ? disco
                        : type == BoosterType::BombBooster         ? bomb
                                                                   : nullptr;
    if (event && AreRecorded()) ProductAnalyticsTrack::IndependentEventRecord(event);
}

void BuyBoosterDialog::Show(InitArguments arguments) {
    PushScreen(*this, false);
    Init(std::move(arguments));
    PopUp();
    QzSoundSystem::Play(SFXType::FlyIn);
    if (HasExposure()) ShowExposureSoon();
}

void BuyBoosterDialog::Init(InitArguments arguments) {
    initArguments = std::move(arguments);
    const BoostersDB::BoosterDefinition& booster = *initArguments.booster;
    const BoosterDefinition* look = GetDefinition(booster.type);
    Fill(booster.name, booster.description, booster.buyQuantity, booster.buyPrice, look ? look->container : nullptr);
}

void BuyBoosterDialog::Hide() {
    PopScreen(*this);
    HideExposure();
}

void BuyBoosterDialog::OnEnable() { PostProcessingManager::ShowBlurredBack(); }
void BuyBoosterDialog::OnDisable() { PostProcessingManager::HideBlurredBack(); }

auto BuyBoosterDialog::GetDefinition(BoosterType boosterType) const -> const BoosterDefinition* {
    return Find(boosters, boosterType);
}

void BuyBoosterDialog::ButtonCallback_OnPressed() {
    const BoostersDB::BoosterDefinition& booster = *initArguments.booster;
    kBoosterTried.Record(booster.type);
    if (!Wallet().CanBuyItemWithPrice(booster.buyPrice)) {
        Hide();
        OnComplete(false);
        // The dialog that has asked for it makes room for the shop, too; the player has not left it.
        const Ref<NavigationManager> navigation = NavigationManager::instance();
        const auto* below = navigation ? navigation->CurrentScreen() : nullptr;
        if (const auto asker = below ? below->gameObject->Get<StageDialog>() : nullptr) navigation->Pop(true);
        return GameModule::UI->OpenPanel(UIType::IAPShopPanel);
    }
    booster.SetOwnedCount(booster.ownedCount() + booster.buyQuantity);
    Wallet().BuyItem(booster.buyPrice);
    OnComplete(true);
    Hide();
    QzSoundSystem::Play(SFXType::ButtonPress);
    RecordGain(booster.buyQuantity, "Booster", NameOf(booster.type));
    kBoosterBought.Record(booster.type);
}

void BuyBoosterDialog::ButtonCallback_OnHide() {
    OnComplete(false);
    Hide();
    QzSoundSystem::Play(SFXType::CancelPress);
}

}  // namespace QzMatch3
