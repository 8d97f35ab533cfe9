// The hardware (MAC) address of this machine, by which the machine can be recognised.
#pragma once
#include "engine/core/base.h"

// Returns the address of the first wired network card that is connected, as "0A1B2C3D4E5F". Empty if there is
// none. The system has a folder for each network card, in `cardsFolder`.
Text hardwareAddress(const Text& cardsFolder = "/sys/class/net");
