/*
 * Holds the single program-wide instance of each event that the header only declares.
 */
#include "game/net/server_hooks.h"

Action<> ServerHooks::ShowMaintenance;
Action<> ServerHooks::PartyExpired;
Action<> ServerHooks::AnswerIsLost;
Action<ReceiveData&> ServerHooks::AddOffers;
Action<> ServerHooks::RemoveOffers;
Action<> ServerHooks::StateIsOld;
