// The groups of achievements.
#pragma once
#include "engine/core/enum.h"

ENUM(AchievementGroupType, battle, hero, map, shop, other);
