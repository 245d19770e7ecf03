/*
 * Loads the player's profile from the device, makes a fresh one when none can be read, and writes
 * the whole record again after a change made through its setters. Where the sound may differ,
 * soundSwitched is raised last, so its handlers run after the save. The profile is replaced by
 * assignment into the same model object, because walletManager holds a reference to it. Holders
 * with isSavingSuspended set change their model in the same way but write nothing.
 */
#include "game/persistence/profile/QzPlayerSettings.h"

#include "engine/core/Application.h"
#include "game/persistence/cloud/CloudSave.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/filestore/FileIOChanges.h"
#include "game/persistence/records/CloudSyncData.h"
#include "game/persistence/records/ProtoIO.h"

using namespace engine;
using ProtoModels::PlayerModel;

namespace {

constexpr std::string_view kFile = "player.bytes";
/// Profiles below this version have no ambient volume of their own yet.
constexpr int32_t kVersion = 8;

const CloudRecord inTheCloud(CloudSave::playerPath, []() -> ICloudSave* { return QzPlayerSettings::instance(); });

PlayerModel NewProfile() {
    const ConfigBase& config = *ConfigBase::instance();
    PlayerModel profile;
    profile.creationTime = Clock::UtcNow();
    profile.lastTimeMoodBoost = Clock::Now();
    profile.mood = 0.5f;
    profile.version = config.initialPlayerVersion;
    profile.musicVolume = profile.sfxVolume = profile.ambientVolume = static_cast<float>(config.initialVolumeLevel);
    profile.coins = config.initialCoins;
    profile.stars = config.initialStars;
    return profile;
}

}  // namespace

QzPlayerSettings* QzPlayerSettings::instance() { return Single<QzPlayerSettings>(); }

QzPlayerSettings::QzPlayerSettings() { Init(); }

void QzPlayerSettings::Init() {
    ReloadModel();
    if (!isSavingSuspended) FileIOChanges::instance()->OnChange({this, &QzPlayerSettings::ReloadModel});
}

std::optional<PlayerModel> QzPlayerSettings::Stored() { return ProtoIO::LoadFromFileLocal<PlayerModel>(kFile); }

// No snapshot, no such file in it or unreadable data all lead to the copy. Clone matters there,
// because a plain copy would share experiments and givenGiftsData through their pointers.
std::unique_ptr<QzPlayerSettings> QzPlayerSettings::CreateFromData(const ProtoModels::CloudSyncData* snapshot) const {
    const auto* file = ProtoModels::ProtoModelExtensions::GetFile(snapshot, kFile);
    const auto profile = file ? ProtoIO::LoadFromBase64String<PlayerModel>(file->data) : std::nullopt;
    return std::make_unique<QzPlayerSettings>(profile ? *profile : ProtoIO::Clone(model));
}

void QzPlayerSettings::ReloadModel() {
    auto stored = Stored();
    if (!stored) return ResetEverything();
    model = std::move(*stored);
    const int32_t version = ConfigBase::instance()->initialPlayerVersion;
    // A version 5 profile with sfxVolume 0.7 gets ambientVolume 0.7, while one at version 8 keeps
    // its own. The second test avoids a needless save on each load when the configured version is
    // itself below 8 and the volumes already agree.
    if (model.version >= kVersion || (model.version == version && model.ambientVolume == model.sfxVolume)) return;
    model.version = version;
    model.ambientVolume = model.sfxVolume;
    Save();
}

void QzPlayerSettings::ResetEverything() {
    model = NewProfile();
    Save();
    soundSwitched();
}

void QzPlayerSettings::Save() {
    if (!isSavingSuspended) ProtoIO::SaveToFileCS(kFile, model);
}

bool QzPlayerSettings::canCloudSync() const { return model.canCloudSync || ConfigBase::instance()->isFakePlayerIdOn(); }

void QzPlayerSettings::SetCanCloudSync(bool can) {
    model.canCloudSync = can;
    Save();
}

void QzPlayerSettings::SetMusicOff(bool off) {
    model.musicOff = off;
    Save();
    soundSwitched();
}

void QzPlayerSettings::SetSoundFXOff(bool off) {
    model.sfxOff = off;
    Save();
    soundSwitched();
}

void QzPlayerSettings::SetName(std::string name) {
    model.name = std::move(name);
    Save();
}

// Creates the part on first use but does not save it. The reference must not be kept across a
// reload or reset, which replaces the model and its parts.
ProtoModels::GivenGiftsData& QzPlayerSettings::givenGifts() {
    if (!model.givenGiftsData) model.givenGiftsData = std::make_shared<ProtoModels::GivenGiftsData>();
    return *model.givenGiftsData;
}

void QzPlayerSettings::AddPurchase(ProtoModels::InAppPurchaseDAO purchase) {
    model.purchases.push_back(std::move(purchase));
    Save();
}

bool QzPlayerSettings::IsPurchaseConsumed(std::string_view token) const {
    // An empty token never counts as consumed, or it would match any purchase stored without a
    // receipt.
    return !token.empty() && std::any_of(model.purchases.begin(), model.purchases.end(),
                                         [&](const auto& purchase) { return purchase.receipt == token; });
}

void QzPlayerSettings::SetEnergy(float energy) {
    model.energy = energy;
    Save();
}

void QzPlayerSettings::SetEnergy(float energy, int64_t lastTimeTookEnergy) {
    // Set before the energy, so that the one save writes both.
    model.lastTimeTookEnergy = lastTimeTookEnergy;
    SetEnergy(energy);
}

std::optional<std::string> QzPlayerSettings::GetModelToSave() { return ProtoIO::SerializeModel(model); }

bool QzPlayerSettings::LoadModelFromCloud(std::string_view bytes) {
    // Decoded aside first, so that unreadable bytes leave the present profile as it was.
    auto profile = ProtoIO::LoadFromByteStream<PlayerModel>(bytes);
    if (!profile) return false;
    model = std::move(*profile);
    Save();
    soundSwitched();
    return true;
}
