// What depends on human languages, beside drawing them.
#pragma once
#include "engine/core/base.h"

// In capitals, in every script that has them: "straße" gives "STRASSE".
Text upperCase(std::string_view text);

// The English name of the language that the device is set to: "German"; empty when it isn't known.
Text systemLanguage();
