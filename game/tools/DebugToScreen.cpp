/*
 * Gathers error lines from all threads into one list and shows them in a draggable window.
 * PostException adds lines, whether they come from DebugUtils or from the log listener set in
 * Awake. Update then carries the list to the label in DoWindow and shows or hides the window by
 * the count found there. The lock guards the list and both switches, since posting may happen on
 * another thread than Update.
 */
#include "game/tools/DebugToScreen.h"

#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/shared/QzUtil.h"

namespace Match3Core {

REGISTER(DebugToScreen)

namespace {
// Shared with every thread that logs.
std::mutex lock;
std::vector<std::string> msgList;
bool isPause = false, isTaking = false;
const DebugToScreen* instance = nullptr;
}  // namespace

void DebugToScreen::Init(engine::Object& host) {
    if (!instance) engine::MakeFromLayout("dialogs/DebugToScreen", &host);
}

void DebugToScreen::Awake() {
    instance = this;
    banShowOnScreen = false;
    const bool isWanted = engine::Single<TestConfig>()->isShowBugWindow;
    {
        const std::scoped_lock held(lock);
        isPause = false;
        isTaking = isWanted;
    }
    DebugUtils::posted->Add(this, [](std::string_view message) { PostException(message); });
    // Takes the log's listener only when nobody holds it; listening_ remembers this, so OnDestroy
    // removes no listener but its own.
    listening_ = isWanted && !engine::Log::listener;
    if (!listening_) return;
    engine::Log::listener = [](engine::LogLevel level, std::string_view line) {
        if (level == engine::LogLevel::Error) PostException(line);
        return false;  // the log writes it too
    };
}

void DebugToScreen::OnDestroy() {
    if (listening_) engine::Log::listener = nullptr;
    instance = nullptr;
    const std::scoped_lock held(lock);
    isTaking = false;
    msgList.clear();
}

void DebugToScreen::PostException(std::string_view message) {
    const std::scoped_lock held(lock);
    // The number is the list's size before adding, so the first line reads "i = 0", also after
    // Clear.
    if (isTaking && !isPause) msgList.push_back(fmt::format(" i = {} {}", msgList.size(), message));
}

void DebugToScreen::Update() {
    // Must come first: it brings shown_ up to date, which the next line reads.
    DoWindow();
    QzUtil::SetActive(windowRect, shown_ > 0 && !banShowOnScreen);
}

void DebugToScreen::DoWindow() {
    const std::scoped_lock held(lock);
    // Compares the former count with the present one: 2 against 3 joins all the lines anew, 3
    // against 3 leaves the label alone.
    if (std::exchange(shown_, msgList.size()) != msgList.size())
        text->text = fmt::format("{}", fmt::join(msgList, "\n"));
}

void DebugToScreen::OnDrag(const engine::Touch& touch) {
    // At a world scale of 2, a drag of 10 pixels moves the window by 5 units.
    const engine::Vec2 way = touch.moved / engine::Vec2(GetObject().WorldScale());  // from the window's pixels
    windowRect->SetAnchoredPosition(windowRect->AnchoredPosition() + way);
}

void DebugToScreen::Clear() {
    const std::scoped_lock held(lock);
    msgList.clear();
}

void DebugToScreen::Pause() {
    const std::scoped_lock held(lock);
    isPause = !isPause;
}

}  // namespace Match3Core
