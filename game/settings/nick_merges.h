// Merges the answer to a change of the player's name into his state.
#pragma once
#include "game/settings/nick_answers.h"

struct MainPack;

void SetFromChangeNick(MainPack& main, const ChangeNickPack& answer, const Text& nick);
