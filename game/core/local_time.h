// The date and time of the device in the form that saved files use.
#pragma once

// Returns the current date and time as seconds since 0001-01-01 00:00. Both times are in the device's time zone.
double LocalSeconds();
