/*
 * Offers the skill enhanced at the current level, plain or stronger for a video. The manager
 * removes the offer when the table has no such skill; a click on either card sets the skill
 * manager's flag and hides them all.
 */
#include "game/events/season_battle/SeasonCards.h"

#include "engine/Engine.h"
#include "engine/ui/CanvasGroup.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"

using namespace engine;

REGISTER(SeasonCard)
REGISTER(SeasonCardManager)

namespace {
const SeasonSkillData* EnhancedSkill() {
    const SeasonSkillDB& table = *SeasonLevelGameManager::Instance()->skillManager->seasonSkillDB;
    return table.EnhancedAt(SeasonLevelGameManager::Model().passedLevel);
}
}  // namespace

void SeasonCard::Init() {
    const SeasonSkillData* skill = EnhancedSkill();
    if (!skill) return;
    skillImg->sprite = skill->skillImg;
    skillImg->SetNativeSize();
    skillNameText->SetKey(skill->skillName);
    skillInfoText->SetKey(isAd ? skill->adSkillEffectInfo : skill->skillEffectInfo);
    if (isAd) Tween::Fade(lightImg, 0).Over(0.8f).Ease(Ease::OutSine).Loops(-1, true);
}

void SeasonCard::OnCardClick() {
    const Ref<SeasonLevelGameManager> duel = SeasonLevelGameManager::Instance();
    // The skill manager is captured by itself and checked on the call, since the video may end
    // after the battle is gone.
    const auto strengthen = [skills = duel->skillManager] {
        if (!skills) return;
        skills->isWatchedAd = true;
        // The skills are set up again so that they take the new flag into account.
        skills->Init();
    };
    if (isAd)
        GameModule::Ads->ShowReward(AdsRewardType::SeasonLevelCard, strengthen, true);
    else
        duel->skillManager->isWatchedAd = false;
    // Reached without waiting for the video's result.
    duel->seasonCardManager->Hide();
}

void SeasonCardManager::Begin() {
    if (!EnhancedSkill()) return SetActive(false);
    for (const auto& card : cards) card->Init();
}

void SeasonCardManager::Hide() {
    const Ref<CanvasGroup> group = Get<CanvasGroup>();
    // Blocks further clicks during the half second in which the cards drop and fade.
    group->interactable = false;
    for (const auto& card : cards)
        Tween::MoveAnchored(card, {card->GetObject().AnchoredPosition().x, -1000}).Over(0.5f);
    Tween::Fade(group, 0).Over(0.5f).OnComplete([this] { SetActive(false); });
}
