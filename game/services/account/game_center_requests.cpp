#include "game/services/account/game_center_requests.h"

DESCRIBE(GameCenterCheckPost);
DESCRIBE(GameCenterCheckPack);
DESCRIBE(GameCenterPost);
DESCRIBE(GameCenterPack);

// An empty answer isn't an error: it means that the account isn't linked to any player yet.
Task<ServerRequest::Reaction> GameCenterCheckSendServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  if (json == "[]" || json == "{}") co_return {make<GameCenterCheckPack>()};
  co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
}
