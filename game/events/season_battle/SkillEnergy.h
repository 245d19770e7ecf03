/*
 * Declares a row of marks and the version of it that follows one colour's charges through
 * SkillManager's event.
 */
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"
#include "engine/core/Tween.h"
#include "game/shared/match3/ChipType.h"

/// A row of marks that fills up.
class BulletEnergy : public engine::Component {
    FIELDS(BulletEnergy, engine::Component, fills, ClearAllFills, AddOneFills)
public:
    // Lit from the front, so their order here is the order of filling.
    std::vector<engine::Ref<engine::Object>> fills;

    void ClearAllFills();
    void AddOneFills();
};

/// The charges of a colour's skill.
class SkillEnergy : public BulletEnergy {
    FIELDS(SkillEnergy, BulletEnergy, color)
public:
    QzMatch3::ItemColor color{};

    void UpdateSkillFillUI(QzMatch3::ItemColor changed, int count);

    void Begin() override;
    void Update() override;

private:
    // Kept so that the next charge can finish it early.
    engine::Tween pulse_;
};
