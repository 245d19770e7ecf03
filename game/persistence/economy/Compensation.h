#pragma once

/// Thanks players who come from an earlier version, once they have passed their first stages.
class Compensation {
public:
    /// Grants the rewards and queues the panel that shows them; nothing for everybody else, or a second time.
    static void GrantOnce();
};
