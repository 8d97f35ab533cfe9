// Texts in capitals, in every script that has them: "straße" gives "STRASSE".
#pragma once
#include "engine/core/base.h"

Text upperCase(std::string_view text);
