// What is on in the harbour, by the clock alone: visits on the map, events, duels, the season pass, the calendar.
#pragma once
