#include "engine/render/Material.h"
#include "engine/ui/Image.h"
#include "game/events/season_battle/combat/PoolManager.h"
#include "game/events/season_battle/SkillEnergy.h"

using namespace engine;

/// Describes bullets that each have an energy of their own. Scenes may hold it; the duel counts by skills instead.
class ShootCtrl : public Component {
public:
    struct Bullet {
        FIELDS(Bullet, Record, color, damage, maxEnergy, currentEnergy, energyProgressBarFill, mat, skillEnergy)
        QzMatch3::ItemColor color{};
        int damage = 0, maxEnergy = 0, currentEnergy = 0;
        Ref<Image> energyProgressBarFill;
        Ref<Material> mat;
        Ref<SkillEnergy> skillEnergy;

        int Damage() const { return damage; }
        int MaxEnergy() const { return maxEnergy; }
    };
    FIELDS(ShootCtrl, Component, bullets, bulletPoolManager)

    std::vector<Bullet> bullets;
    Ref<DesertCar::PoolManager> bulletPoolManager;
};
REGISTER(ShootCtrl)
