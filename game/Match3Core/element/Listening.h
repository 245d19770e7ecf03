#pragma once
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core {

/// Members of a behaviour that wants to hear of more than its own hits. They end with it.

/// Calls at the end of every turn that destroyed something.
class RoundEndCall {
public:
    void Begin(std::function<void()> call) {
        hook_ = engine::Make<Hook>();
        hook_->call = std::move(call);
        Match3Logic::Instance()->AddRoundEnd(hook_);
    }
    void End() {
        if (hook_) hook_->End();
    }
    ~RoundEndCall() { End(); }

private:
    struct Hook : engine::Managed, IRoundEnd {
        std::function<void()> call;
        void RoundEnd() override { call(); }
        void End() { Die(); }
    };
    engine::Ref<Hook> hook_;
};

/// Calls with the code of every colour or special piece that is removed.
class RemovalCall {
public:
    void Begin(std::function<void(int)> call) {
        listening_ = MessageDispatcher::RegisterMessageHandler(
            MessageDispatcherType::MatchTrigger,
            [call = std::move(call)](MatchRemoveInfo removed) { call(removed.matchType); });
    }
    void End() {
        if (listening_)
            MessageDispatcher::UnRegisterMessageHandler(MessageDispatcherType::MatchTrigger,
                                                        std::exchange(listening_, {}));
    }
    ~RemovalCall() { End(); }

private:
    MessageHandler<MatchRemoveInfo> listening_;
};

}  // namespace Match3Core
