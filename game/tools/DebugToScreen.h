#pragma once
#include <mutex>

#include "engine/ui/Label.h"

namespace Match3Core {

/// A window that lists the log's errors as they come, for testers without a console. TestConfig::isShowBugWindow opens
/// it.
class DebugToScreen : public engine::Component {
    FIELDS(DebugToScreen, engine::Component, window, text, pauseTxt, Clear, Pause)
public:
    void Awake() override;
    void Update() override;
    void OnDestroy() override;

    /// From any thread.
    void PostException(std::string_view message);
    void Clear();  // with nothing to show, the window closes
    void Pause();  // what comes meanwhile is not kept

    engine::Ref<engine::Object> window;
    engine::Ref<engine::Label> text, pauseTxt;

private:
    std::mutex lock_;
    std::vector<std::string> msgList_;
    size_t shown_ = 0;
    bool isPause_ = false, listening_ = false;
};

}  // namespace Match3Core
