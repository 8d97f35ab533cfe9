#include "game/services/account/game_center_requests.h"

DESCRIBE(GameCenterCheckPost);
DESCRIBE(GameCenterCheckPack);
DESCRIBE(GameCenterPost);
DESCRIBE(GameCenterPack);

// For an account that belongs to nobody yet the server has nothing to tell.
Task<ServerRequest::Reaction> GameCenterCheckSendServerData::ErrorHandle(ErrorState errorState, Text json, int tries) {
  if (json == "[]" || json == "{}") co_return {make<GameCenterCheckPack>()};
  co_return co_await SendServerData::ErrorHandle(errorState, json, tries);
}
