#include "game/tools/DebugToScreen.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"

namespace Match3Core {

REGISTER(DebugToScreen)

void DebugToScreen::Awake() {
    DebugUtils::posted->Add(this, &DebugToScreen::PostException);
    if (!engine::Single<TestConfig>()->isShowBugWindow || engine::Log::listener) return;
    engine::Log::listener = [this](engine::LogLevel level, std::string_view line) {
        if (level == engine::LogLevel::Error) PostException(line);
        return false;  // the log writes it too
    };
    listening_ = true;
}

void DebugToScreen::OnDestroy() {
    if (listening_) engine::Log::listener = nullptr;
}

void DebugToScreen::PostException(std::string_view message) {
    const std::scoped_lock lock(lock_);
    if (!isPause_) msgList_.push_back(fmt::format(" i = {} {}", msgList_.size(), message));
}

void DebugToScreen::Update() {
    const std::scoped_lock lock(lock_);
    if (shown_ == msgList_.size()) return;
    shown_ = msgList_.size();
    window->SetActive(shown_ > 0);
    text->text = fmt::format("{}", fmt::join(msgList_, "\n"));
}

void DebugToScreen::Clear() {
    const std::scoped_lock lock(lock_);
    msgList_.clear();
}

void DebugToScreen::Pause() {
    const std::scoped_lock lock(lock_);
    isPause_ = !isPause_;
    pauseTxt->text = isPause_ ? "Go on" : "Pause";
}

}  // namespace Match3Core
