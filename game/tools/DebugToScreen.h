#pragma once
#include "engine/ui/Label.h"
#include "engine/ui/Touches.h"

namespace Match3Core {

/// A window that lists the log's errors as they come, for testers without a console. TestConfig::isShowBugWindow opens
/// it; it can be dragged aside.
class DebugToScreen : public engine::Component, public engine::DragHandler {
    FIELDS(DebugToScreen, engine::Component, windowRect, text, Clear, Pause)
public:
    engine::Ref<engine::Object> windowRect;
    engine::Ref<engine::Label> text;
    inline static bool banShowOnScreen = false;  // it keeps its lines, but does not show

    /// From any thread.
    static void PostException(std::string_view message);
    void Clear();  // with nothing to show, the window closes
    void Pause();  // what comes meanwhile is not kept

    void Awake() override;
    void Update() override;
    void OnDestroy() override;
    void OnDrag(const engine::Touch& touch) override;

    // --- the game itself calls none of these ---
    /// Makes the window below that object, unless there is one. The testers' scene brings its own.
    static void Init(engine::Object& host);

private:
    void DoWindow();  // writes the lines, when there are others

    size_t shown_ = 0;
    bool listening_ = false;
};

}  // namespace Match3Core
