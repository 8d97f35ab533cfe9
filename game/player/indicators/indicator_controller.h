// The red dots: signals that features switch, groups of signals for the dots of the main navigation, and the rules that
// work out most of the signals from the player's state.
#pragma once
#include "game/core/enums.h"
#include "game/core/signal_bus.h"
#include "game/core/singleton.h"
#include "game/core/singleton_component.h"
#include "game/player/indicators/indicator_signals.h"

class IndicatorComponent;
struct TimeActivity;

// The groups, each with a dot in the main navigation. Their names are stored and sent by the server.
ENUM(IndicatorMainType,
     none, shop, achievements, talents, quests, map, hero, home, tops, arena, quests_arena, clans, clans_msg, quests_clans,
     skin_barbarian, skin_amazonian);

class IndicatorController : public Singleton<IndicatorController> {
 public:
  // Whether a feature is open to the player; each feature sets its own. Until then there is none.
  struct Available {
    std::function<bool()> Events, Calendar, Tower, Duels;
  };
  static Available IsAvailable;

  static ::SignalBus& SignalBus();
  template <class T>
  static void Fire(bool state) {
    SignalBus().Fire(T(state));
  }
  // As last fired; off when it never was.
  template <class T>
  static bool IsSignal() {
    auto last = SignalBus().Get<T>();
    return last && last->state;
  }
  // Forgets all signals and listeners: before the player's state is loaded anew.
  static void Initialization() { SignalBus().Clear(); }

  // Groups. Those that are saved stay lit until the player visits them, also over a restart.
  static void AddIndicator(IndicatorMainType type, IndicatorComponent& indicator);
  static void AddSave(IndicatorMainType type);
  static void RemoveSave(IndicatorMainType type);
  static bool IsExists(IndicatorMainType type);
  static void SignalMain(std::string_view key, bool state);

  // The rules, run whenever the player's state has been loaded.
  static void SetMainData(MainPack& main) { Instance().SetMain(main); }
  static void SetMapData(const MainPack& pack);
  static void StopTimers();
  // New things in the player's inventory.
  static void SetJewelryData();
  static void SetGadgetData();
  static void SetEquipmentData();

 private:
  void SetMain(MainPack& main);
  void AutoSave();
  void OnTalents(const TalentsIndicatorSignal& signal);
  static void ListenToTokens(MainPack& main);
  static void GadgetSlotsUpgrade(const MainPack& main);
  static void EquipmentUpgrade(const MainPack& main);
  static void JewelrySlotUpgrade(uint64_t count);
};

// Puts the dot of the open timed map activities out when the last of them has run down.
class IndicatorTime : public SingletonComponent<IndicatorTime> {
 public:
  COMPONENT(IndicatorTime, Component);

  void Init(List<Ptr<TimeActivity>> activities);
  void StopTimers() { stopRoutines(); }

 private:
  void CheckSignal() const;
  Task<> WaitForEnd(Ptr<TimeActivity> activity);

  List<Ptr<TimeActivity>> _timeActivites;
};
