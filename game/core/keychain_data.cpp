/*
 * Holds the DESCRIBE line that accompanies the RECORD declaration in the header.
 */
#include "game/core/keychain_data.h"

DESCRIBE(KeychainData);
