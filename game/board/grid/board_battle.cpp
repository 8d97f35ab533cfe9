// The functions of Board that read BattlePack and BattleData.
#include "game/battle/battle_send_server_data.h"
#include "game/board/grid/board.h"

void Board::Initialize(const Ptr<BattlePack>& pack, const Settings& settings, ChainHandler sendChainAction) {
  Initialize(pack->battle_data->Board, static_cast<AnomalyType>(pack->anomaly), settings, std::move(sendChainAction));
}

void Board::SetArtifact(const BattleData& battleData, ArtifactType type) {
  if (type != ArtifactType::cornucopia) return;

  // With the artifact "cornucopia", golden soft blocks contain coins.
  _goldCoins = battleData.gold_coins;
  PoolOf(_settings.destroyGoldPrefab).WithInitialSize(2);
}
