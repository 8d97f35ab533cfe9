// Reads every clip, controller and particle effect of the game, built-in or to be downloaded, and tells what is wrong
// with them, each with its file: wrong JSON, unknown members, sprites, states and parameters, operations that no
// component has.
#pragma once
#include "engine/core/base.h"

List<Text> checkClips();
