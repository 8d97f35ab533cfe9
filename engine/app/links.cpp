/*
 * Passes non-empty addresses on to a replaceable function, by default SDL's opener.
 */
#include "engine/app/links.h"

#include <SDL.h>

#include "engine/core/log.h"

std::function<void(const Text&)> linkOpener = [](const Text& address) {
  // A failure is only logged, so callers of openLink() don't learn of it.
  if (SDL_OpenURL(address.c_str()) != 0) logWarning("no program opens " + address);
};

void openLink(const Text& address) {
  if (!address.empty()) linkOpener(address);
}
