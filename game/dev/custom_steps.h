// Adds steps to journeys (scripted runs of the game) that a player can't do by touching the screen, for example "do
// offline" or "do open Prefabs/Dev/TooltipTest". Call OfferCustomSteps() before the first journey. Tests can also
// call the other functions themselves.
#pragma once
#include "engine/core/base.h"

void OfferCustomSteps();
// Prepares the device for a journey: the player has given consent to analytics and adverts, and can choose the test
// language.
void SettleDevice();
// Changes how the services of the device behave, for example "ads none" or "consent de". Throws if the state is
// unknown.
void SetDevice(const Text& state);
// Saves the language as if the player had chosen it in the settings.
void ChooseLanguage(const Text& key);
