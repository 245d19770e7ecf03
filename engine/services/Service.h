#pragma once
#include <functional>
#include <memory>
#include <vector>

namespace engine {

/// Something outside the game that answers when it likes. Two rules keep it from disturbing or stopping the game: an
/// answer always comes on a later frame, and an answer that does not come in time becomes a failure.
class Service {
public:
    Service() = default;
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;
    virtual ~Service() = default;

    /// Once a frame, with the real time that has passed.
    virtual void Update(float seconds);

protected:
    /// Runs the action after this time, never within the current frame.
    void After(float seconds, std::function<void()> action);
    /// An error in what an answer leads to ends that, and neither the game nor the other answers.
    static void Guarded(const std::function<void()>& answer);

    /// The answer to hand to the outside: it passes on the first result only, and `failure` when the time is up.
    template <class Result>
    std::function<void(Result)> Within(float seconds, Result failure, std::function<void(Result)> answer) {
        auto waiting = std::make_shared<std::function<void(Result)>>(std::move(answer));
        const auto once = [waiting](Result result) {
            if (auto reply = std::exchange(*waiting, nullptr)) reply(std::move(result));
        };
        After(seconds, [once, failure = std::move(failure)] { once(failure); });
        return once;
    }

private:
    struct Timed {
        float secondsLeft;
        std::function<void()> action;
    };
    std::vector<Timed> later_;
};

}  // namespace engine
