// The hardware (MAC) address of this machine, by which the machine can be recognised.
#pragma once
#include "engine/core/base.h"

// Returns the address of the first network card that is connected by a cable, such as "0A1B2C3D4E5F", or an empty
// text if there is none. `cardsFolder` holds a folder for each network card, in which the system describes the card.
Text hardwareAddress(const Text& cardsFolder = "/sys/class/net");
