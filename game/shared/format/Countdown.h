#pragma once
#include "engine/core/Event.h"
#include "engine/ui/Label.h"
#include "game/shared/format/DateUtility.h"

/// Writes the time that is left until a moment into a label, for as long as it is seen. A timer drives it, but
/// the calendar says what is left: timers stand still while the game is in the background.
class Countdown : public engine::Component {
    FIELDS(Countdown, engine::Component, text)
public:
    using Format = std::string (*)(int64_t ticksLeft);

    engine::Ref<engine::Label> text;  // the label beside it when not set
    engine::Event<> ended;            // once for each start; its handler may start anew

    /// A moment that has passed already ends in the next frame; 0 only writes the words.
    void Run(int64_t until, std::string afterwards = {}, Format format = &DateUtility::GetLeftTimeString);
    /// Writes something that does not change instead.
    void Stay(std::string words);

    void Awake() override;
    void OnEnable() override;
    void OnDisable() override { RemoveTimer(); }

    static std::string Minutes(int64_t ticks) {
        return DateUtility::FormatTimeToMinute(float(ticks / engine::Clock::second));
    }
    /// All of them, also those of whole days: "79:59:54".
    static std::string Hours(int64_t ticks) {
        const int64_t seconds = ticks / engine::Clock::second;
        return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
    }

private:
    int64_t Left() const;
    void StartTimer();
    void RemoveTimer();
    void Tick();
    void Write(const std::string& words);

    int timerId = 0;  // 0 while none runs
    int64_t until_ = 0, whole_ = 0, shown_ = -1;
    std::string afterwards_;
    Format format_ = nullptr;
};
