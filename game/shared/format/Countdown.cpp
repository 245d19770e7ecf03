#include "game/shared/format/Countdown.h"

REGISTER(Countdown)

void Countdown::Awake() {
    if (!text) text = Get<engine::Label>();
}

void Countdown::Run(int64_t until, std::string afterwards, Format format) {
    until_ = until;
    afterwards_ = std::move(afterwards);
    format_ = format;
    shown_ = -1;
    const int64_t left = until - engine::Clock::Now();
    Write(left > 0 ? format(left) : afterwards_);
}

void Countdown::Stay(std::string words) {
    until_ = 0;
    Write(words);
}

/// One that ran out unseen ends with the frame: who shows it again gets the chance to start it anew.
void Countdown::OnEnable() {
    if (until_ > engine::Clock::Now()) Update();
}

void Countdown::Update() {
    if (!until_) return;
    const int64_t left = until_ - engine::Clock::Now();
    if (left <= 0) {
        until_ = 0;
        Write(afterwards_);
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
