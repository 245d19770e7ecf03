// Unused: the charges of the duel's guns are counted by SkillManager.
#pragma once
#include "engine/render/Material.h"
#include "engine/ui/Image.h"
#include "game/events/season_battle/combat/PoolManager.h"
#include "game/events/season_battle/SkillEnergy.h"

/// Describes bullets that each have an energy of their own. Scenes may hold it.
class ShootCtrl : public engine::Component {
public:
    struct Bullet {
        FIELDS(Bullet, engine::Record, color, damage, maxEnergy, currentEnergy, energyProgressBarFill, mat, skillEnergy)
        QzMatch3::ItemColor color{};
        int damage = 0, maxEnergy = 0, currentEnergy = 0;
        engine::Ref<engine::Image> energyProgressBarFill;
        engine::Ref<engine::Material> mat;
        engine::Ref<SkillEnergy> skillEnergy;

        int Damage() const { return damage; }
        int MaxEnergy() const { return maxEnergy; }
    };
    FIELDS(ShootCtrl, engine::Component, bullets, bulletPoolManager)

    std::vector<Bullet> bullets;
    engine::Ref<DesertCar::PoolManager> bulletPoolManager;
};
