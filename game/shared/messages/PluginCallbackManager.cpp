// Unused: the platform answers through the callbacks of engine/services.
#include "game/shared/messages/PluginCallbackManager.h"

using namespace engine;

REGISTER(PluginCallbackManager)

std::string PluginCallbackManager::RegisterCallback(CallbackDelegate callback) {
    // Ids count up from "1" and are not handed out again after an answer.
    std::string id = std::to_string(++nextCallbackId_);
    callbacks_[id] = std::move(callback);
    return id;
}

void PluginCallbackManager::OnCallCallback(const std::string& json) {
    Log::Info("RECEIEVED: \"{}\"", json);
    Response response{{}, json};
    response.baseParameters.callback_id = Data::Parse(json)["callback_id"].AsText();
    // Takes the entry out before the call, so the callback can register new requests without
    // touching the one being answered.
    const auto waiting = callbacks_.extract(response.baseParameters.callback_id);
    if (waiting.empty() || !waiting.mapped()) return;
    // An error ends in the log and does not reach the caller. The entry is gone by then, so the
    // answer is not delivered again.
    try {
        waiting.mapped()(response);
    } catch (const std::exception& error) {
        Log::Warning("A plug-in's answer was not taken: {}", error.what());
    }
}
