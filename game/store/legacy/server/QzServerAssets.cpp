// Unused, as the headers say.
#include "game/persistence/config/ConfigBase.h"
#include "game/store/legacy/server/QzMessageConfig.h"
#include "game/store/legacy/server/QzServerConstants.h"

using namespace engine;

namespace {

std::string FromEnvironment(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

}  // namespace

Ref<QzServerConstants> QzServerConstants::instance() {
    const auto constants = Assets::Get<QzServerConstants>("QzServerAssets/QzServerConstants");
    if (!constants) return {};
    constants->serverKey = FromEnvironment("WRENCHVALE_SERVER_KEY");
    constants->serverSecret = FromEnvironment("WRENCHVALE_SERVER_SECRET");
    return constants;
}

Ref<QzMessageConfig> QzMessageConfig::instance() {
    return Assets::Get<QzMessageConfig>("QzServerAssets/QzMessageConfig");
}

const FacebookGiftObject* QzMessageConfig::GetGiftForType(FbObjectType type) const {
    const auto found = std::ranges::find(giftDefinitions, type, &FacebookGiftObject::objectType);
    return found == giftDefinitions.end() ? nullptr : &*found;
}

Ref<QzMessageHandlerConfig> QzMessageHandlerConfig::instance() {
    static PerRun<Ref<QzMessageHandlerConfig>> known;
    if (!*known) known = Assets::Get<QzMessageHandlerConfig>("QzServerAssets/QzMessageHandlerConfig");
    if (!*known) {
        Log::Error("No message config defined");
        known = Make<QzMessageHandlerConfig>();
    }
    return *known;
}

void QzServerMessageHandlerBase::Execute(const ServerMessages::QzServerMessage::Attachment*) {
    QzDebug::DebugLog("Default message");
}
