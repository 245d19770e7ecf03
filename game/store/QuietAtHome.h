#pragma once

/// The player looks at the garage and nothing lies over it, so a reward may be shown unasked.
bool IsQuietAtHome();
