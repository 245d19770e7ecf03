#pragma once

namespace engine {

/// How the main loop of a game with a window runs.
class Pace {
public:
    static Pace& Current();

    int frameRate = 60;            // 0 or less: as fast as drawing allows
    bool runsInBackground = true;  // false: no frames while the application is paused
    bool isInBackground = false;

    struct Beat {
        int refreshes = 1;  // of the screen to each frame
        float atLeast = 0;  // seconds that a frame lasts even where drawing does not wait for the screen
    };
    /// Drawing waits for the screen, and that alone keeps the beat: the main loop, which cannot tell when the screen is
    /// due, leaves it some room. A screen that shows no multiple of the frame rate is a little faster.
    Beat On(int refreshRate) const;

    bool IsScreenKeptOn() const { return keepsScreenOn_; }
    void KeepScreenOn(bool on);

private:
    bool keepsScreenOn_ = false;
};

}  // namespace engine
