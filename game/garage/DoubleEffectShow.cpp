#include "game/garage/DoubleEffectShow.h"

#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/shared/QzUtil.h"

REGISTER(DoubleEffectShow)

using namespace engine;

static bool Glows() {
    return PlayerInventory::instance()->HasTimedDoubleReward() ||
           Single<Match3Core::GlobalVariables>()->ComboNum() >= 3;
}

void DoubleEffectShow::Init() {
    const std::array playBtns{playBtnNormal, playBtnHard, playBtnNightmare};
    const std::array effects{effectNormal, effectHard, effectNightmare};
    const auto level = Match3Core::LevelFile::Load(Match3Core::UserDataManager::Instance()->GetProgress());
    const size_t hard = level ? size_t(std::clamp(level->hard, 0, 2)) : 0;
    glows_ = Glows();
    for (size_t i = 0; i < playBtns.size(); ++i) {
        QzUtil::SetActive(playBtns[i], i == hard);
        QzUtil::SetActive(effects[i], i == hard && glows_);
    }
}

/// The time of double rewards may end while the player stands here.
void DoubleEffectShow::Update() {
    if (glows_ != Glows()) Init();
}
