// Spans of time are counted in seconds.
#pragma once

constexpr int secondsOfMinute = 60, secondsOfHour = 60 * secondsOfMinute, secondsOfDay = 24 * secondsOfHour;
