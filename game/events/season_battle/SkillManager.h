#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/render/Sprite.h"
#include "game/match3_classic/game/Match3SeasonEventArg.h"

/// A skill of the duel: pieces of its colour charge it.
struct SeasonSkillData {
    FIELDS(SeasonSkillData, engine::Record, color, skillName, skillImg, skillEffectInfo, adSkillEffectInfo,
           initialXValue, noAdXValue, adXValue, initialDamageValue, skillEnhancementLevelNum)
    QzMatch3::ItemColor color{};
    std::string skillName;
    engine::Ref<engine::Sprite> skillImg;
    std::string skillEffectInfo, adSkillEffectInfo;  // on its card, without and with a video
    int initialXValue = 1;                           // how strong it is
    int noAdXValue = 1, adXValue = 1;                // and in the battle in which it is enhanced
    int initialDamageValue = 0;                      // a note of the designers
    int skillEnhancementLevelNum = -1;               // after so many won battles
};

/// "config/SeasonSkillDB.json".
struct SeasonSkillDB : engine::Asset {
    FIELDS(SeasonSkillDB, engine::Record, seasonSkillData)
    std::vector<SeasonSkillData> seasonSkillData;

    /// The one that is enhanced after so many won battles, or null.
    const SeasonSkillData* EnhancedAt(int passedLevel) const;
};

struct Skill {
    QzMatch3::ItemColor color{};
    int currentNum = 0;  // charges towards the next trigger
    int currentXValue = 0;
    int currentLayerNum = 0;  // triggers since the last reset
};

/// Where the bar of a colour stands.
struct SkillUI {
    FIELDS(SkillUI, engine::Record, skillUIColor, skillUITransform)
    QzMatch3::ItemColor skillUIColor{};
    engine::Ref<engine::Object> skillUITransform;
};

/// Turns pieces that the board destroys into charges, and three charges of a colour into its skill.
class SkillManager : public engine::Component {
    FIELDS(SkillManager, engine::Component, seasonSkillDB, skillUIList, delay)
public:
    using ItemColor = QzMatch3::ItemColor;
    static constexpr int chargesOfTrigger = 3;

    bool isWatchedAd = false;
    engine::Ref<SeasonSkillDB> seasonSkillDB;
    std::vector<SkillUI> skillUIList;
    std::vector<Skill> skills;
    engine::Event<ItemColor, int> OnSkillNumChanged;
    float delay = 0.5f;  // between a piece and its charge

    /// Makes the skills anew, as strong as they are in this battle.
    void Init();
    /// What was gathered is lost. The bars keep their marks until their next charge.
    void ResetAllSkill();
    void WaitForAddSkillEnergy(Match3SeasonEventArg& e);
    void AddSkillEnergy(const QuestCollectData::ChipItem& chipItem);

    Skill* GetSkill(ItemColor color);  // null for a colour without one

    void Begin() override;
    void OnDisable() override;

    // --- the game itself calls none of these ---
    engine::Vec2 GetSkillPos(ItemColor color) const;

private:
    engine::Routine AddLater(QuestCollectData::ChipItem chipItem);
    void SkillTrigger(Skill& skill);
};
