// Unused: the platform answers through the callbacks of engine/services.
#pragma once
#include "game/shared/singleton/Singleton.h"

/// Pairs what was asked of the platform with its later answer, a JSON text that carries the request's id.
class PluginCallbackManager : public BehaviourSingletonInit<PluginCallbackManager> {
public:
    struct BaseParameters {
        FIELDS(BaseParameters, engine::Record, callback_id)
        std::string callback_id;
    };
    struct Response {
        BaseParameters baseParameters;
        std::string jsonResponse;  // the whole answer
    };
    using CallbackDelegate = std::function<void(const Response&)>;

    /// The id to send along.
    std::string RegisterCallback(CallbackDelegate callback);
    /// Answers to nobody's request, or to one that was answered before, are dropped.
    void OnCallCallback(const std::string& json);

private:
    std::map<std::string, CallbackDelegate> callbacks_;
    int nextCallbackId_ = 0;
};
