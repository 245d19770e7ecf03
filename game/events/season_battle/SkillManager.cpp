/*
 * Counts charges for each colour and fires its skill at the third. An event starts a routine that
 * adds the charge after a delay, and a full set becomes a bullet for the gun, shaped by the
 * skill's strength and its triggers since the last reset. Strengths are fixed when Init builds the
 * skills from the database and the number of won battles.
 */
#include "game/events/season_battle/SkillManager.h"

#include "engine/Engine.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/framework/core/GameModule.h"

using namespace engine;
using QzMatch3::ItemColor;

REGISTER(SkillManager)

const SeasonSkillData* SeasonSkillDB::EnhancedAt(int passedLevel) const {
    const auto row = std::ranges::find(seasonSkillData, passedLevel, &SeasonSkillData::skillEnhancementLevelNum);
    return row == seasonSkillData.end() ? nullptr : &*row;
}

void SkillManager::Begin() {
    GameModule::Event->Subscribe(this, &SkillManager::WaitForAddSkillEnergy);
    isWatchedAd = false;
    Init();
}

void SkillManager::OnDisable() {
    if (GameModule::Event) GameModule::Event->Unsubscribe(this, &SkillManager::WaitForAddSkillEnergy);
    StopRoutines();
}

void SkillManager::Init() {
    const int passedLevel = SeasonLevelGameManager::Model().passedLevel;
    skills.clear();
    for (const SeasonSkillData& row : seasonSkillDB->seasonSkillData) {
        // With passedLevel 2, a row whose skillEnhancementLevelNum is 2 takes adXValue or
        // noAdXValue, and other rows keep initialXValue. A change of isWatchedAd therefore counts
        // only after another Init.
        const int enhanced = isWatchedAd ? row.adXValue : row.noAdXValue;
        skills.push_back({.color = row.color,
                          .currentXValue = row.skillEnhancementLevelNum == passedLevel ? enhanced : row.initialXValue});
    }
}

void SkillManager::ResetAllSkill() {
    for (Skill& skill : skills) skill.currentNum = skill.currentLayerNum = 0;
}

Skill* SkillManager::GetSkill(ItemColor color) {
    const auto skill = std::ranges::find(skills, color, &Skill::color);
    // Points into `skills`, so it must not be kept across Init, which rebuilds the vector.
    return skill == skills.end() ? nullptr : &*skill;
}

Vec2 SkillManager::GetSkillPos(ItemColor color) const {
    const auto bar = std::ranges::find(skillUIList, color, &SkillUI::skillUIColor);
    return bar == skillUIList.end() ? Vec2(0) : Vec2(bar->skillUITransform->Position());
}

void SkillManager::WaitForAddSkillEnergy(Match3SeasonEventArg& e) { Start(AddLater(e.chipItem)); }

// Takes the item by value, because the routine outlives the event that carried it.
Routine SkillManager::AddLater(QuestCollectData::ChipItem chipItem) {
    co_await Seconds(delay);
    AddSkillEnergy(chipItem);
}

void SkillManager::AddSkillEnergy(const QuestCollectData::ChipItem& chipItem) {
    // Purple pieces charge the yellow skill.
    Skill* skill = GetSkill(chipItem.itemColor == ItemColor::Purple ? ItemColor::Yellow : chipItem.itemColor);
    if (!skill) return;
    // Announced before the subtraction, so that listeners see the full count of 3 and not 0.
    OnSkillNumChanged(skill->color, ++skill->currentNum);
    if (skill->currentNum < chargesOfTrigger) return;
    skill->currentNum -= chargesOfTrigger;
    SkillTrigger(*skill);
}

void SkillManager::SkillTrigger(Skill& skill) {
    SeasonLevelGameManager& duel = *SeasonLevelGameManager::Instance();
    const int x = skill.currentXValue;
    BulletType bullet{skill.color, x};
    // Red with x = 3 deals 2, 2, then 4 from the third trigger on. Yellow with x = 2 deals 3, 4, 5
    // and so on, while with x = 3 it keeps the bullet's own damage. Green heals by x and still
    // fires its bullet.
    if (skill.color == ItemColor::Red)
        bullet.damage = ++skill.currentLayerNum < x ? 2 : 4;
    else if (skill.color == ItemColor::Green)
        duel.playerCarCtrl->Heal(x);
    else if (skill.color == ItemColor::Yellow && x != 3)
        bullet.damage = x + ++skill.currentLayerNum;
    duel.seasonCarGunCtrl->AddBullet(bullet);
}
