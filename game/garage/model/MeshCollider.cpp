#include "game/garage/model/MeshCollider.h"

REGISTER(MeshCollider)
