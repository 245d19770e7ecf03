#include "game/Match3Core/ui/Match3QuestAdapter.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/Match3Core/runtime/ElementType.h"
#include "game/Match3Core/ui/Match3Entry.h"

namespace Match3Core {

REGISTER(Match3QuestAdapter)

using QzMatch3::ChipType;
using QzMatch3::ItemColor;

void Match3QuestAdapter::Awake() {
    const engine::Ref<Match3Entry> entry = Get<Match3Entry>();
    entry->OnGameStart.Add(this, [this] { collectedElements.clear(); });
    entry->OnGameEnd.Add(this, &Match3QuestAdapter::OnGameEnd);
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::MatchTrigger, this, [this](MatchRemoveInfo gone) {
        if (gone.matchType < ElementType::FlyBomb) OnQuestCollect(gone);  // special pieces count when they go off
    });
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::BombTrigger, this,
                                              &Match3QuestAdapter::OnQuestCollect);
}

void Match3QuestAdapter::OnQuestCollect(MatchRemoveInfo removed) {
    collectedElements[removed.matchType] += removed.matchNum;
}

void Match3QuestAdapter::OnGameEnd(Match3GameFinishInfo info) {
    if (info.isWin) TellQuests(collectedElements);
}

void Match3QuestAdapter::TellQuests(const std::map<int, int>& collectedElements) {
    GameModule::Event->FireNow(
        QuestEventArgs::Create(std::make_shared<const QuestCollectData>(ConvertToQuestCollectData(collectedElements))));
}

QuestCollectData Match3QuestAdapter::ConvertToQuestCollectData(const std::map<int, int>& collectedElements) {
    static const std::map<int, std::pair<ChipType, ItemColor>> names{
        {ElementType::Standard_0, {ChipType::Chip, ItemColor::Green}},
        {ElementType::Standard_1, {ChipType::Chip, ItemColor::Gray}},
        {ElementType::Standard_2, {ChipType::Chip, ItemColor::Blue}},
        {ElementType::Standard_3, {ChipType::Chip, ItemColor::Purple}},
        {ElementType::Standard_4, {ChipType::Chip, ItemColor::Red}},
        {ElementType::Standard_5, {ChipType::Chip, ItemColor::Yellow}},
        {ElementType::Standard_6, {ChipType::Chip, ItemColor::Orange}},
        {ElementType::FlyBomb, {ChipType::SeekingMissle, ItemColor::Unknown}},
        {ElementType::HorizontalBomb, {ChipType::HorizontalRocket, ItemColor::Unknown}},
        {ElementType::VerticalBomb, {ChipType::VerticalRocket, ItemColor::Unknown}},
        {ElementType::AreaBomb, {ChipType::Bomb, ItemColor::Unknown}},
        {ElementType::ColorBomb, {ChipType::Bomb, ItemColor::Unknown}},
    };
    QuestCollectData collected;
    for (const auto& [piece, count] : collectedElements)
        if (const auto name = names.find(piece); name != names.end())
            collected.Add({count, name->second.second, name->second.first});
    return collected;
}

}  // namespace Match3Core
