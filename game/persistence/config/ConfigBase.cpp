#include "game/persistence/config/ConfigBase.h"

#include "engine/core/Log.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

namespace {

bool IsDevelopersMachine() { return Application::Current().services->device->Kind() == DeviceKind::Computer; }

std::string Escaped(std::string_view text) {
    std::string escaped;
    for (unsigned char c : text) {
        const bool plain = std::isalnum(c) || c == '-' || c == '_' || c == '.' || c == '~';
        escaped += plain ? std::string(1, static_cast<char>(c)) : fmt::format("%{:02X}", c);
    }
    return escaped;
}

std::string PlayersPage(std::string_view address, std::string_view playerName, std::string_view app,
                        std::string_view pid) {
    const std::string page = fmt::format("{}?player_name={}&game={}", address, Escaped(playerName), Escaped(app));
    return pid.empty() ? page : page + "&player_id=" + Escaped(pid);
}

/// The scene that the others were added to.
std::string ActiveScene() {
    const auto& scenes = World::Current().Scenes();
    const auto first = std::ranges::find_if(scenes, [](const auto& one) { return one->state == Scene::State::Loaded; });
    return first == scenes.end() ? "" : (*first)->name;
}

}  // namespace

ConfigBase* ConfigBase::instance() {
    ConfigBase* config = ConfigAsset<ConfigBase>("Config");
    if (config->activeConfig.empty()) return config;
    const auto active = LoadAsset<ConfigBase>(config->activeConfig);
    return active ? active.Get() : config;
}

bool ConfigBase::debug() const { return isDebug && (isDebugOnDevice || IsDevelopersMachine()); }
bool ConfigBase::isFakePlayerIdOn() const { return fakePlayerId && !playerId.empty() && IsDevelopersMachine(); }

bool ConfigBase::QzOfficialUserEnabled() const { return QzOfficialUserEnabled_ && IsDevelopersMachine(); }

bool ConfigBase::IsSyncEnabledInCurrentScene() const { return menuSceneName.empty() || ActiveScene() == menuSceneName; }

void ConfigBase::SetAudioMixerValues(const QzPlayerSettings& playerSettings) const {
    const Ref<QzSoundSystem> sound = QzSoundSystem::instance();
    if (!masterMixer || !sound) return;
    sound->SetMixerValue("MusicVolume", playerSettings.isMusicOff() ? -80 : 0);
    sound->SetMixerValue("SfxVolume", playerSettings.isSoundFXOff() ? -80 : 0);
}

std::string ConfigBase::GetMatchServerAppName() const {
    return matchServerApp + (debug() && !returnSameMatchServerAppNameWhenDebug ? "testing" : "");
}

std::string ConfigBase::GetSuggestionUrl(std::string_view playerName, std::string_view app,
                                         std::string_view pid) const {
    return PlayersPage(suggestionUrl, playerName, app, pid);
}
std::string ConfigBase::GetBugReportUrl(std::string_view playerName, std::string_view app, std::string_view pid) const {
    return PlayersPage(bugReportUrl, playerName, app, pid);
}

void QzDebug::Log(std::string_view logMsg) {
    if (ConfigBase::instance()->debug()) engine::Log::Write(LogLevel::Info, logMsg);
}
