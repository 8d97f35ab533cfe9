// Copies the answer to a change of the player's name into the player's state. `nick` is the new name.
#pragma once
#include "game/settings/nick_answers.h"

struct MainPack;

void SetFromChangeNick(MainPack& main, const ChangeNickPack& answer, const Text& nick);
