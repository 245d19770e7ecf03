#pragma once

namespace engine {

/// How the main loop of a game with a window runs.
class Pace {
public:
    static Pace& Current();

    int frameRate = 60;            // at most; 0 or less: as fast as drawing allows
    bool runsInBackground = true;  // false: no frames while the application is paused
    bool isInBackground = false;

    bool IsScreenKeptOn() const { return keepsScreenOn_; }
    void KeepScreenOn(bool on);

private:
    bool keepsScreenOn_ = false;
};

}  // namespace engine
