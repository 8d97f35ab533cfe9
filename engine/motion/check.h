// Checks all animation data for mistakes. Tests call it.
#pragma once
#include "engine/core/base.h"

// Reads every clip, controller and particle effect, built-in or downloadable. Returns what is wrong
// with them, each with its file: broken JSON, unknown members, and names of sprites, states, parameters
// or operations that don't exist.
List<Text> checkClips();
