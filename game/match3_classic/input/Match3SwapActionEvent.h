#pragma once
#include "game/framework/event/EventManager.h"

/// A drag on a classic board has asked for a swap, whatever comes of it.
struct Match3SwapActionEvent : EventArgs<Match3SwapActionEvent> {};
