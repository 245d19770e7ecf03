#pragma once
#include <functional>
#include <set>
#include <utility>
#include <vector>

#include "engine/core/Fields.h"
#include "game/Match3Core/runtime/RenderMessages.h"

namespace Match3Core {

/// Shows one message, whose record it holds.
using ProcessRender = std::function<void()>;

struct RenderMessageEvent {
    RenderMessageType type;
    ProcessRender processRender;
};

/// The queue of all that is only seen or heard. Messages are shown at the start of the board's next step, in the order
/// in which they were posted, and wait while it is paused. Rules never wait for them; while nobody looks none is kept,
/// so nothing in one may matter to the game.
class RenderManager {
    FIELDS(RenderManager, engine::Record, curve, curveScale)
public:
    RenderManager();  // with the curves of config/RenderManager.json
    static RenderManager& Instance();

    bool shown = false;  // somebody looks
    /// Speed and size of a colour piece on its way to its goal, over the seconds of its flight.
    engine::Curve curve, curveScale;

    /// With the sender's own way to show its record.
    template <class Record, class Show>
    static void AddMessageToRenderList(RenderMessageType type, Record message, Show processRender) {
        if (Instance().shown) Post({type, [message = std::move(message), processRender] { processRender(message); }});
    }
    /// The same for what needs no record.
    template <std::invocable Show> static void AddMessageToRenderList(RenderMessageType type, Show processRender) {
        if (Instance().shown) Post({type, std::move(processRender)});
    }
    /// For the records that the queue knows how to show (CommonEffects.cpp).
    template <class Record> static void AddMessageToRenderList(RenderMessageType type, Record message) {
        if (!Instance().shown) return;
        Post({type, [type, message = std::move(message)] {
                  ReportNoProcessRender(type);
                  Serve(type, message);
              }});
    }
    /// One that nobody shows; it is only reported.
    static void AddMessageToRenderList(RenderMessageType type) {
        if (Instance().shown) Post({type, nullptr});
    }

    void RenderUpdate();
    void ClearRenderList() { renderMessageList.clear(); }
    /// Also forgets the rest of what is being shown right now.
    void ClearData();

private:
    static void Post(RenderMessageEvent message) { Instance().renderMessageList.push_back(std::move(message)); }
    /// Once for each type that has no callback, neither its sender's nor the queue's; many have an effect all the same.
    static void ReportNoProcessRender(RenderMessageType type);

    static void Serve(RenderMessageType type, const Payload::BombExplode& message);
    static void Serve(RenderMessageType type, const Payload::BoosterHit& message);
    static void Serve(RenderMessageType, const Payload::RemoveElement& message);
    static void Serve(RenderMessageType, const Payload::ShowOrHideSprite& message);
    static void Serve(RenderMessageType, const Payload::ChangeSprite& message);
    static void Serve(RenderMessageType, const Payload::ActiveShellInfo& message);
    static void Serve(RenderMessageType, const Payload::GloveMove& message);
    static void Serve(RenderMessageType, const Payload::CreateOneMoveToBomb& message);
    static void Serve(RenderMessageType, const Payload::ShowStandbyEffect& message);
    static void Serve(RenderMessageType, const Payload::ProcessWhiteCloud& message);

    std::vector<RenderMessageEvent> renderMessageList, currentRenderMessageList;
    std::set<RenderMessageType> reported_;
};

}  // namespace Match3Core
