// What analytics learns of one battle: its start and end, each fight in it, and what the player has used and won.
#pragma once
#include "game/battle/battle_send_server_data.h"

class BattleReport {
 public:
  BattleReport() = default;
  explicit BattleReport(Ptr<BattlePack> pack) : _pack(std::move(pack)) {}

  void StatLevelStart();
  void StatStageStart();                                   // against the opponent whose turn it is
  void StatStageFinish(int index, BattleResult result);
  void StatLevelFinish(BattleResult result);
  void StatResultWindow();
  void MapProgress(BattleResult result);                   // nothing unless it was for a place of the map

  void AddChain(const List<FigureType>& figures);
  void AddSkill(FigureType gadget);
  void AddBooster(BoosterType type, uint64_t price, BoosterUseType useType);
  void SpendRuby(uint64_t count);
  void PayRevive(ResourceType paidWith, uint64_t rubies);
  void AddRevive();

  void AddWinCoins(const BattleArr& win);
  void AddAwards(const List<Ptr<AwardItem>>& ofLevel, const List<Ptr<AwardItem>>& ofWindow);
  void AddAdsCoins(uint64_t coins);
  static void EventWinCoins(uint64_t total, uint64_t atStart);

 private:
  template <class Change>
  void Count(const Change& change);                        // for the fight and for the whole battle
  template <class Record>
  void Name(Record& record) const;

  Ptr<BattlePack> _pack;
};
