#include "engine/render/Billboard.h"

REGISTER(engine::Billboard)
