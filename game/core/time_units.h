// Units of time in seconds.
#pragma once

constexpr int secondsOfMinute = 60;
constexpr int secondsOfHour = 60 * secondsOfMinute;
constexpr int secondsOfDay = 24 * secondsOfHour;
