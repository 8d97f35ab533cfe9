// Reports one battle to analytics: the start and the end of the battle and of each fight in it, and what the
// player has used and won. In the names, a "level" is the whole battle and a "stage" the fight against one
// opponent.
//
// Some functions send a report at once. Others only add to the numbers that the next report contains, so call
// them first:
//
//   report.StatLevelStart();                        // the battle begins
//   report.StatStageStart();                        // the first opponent enters
//   report.AddChain(figures);
//   report.StatStageFinish(0, BattleResult::win);   // the first opponent is beaten
//   …                                               // StatStageStart for the next opponent, and so on
//   report.AddWinCoins(win);
//   report.MapProgress(BattleResult::win);          // the battle is over
//   report.StatLevelFinish(BattleResult::win);
//   report.StatResultWindow();                      // the player has closed the victory panel
#pragma once
#include "game/battle/battle_send_server_data.h"

class BattleReport {
 public:
  BattleReport() = default;
  explicit BattleReport(Ptr<BattlePack> pack) : _pack(std::move(pack)) {}

  // ---- These functions send a report at once.

  void StatLevelStart();
  void StatStageStart();                  // for the present opponent
  void StatStageFinish(int index, BattleResult result);
  void StatLevelFinish(BattleResult result);
  void StatResultWindow();
  // Reports whether the player has won a place on the map. Does nothing after a battle of another kind.
  void MapProgress(BattleResult result);
  // Reports how many coins the player has won: the difference between his coins now and at the start.
  static void EventWinCoins(uint64_t total, uint64_t atStart);

  // ---- These functions only add to the numbers of the next report.

  void AddChain(const List<FigureType>& figures);
  void AddSkill(FigureType gadget);
  void AddExpense(uint64_t price);        // in rubies or coins, which these reports add up to one sum
  void AddRevive();                       // for each revival that the player has paid for in any way
  void AddWinCoins(const BattleArr& win);
  // The awards of a victory are listed in two reports: one at the end of the battle, and one when the player has
  // closed the victory panel.
  void AddAwards(const List<Ptr<AwardItem>>& atBattleEnd, const List<Ptr<AwardItem>>& afterPanel);
  void AddAdsCoins(uint64_t coins);

  // ---- These functions do both: they report a payment at once, and add to the numbers of the next report.

  void AddBooster(BoosterType type, uint64_t price, BoosterUseType useType);
  // Reports only the payment, so also call AddRevive(). `rubies` is ignored if the player has paid in another way.
  void PayRevive(ResourceType paidWith, uint64_t rubies);

 private:
  // Changes the numbers for the present fight, and those for the whole battle, by calling `change` for both.
  template <class Change>
  void ForStageAndLevel(const Change& change);
  // Stores in `record` what kind of battle this is, its number, and from which screen the player has started it.
  template <class Record>
  void SetLevelType(Record& record) const;

  Ptr<BattlePack> _pack;
};
