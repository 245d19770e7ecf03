#include "game/match3_classic/screen/PreGameDialog.h"

#include "engine/Engine.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/views/ClassicLooks.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(PreGameDialogBoosterPrefab)
REGISTER(PreGameDialog)

void PreGameDialogBoosterPrefab::Init(BoosterType shown) {
    type = shown;
    active = false;
    if (const auto* definition = BoostersDB::instance().GetBoosterDefinition(type))
        picture->sprite = Assets::Get<Sprite>(definition->picture);
    Refresh();
}

void PreGameDialogBoosterPrefab::Refresh() {
    const PlayerInventory& inventory = *PlayerInventory::instance();
    const bool isTimed = inventory.HasTimedBooster(type), isOwned = inventory.OwnedCount(type) > 0;
    QzUtil::ChangeText(count, inventory.OwnedCount(type));
    QzUtil::SetActive(owned, !isTimed && isOwned && !active);
    QzUtil::SetActive(forSale, !isTimed && !isOwned);
    QzUtil::SetActive(chosen, isTimed || active);
    QzUtil::SetActive(timed, isTimed);
}

void PreGameDialogBoosterPrefab::ButtonCallback_OnClick() {
    if (PlayerInventory::instance()->HasTimedBooster(type)) return;  // it comes by itself
    QzSoundSystem::Play(SFXType::ButtonPress);
    if (PlayerInventory::instance()->OwnedCount(type) > 0) {
        active = !active;
        return Refresh();
    }
    const auto* definition = BoostersDB::instance().GetBoosterDefinition(type);
    const auto dialog = FindFirst<BuyBoosterDialog>(true);
    if (definition && dialog)
        dialog->Show(*definition, [self = Ref<PreGameDialogBoosterPrefab>(this)] {
            if (self) self->Refresh();
        });
}

std::vector<GoalConfig> PreGameDialog::GoalsOf(const std::vector<const LevelDefinition*>& levels) {
    std::vector<GoalConfig> all;
    for (const LevelDefinition* level : levels)
        for (GoalConfig goal : level->goals.goals) {
            if (goal.isCollectAllPresentAtStart()) goal.collectCount = level->CountChips(goal.chipType);
            const auto known =
                std::find_if(all.begin(), all.end(), [&](const GoalConfig& one) { return one.IsCompatible(goal); });
            if (known == all.end())
                all.push_back(goal);
            else
                known->collectCount += goal.collectCount;
        }
    return all;
}

void PreGameDialog::Show(const Match3StagesDB::Stage& stage, std::function<void()> onHide,
                         std::function<void(Match3GameParams)> onStart) {
    stage_ = &stage;
    onHide_ = std::move(onHide);
    onStart_ = std::move(onStart);
    title->text = fmt::format("{} {}", Label::Translator() ? Label::Translator()("Level") : "Level",
                              Match3StagesDB::instance()->passedStages() + 1);
    QzUtil::SetActive(doubleReward, PlayerInventory::instance()->HasTimedDoubleReward());
    for (size_t i = 0; i < difficulties.size(); ++i) QzUtil::SetActive(difficulties[i], i == size_t(stage.difficulty));

    std::vector<const LevelDefinition*> levels;
    for (const auto& reference : stage.allLevelReferences())
        if (const auto* level = LevelDB::NamedInstance(reference.levelDBName)->Get(reference.levelName))
            levels.push_back(level);
    goalCells_.Reset(goals->Children().front());
    boosterTiles_.Reset(boosters->Children().front());
    for (const GoalConfig& one : GoalsOf(levels)) {
        const Ref<Object> cell = goalCells_.Next();
        cell->Find("Icon")->Get<Image>()->sprite = ClassicLooks::Get().PictureOf({one.chipType, one.itemColor, 1});
        cell->Find("Amount")->Get<Label>()->text = std::to_string(one.collectCount);
    }
    usedBoosters_.clear();
    for (const BoosterConfig& offered : Match3StagesDB::instance()->defaultBoosters) {
        if (std::find(stage.forbittenBoosters.begin(), stage.forbittenBoosters.end(), offered.boosterType) !=
            stage.forbittenBoosters.end())
            continue;
        usedBoosters_.push_back(boosterTiles_.Next<PreGameDialogBoosterPrefab>());
        usedBoosters_.back()->Init(offered.boosterType);
    }
    Open();
}

void PreGameDialog::ButtonCallback_OnPlayButtonClicked() {
    Close();
    Match3GameParams params{.stage = stage_};
    for (const auto& booster : usedBoosters_)
        if (booster->active && PlayerInventory::instance()->OwnedCount(booster->type) > 0)
            params.activeBoosters.push_back({booster->type});
    params.boughtBoosters = params.activeBoosters;
    QzSoundSystem::Play(SFXType::ButtonPress);
    ProductAnalyticsTrack::ProgressStart(stage_->index + 1);
    if (onStart_) onStart_(std::move(params));
}

void PreGameDialog::ButtonCallback_Hide() {
    QzSoundSystem::Play(SFXType::CancelPress);
    Close();
    QzUtil::Call(onHide_);
}

}  // namespace QzMatch3
