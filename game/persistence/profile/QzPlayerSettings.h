#pragma once
#include "engine/core/Event.h"
#include "game/persistence/cloud/ICloudSave.h"
#include "game/persistence/economy/WalletManager.h"
#include "game/persistence/records/ProtoModels.h"

namespace ProtoModels {
struct CloudSyncData;
}

/// Holds the player's profile, and the wallet in it.
class QzPlayerSettings : public ICloudSave {
public:
    static QzPlayerSettings* instance();
    QzPlayerSettings();
    /// A holder to look into another profile with: it never saves.
    explicit QzPlayerSettings(ProtoModels::PlayerModel profile) : model(std::move(profile)), isSavingSuspended(true) {}
    QzPlayerSettings(const QzPlayerSettings&) = delete;
    /// The profile that lies on the device, without making one.
    static std::optional<ProtoModels::PlayerModel> Stored();

    /// Whoever changes the profile directly saves it then.
    ProtoModels::PlayerModel model;
    WalletManager walletManager{model, [this] { Save(); }};

    const bool isSavingSuspended = false;

    void Init();
    void Save();
    void ReloadModel();
    /// Starts anew with a fresh profile.
    void ResetEverything();

    bool isMusicOff() const { return model.musicOff; }
    bool isSoundFXOff() const { return model.sfxOff; }
    void SetMusicOff(bool off);
    void SetSoundFXOff(bool off);
    /// Music or sound effects were switched.
    engine::Event<> soundSwitched;

    std::string GetName() const { return model.name.empty() ? "You" : model.name; }
    void SetName(std::string name);

    ProtoModels::GivenGiftsData& givenGifts();

    void AddPurchase(ProtoModels::InAppPurchaseDAO purchase);
    bool IsPurchaseConsumed(std::string_view token) const;

    void SetEnergy(float energy);
    void SetEnergy(float energy, int64_t lastTimeTookEnergy);

    std::optional<std::string> GetModelToSave() override;
    bool LoadModelFromCloud(std::string_view bytes) override;

    void StartAnew() override { ResetEverything(); }

    // --- the game itself calls none of these ---
    /// Such a one, for the profile in a snapshot, or else for a copy of this one.
    std::unique_ptr<QzPlayerSettings> CreateFromData(const ProtoModels::CloudSyncData* snapshot) const;
    /// CloudSave does not ask it: every account that is signed in is kept.
    bool canCloudSync() const;
    void SetCanCloudSync(bool can);
    const std::vector<ProtoModels::InAppPurchaseDAO>& GetPurchases() const { return model.purchases; }
};
