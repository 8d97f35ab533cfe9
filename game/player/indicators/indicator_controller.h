// Decides which red dots are shown. A red dot tells the player that there is something to see or to do.
//
// A signal is a reason for a red dot, for example TowerFreeKeySignal. Each signal has a rule, a function that
// computes from the player's state whether the signal is on. While the menus are open, all rules run several times a
// second. So no other code has to switch a dot on or off:
//
//   controller.SetRule<TowerFreeKeySignal>([](const MainPack& main) { return main.tower_data->HasFreeKey(); });
//   dot->Add<TowerFreeKeySignal>();          // an IndicatorComponent; it is visible while the signal is on
//
// docs/dots.md lists what makes the dots appear and disappear.
#pragma once
#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/signal_bus.h"
#include "game/core/singleton.h"
#include "game/core/singleton_component.h"
#include "game/player/indicators/indicator_signals.h"

class IndicatorComponent;
struct MainPack;

// Groups of signals. Most groups belong to a tab of the main menu, whose dot is visible while any signal of the group
// is on. The server can switch on a whole group, too. It sends these names, and they are saved on the device.
ENUM(IndicatorMainType,
     none, shop, achievements, talents, quests, map, hero, home, tops, arena, quests_arena, clans, clans_msg, quests_clans,
     skin_barbarian, skin_amazonian);

class IndicatorController : public Singleton<IndicatorController> {
 public:
  using Rule = std::function<bool(const MainPack& main)>;

  // Tell whether a feature is open to the player. Each feature sets its own function. Until then its dots stay
  // hidden.
  struct Available {
    std::function<bool()> Events;
    std::function<bool()> Calendar;
    std::function<bool()> Tower;
    std::function<bool()> Duels;
  };
  static Available IsAvailable;

  // Sets the rules of indicator_rules.cpp.
  IndicatorController();

  // Sets the rule of a signal, or replaces it.
  template <class T>
  void SetRule(Rule rule) {
    _updates[typeid(T)] = [rule = std::move(rule)](const MainPack& main) {
      bool isOn = rule(main);
      auto last = SignalBus().Get<T>();
      bool hasChanged = !last || last->state != isOn;
      if (hasChanged) Fire<T>(isOn);
    };
  }

  // Returns whether a signal is on now.
  template <class T>
  static bool IsSignal() {
    Instance().UpdateSignal(typeid(T));
    auto last = SignalBus().Get<T>();
    return last && last->state;
  }

  // Switches a signal on or off. This is only for signals without a rule, because a rule would change it back.
  template <class T>
  static void Fire(bool state) {
    SignalBus().Fire(T(state));
  }

  // The bus that hands the signals on to the dots.
  static ::SignalBus& SignalBus();
  // Removes all dots from the bus. Call it before the player's state is loaded again.
  static void Initialization() { SignalBus().Clear(); }

  // Takes over the groups that the server has switched on, and starts to run the rules. Call it after every "/main".
  static void SetMainData(const MainPack& main);
  // Runs all rules once.
  static void Update();
  // Stops running the rules until the next SetMainData.
  static void StopTimers();

  // Groups that are switched on. They stay on, also after a restart, until the player has looked at them and
  // RemoveSave is called.
  static void AddSave(IndicatorMainType type);
  static void RemoveSave(IndicatorMainType type);
  static bool IsExists(IndicatorMainType type);

  // Shows a dot while any signal of the group is on. IndicatorComponent::InitType calls this.
  static void AddIndicator(IndicatorMainType type, IndicatorComponent& indicator);

 private:
  void UpdateSignal(std::type_index signal) const;

  // For each signal with a rule, the function that runs the rule and fires the signal if it has changed.
  std::map<std::type_index, std::function<void(const MainPack& main)>> _updates;
};

// Runs the rules again and again. It is needed because some signals depend on the time.
class IndicatorTime : public SingletonComponent<IndicatorTime> {
 public:
  COMPONENT(IndicatorTime, Component);

  void Start();

 private:
  Task<> UpdateRepeatedly();
};
