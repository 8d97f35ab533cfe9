// Decides which red dots are shown. A red dot tells the player that there is something to see or to do.
//
// A signal is a reason for a red dot, for example TowerFreeKeySignal. Each signal has a rule, a function that
// computes from the player's state whether the signal is on. While the menus are open, all rules run several
// times a second. So features only write a rule, and never switch a dot on or off themselves:
//
//   controller.SetRule<TowerFreeKeySignal>([](const MainPack& main) { return main.tower_data->HasFreeKey(); });
//   dot->Add<TowerFreeKeySignal>();          // an IndicatorComponent; it is visible while the signal is on
//
// If no rule can tell whether a dot is needed, there are two other ways to switch it:
//
//   Fire<ClanKickSignal>(true)  the dot stays until Fire<ClanKickSignal>(false), or until the game is restarted
//   AddSave(group)              the dots of the group stay until RemoveSave(group), even after a restart
//
// docs/dots.md lists what makes the dots appear and disappear.
#pragma once
#include "game/core/enums.h"
#include "game/core/signal_bus.h"
#include "game/core/singleton.h"
#include "game/player/indicators/indicator_signals.h"

class IndicatorComponent;
struct MainPack;

// Groups of signals for red dots. Most groups belong to a tab of the main menu: the tab's dot is visible while
// any signal of the group is on. AddIndicator() in the source file lists the signals of each group. The server can
// also switch on a group by its name.
ENUM(IndicatorMainType,
     none, shop, achievements, talents, quests, map, hero, home, tops, arena, quests_arena, clans, clans_msg, quests_clans,
     skin_barbarian, skin_amazonian);

class IndicatorController : public Singleton<IndicatorController> {
 public:
  using Rule = std::function<bool(const MainPack& main)>;

  // Functions that return whether the player can use a feature already. The code of each feature sets its own
  // function. The red dots of a feature without a function stay hidden.
  struct Available {
    std::function<bool()> Events;
    std::function<bool()> Calendar;
    std::function<bool()> Tower;
    std::function<bool()> Duels;
  };
  static Available IsAvailable;

  // Sets the rules of the signals, which are written in indicator_rules.cpp.
  IndicatorController();

  // --- Single signals ---

  // Sets the rule of a signal. If the signal has a rule already, the new one replaces it.
  template <class T>
  void SetRule(Rule rule) {
    _updates[typeid(T)] = [rule = std::move(rule)](const MainPack& main) {
      bool isOn = rule(main);
      auto last = SignalBus().Get<T>();
      bool hasChanged = !last || last->state != isOn;
      if (hasChanged) Fire<T>(isOn);
    };
  }

  // Returns whether a signal is on. If the signal has a rule, runs it first, so that the answer is up to date.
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

  // --- Groups ---

  // AddSave() switches on a group of red dots. It stays on until RemoveSave() is called, even after a restart of
  // the game. Call RemoveSave() when the player has looked at the screen to which the red dots lead.
  static void AddSave(IndicatorMainType type);     // switches the group on
  static void RemoveSave(IndicatorMainType type);  // switches the group off
  static bool IsExists(IndicatorMainType type);    // whether the group is on

  // --- For the code that loads the player's state ---

  // Switches on the groups of red dots that the server has named in its answer. From then on, the rules of all
  // signals run several times a second. Call this after every answer of "/main".
  static void SetMainData(const MainPack& main);
  // Runs the rules of all signals once.
  static void Update();
  // Stops the repeated calls of Update(), which SetMainData() has started.
  static void StopTimers();
  // Prepares for loading the game again: ends the subscriptions of all red dots.
  static void Initialization() { SignalBus().Clear(); }

  // --- For IndicatorComponent ---

  // The bus to which the red dots subscribe. It tells them when a signal has changed.
  static ::SignalBus& SignalBus();
  // Makes the red dot `indicator` depend on all signals of the group `type`.
  static void AddIndicator(IndicatorMainType type, IndicatorComponent& indicator);

 private:
  void UpdateSignal(std::type_index signal) const;

  // A function for each signal that has a rule. It runs the rule, which decides whether the red dots of this signal
  // are visible, and tells the dots if the result has changed.
  std::map<std::type_index, std::function<void(const MainPack& main)>> _updates;
};
