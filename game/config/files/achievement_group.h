// The groups of achievements. Each has a tab in the list of achievements.
#pragma once
#include "engine/core/enum.h"

ENUM(AchievementGroupType, battle, hero, map, shop, other);
