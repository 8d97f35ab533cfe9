// The hardware (MAC) address of this machine.
#pragma once
#include "engine/core/base.h"

// Returns the address of the first wired network card that is connected, as "0A1B2C3D4E5F". Empty if there is none.
// `networks` is the folder in which the system describes its network cards.
Text hardwareAddress(const Text& networks = "/sys/class/net");
