// Reads every clip, controller and particle effect that ships with the game and tells what is wrong with them, each with its
// file: wrong JSON, unknown members, sprites, states and parameters, operations that no component has.
#pragma once
#include "engine/core/base.h"

List<Text> checkClips();
