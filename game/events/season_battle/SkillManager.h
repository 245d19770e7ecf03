#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "game/shared/match3/QuestCollectData.h"

/// A skill of the duel: pieces of its colour charge it.
struct SeasonSkillData {
    FIELDS(SeasonSkillData, engine::Record, color, skillName, skillImg, skillEffectInfo, adSkillEffectInfo,
           initialXValue, noAdXValue, adXValue, skillEnhancementLevelNum)
    QzMatch3::ItemColor color{};
    std::string skillName, skillImg;
    std::string skillEffectInfo, adSkillEffectInfo;  // on its card, without and with a video
    int initialXValue = 1;                           // how strong it is
    int noAdXValue = 1, adXValue = 1;                // and in the battle in which it is enhanced
    int skillEnhancementLevelNum = -1;               // after so many won battles
};

/// "config/SeasonSkillDB.json".
struct SeasonSkillDB : engine::Asset {
    FIELDS(SeasonSkillDB, engine::Record, seasonSkillData)
    std::vector<SeasonSkillData> seasonSkillData;

    static const SeasonSkillDB& instance();
    /// The one that is enhanced after so many won battles, or null.
    const SeasonSkillData* EnhancedAt(int passedLevel) const;
};

struct BulletType {
    QzMatch3::ItemColor bulletColor{};
    int damage = 0;
};

/// Turns pieces that the board destroys into charges, and three charges of a colour into its skill.
class SkillManager : public engine::Component {
    FIELDS(SkillManager, engine::Component, delay)
public:
    using ItemColor = QzMatch3::ItemColor;
    static constexpr int chargesOfTrigger = 3;

    float delay = 0.5f;  // between a piece and its charge
    engine::Event<ItemColor, int> OnSkillNumChanged;
    engine::Event<BulletType> triggered;
    engine::Event<int> heals;

    void Init(int passedLevel, bool isWatchedAd);
    /// What was gathered before a piece is lost; the pieces of one move come together.
    void OnPiece(const QuestCollectData::ChipItem& piece);

private:
    struct Skill {
        ItemColor color;
        int currentXValue;
        int currentNum = 0, currentLayerNum = 0;  // charges, and triggers since the last reset
    };
    void AddSkillEnergy(ItemColor color);
    void SkillTrigger(Skill& skill);

    std::vector<Skill> skills;
};

/// The charges of a colour, as marks.
class SkillEnergy : public engine::Component {
    FIELDS(SkillEnergy, engine::Component, color, fills)
public:
    QzMatch3::ItemColor color{};
    std::vector<engine::Ref<engine::Object>> fills;

    void Awake() override;

private:
    void UpdateSkillFillUI(QzMatch3::ItemColor changed, int count);
    void Show(int count);
};
