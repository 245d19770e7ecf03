#include "game/shared/format/Countdown.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/timer/TimerManager.h"

REGISTER(Countdown)

void Countdown::Awake() {
    if (!text) text = Get<engine::Label>();
}

void Countdown::Run(int64_t until, std::string afterwards, Format format) {
    until_ = until;
    afterwards_ = std::move(afterwards);
    format_ = format;
    shown_ = -1;
    whole_ = until - engine::Clock::Now();
    Write(whole_ > 0 ? format(whole_) : afterwards_);
    StartTimer();
}

void Countdown::Stay(std::string words) {
    until_ = 0;
    RemoveTimer();
    Write(words);
}

/// Never more than in the beginning, should the clock be set back meanwhile.
int64_t Countdown::Left() const { return std::min(until_ - engine::Clock::Now(), whole_); }

/// One that ran out unseen ends with the frame: who shows it again gets the chance to start it anew.
void Countdown::OnEnable() {
    if (until_ > engine::Clock::Now()) Tick();
    StartTimer();
}

/// It ends before the moment when the clock was set back; then another takes over.
void Countdown::StartTimer() {
    RemoveTimer();
    if (!until_ || !IsActive() || !GameModule::Timer) return;
    const float seconds = float(Left()) / engine::Clock::second;
    timerId = GameModule::Timer->AddTimer(std::max(seconds, 0.f), {this, [this](float) { Tick(); }},
                                          {this, &Countdown::StartTimer});
}

void Countdown::RemoveTimer() {
    if (const int running = std::exchange(timerId, 0); running && GameModule::Timer)
        GameModule::Timer->RemoveTimer(running);
}

void Countdown::Tick() {
    const int64_t left = Left();
    if (left <= 0) {
        Stay(afterwards_);
        ended();
    } else if (left / engine::Clock::second != shown_) {
        shown_ = left / engine::Clock::second;
        Write(format_(left));
    }
}

void Countdown::Write(const std::string& words) {
    if (!text) text = Get<engine::Label>();
    if (text) text->text = words;
}
