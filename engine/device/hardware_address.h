// The address that a network card was made with.
#pragma once
#include "engine/core/base.h"

// "0A1B2C3D4E5F", of the first cable network that is up among those that the system describes in this folder; else
// empty.
Text hardwareAddress(const Text& networks = "/sys/class/net");
