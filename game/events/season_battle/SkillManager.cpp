#include "game/events/season_battle/SkillManager.h"

#include "engine/Engine.h"
#include "game/persistence/config/ConfigAsset.h"

using QzMatch3::ItemColor;

REGISTER(SkillManager)
REGISTER(SkillEnergy)

const SeasonSkillDB& SeasonSkillDB::instance() { return *ConfigAsset<SeasonSkillDB>("SeasonSkillDB"); }

const SeasonSkillData* SeasonSkillDB::EnhancedAt(int passedLevel) const {
    for (const SeasonSkillData& row : seasonSkillData)
        if (row.skillEnhancementLevelNum == passedLevel) return &row;
    return nullptr;
}

void SkillManager::Init(int passedLevel, bool isWatchedAd) {
    skills.clear();
    for (const SeasonSkillData& row : SeasonSkillDB::instance().seasonSkillData)
        skills.push_back({row.color, row.skillEnhancementLevelNum != passedLevel ? row.initialXValue
                                     : isWatchedAd                               ? row.adXValue
                                                                                 : row.noAdXValue});
}

void SkillManager::OnPiece(const QuestCollectData::ChipItem& piece) {
    for (Skill& skill : skills) skill.currentNum = skill.currentLayerNum = 0;
    After(delay, [this, color = piece.itemColor] { AddSkillEnergy(color); });
}

void SkillManager::AddSkillEnergy(ItemColor color) {
    if (color == ItemColor::Purple) color = ItemColor::Yellow;
    const auto skill = std::find_if(skills.begin(), skills.end(), [&](const Skill& one) { return one.color == color; });
    if (skill == skills.end()) return;
    OnSkillNumChanged(color, ++skill->currentNum);
    if (skill->currentNum < chargesOfTrigger) return;
    skill->currentNum -= chargesOfTrigger;
    SkillTrigger(*skill);
}

void SkillManager::SkillTrigger(Skill& skill) {
    const int x = skill.currentXValue;
    BulletType bullet{skill.color, x};
    if (skill.color == ItemColor::Red)
        bullet.damage = ++skill.currentLayerNum < x ? 2 : 4;
    else if (skill.color == ItemColor::Yellow && x != 3)
        bullet.damage = x + ++skill.currentLayerNum;
    else if (skill.color == ItemColor::Green)
        heals(x);
    triggered(bullet);
}

void SkillEnergy::Awake() {
    Show(0);
    if (const auto skills = engine::FindFirst<SkillManager>(true))
        skills->OnSkillNumChanged.Add(this, &SkillEnergy::UpdateSkillFillUI);
}

void SkillEnergy::Show(int count) {
    for (int i = 0; i < int(fills.size()); ++i) fills[i]->SetActive(i < count);
}

void SkillEnergy::UpdateSkillFillUI(ItemColor changed, int count) {
    if (changed != color) return;
    Show(count);
    if (count < SkillManager::chargesOfTrigger) return;
    engine::Tween::KillAll(this, true);
    engine::Tween::Sequence()
        .Append(engine::Tween::Scale(this, 0.8f).Over(0.05f))
        .Call([this] { Show(0); })
        .Append(engine::Tween::Scale(this, 1).Over(0.05f));
}
