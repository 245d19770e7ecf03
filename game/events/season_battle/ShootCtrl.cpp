#include "game/events/season_battle/ShootCtrl.h"

REGISTER(ShootCtrl)
