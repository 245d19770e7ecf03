// Unused: the charges of the duel's guns are counted by SkillManager.
#include "game/events/season_battle/ShootCtrl.h"

REGISTER(ShootCtrl)
