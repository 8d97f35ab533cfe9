// What journeys and tests can ask of the game beyond touching it: "do offline", "do open Prefabs/Dev/TooltipTest".
#pragma once
#include "engine/core/base.h"

void OfferCustomSteps();
// The phone on which a journey begins: its owner has consented, and can choose the test language.
void SettleDevice();
void SetDevice(const Text& state);         // "ads none", "consent de" …; throws for one that there isn't
// As if the player had chosen it in the settings.
void ChooseLanguage(const Text& key);
