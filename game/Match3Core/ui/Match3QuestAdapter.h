#pragma once
#include <map>

#include "engine/core/Fields.h"
#include "game/Match3Core/element/Match3GameFinishInfo.h"
#include "game/Match3Core/runtime/Messages.h"
#include "game/shared/match3/QuestCollectData.h"

namespace Match3Core {

/// Counts what is removed in a level and tells the quests when it was won. Stands beside Match3Entry.
class Match3QuestAdapter : public engine::Component {
    FIELDS(Match3QuestAdapter, engine::Component)
public:
    static QuestCollectData ConvertToQuestCollectData(const std::map<int, int>& collectedElements);
    static void TellQuests(const std::map<int, int>& collectedElements);
    const std::map<int, int>& Collected() const { return collectedElements; }

    void Awake() override;

private:
    void OnQuestCollect(MatchRemoveInfo removed);
    void OnGameEnd(Match3GameFinishInfo info);
    std::map<int, int> collectedElements;  // by piece code
};

}  // namespace Match3Core
