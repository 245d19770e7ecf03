#pragma once
#include "game/framework/event/EventManager.h"
#include "game/shared/match3/QuestCollectData.h"

/// A piece has left a classic board: so many of its kind and colour were collected there by now.
struct Match3SeasonEventArg : EventArgs<Match3SeasonEventArg> {
    Match3SeasonEventArg(QuestCollectData::ChipItem item = {}) : chipItem(item) {}
    QuestCollectData::ChipItem chipItem;
};
