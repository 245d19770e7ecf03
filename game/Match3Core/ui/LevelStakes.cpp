#include "game/Match3Core/ui/LevelStakes.h"

#include "engine/core/Application.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/EnterGamePanel.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/EnergyManager.h"

namespace Match3Core {

engine::Event<LevelStakes&>& LevelStakes::Asked() {
    static engine::PerRun<engine::Event<LevelStakes&>> event;
    return *event;
}

LevelStakes LevelStakes::Now() {
    LevelStakes stakes;
    const Match3Logic* logic = Match3Logic::Instance();
    const bool costsLife = (!logic || logic->IsBegun()) && !EnergyManager::instance()->isFreeEnergy();
    if (costsLife) stakes.pictures.emplace_back("icon/heart_broken");
    if (UserDataManager::Instance()->GetIsComboing())
        stakes.pictures.push_back(
            fmt::format("ui/streak_{}", std::min(engine::Single<GlobalVariables>()->ComboNum(), 3)));
    constexpr const char* boosters[] = {"match3/AreaBomb", "match3/ColorBomb", "match3/VerticalBomb"};
    for (int slot = 0; slot < 3; ++slot)  // one that is free now is free at the next start too
        if (logic && logic->boosterUsageData[slot] && !EnterGamePanel::IsFree(slot))
            stakes.pictures.emplace_back(boosters[slot]);
    Asked()(stakes);
    stakes.isLifeOnly = costsLife && stakes.pictures.size() == 1;
    return stakes;
}

}  // namespace Match3Core
