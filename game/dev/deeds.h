// What journeys and tests can ask of the game beyond touching it: "do offline", "do open Prefabs/Dev/TooltipTest".
#pragma once

void OfferDeeds();
