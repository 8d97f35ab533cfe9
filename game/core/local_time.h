// The device's own date and time as saves write it.
#pragma once

// Seconds since 0001-01-01 00:00 on the device's local clock.
double LocalSeconds();
