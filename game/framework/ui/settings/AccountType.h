#pragma once
#include "engine/core/Enum.h"

ENUM(AccountType, int, Google, Apple)
