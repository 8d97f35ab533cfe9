// Lets the player's state look things up in the configuration and light the red dots of new items. Done at start-up.
#pragma once

void ConnectPackToSettings();
