// What journeys and tests can ask of the game beyond touching it: "do offline", "do open Prefabs/Dev/TooltipTest".
#pragma once

void OfferDeeds();
// The phone on which a journey begins: its owner has consented.
void SettleDevice();
