#include "game/events/spin/spin_answers.h"

DESCRIBE(SpinsLootDynamic);
DESCRIBE(SpinPack);
DESCRIBE(SpinDoSpinPost);
DESCRIBE(SpinDoSpinPack);
DESCRIBE(SpinClaimPack);
