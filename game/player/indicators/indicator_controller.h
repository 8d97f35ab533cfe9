// The red dots. What can light one is a signal, and every signal has one rule that works it out from the state. The
// rules are asked again and again while the menu is up, so nobody switches a dot by hand. docs/dots.md lists them.
#pragma once
#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/signal_bus.h"
#include "game/core/singleton.h"
#include "game/core/singleton_component.h"
#include "game/player/indicators/indicator_signals.h"

class IndicatorComponent;
struct MainPack;

// The groups, each with a dot in the main navigation. Their names are stored and sent by the server.
ENUM(IndicatorMainType,
     none, shop, achievements, talents, quests, map, hero, home, tops, arena, quests_arena, clans, clans_msg, quests_clans,
     skin_barbarian, skin_amazonian);

class IndicatorController : public Singleton<IndicatorController> {
 public:
  using Rule = std::function<bool(const MainPack& main)>;

  // Whether a feature is open to the player; each feature sets its own. Until then there is none.
  struct Available {
    std::function<bool()> Events, Calendar, Tower, Duels;
  };
  static Available IsAvailable;

  // With the rules of all that the player's main state tells. A feature that knows more adds its own.
  IndicatorController();
  template <class T>
  void SetRule(Rule rule) {
    _questions[typeid(T)] = [rule = std::move(rule)](const MainPack& main) {
      bool isOn = rule(main);
      auto last = SignalBus().Get<T>();
      if (!last || last->state != isOn) Fire<T>(isOn);
    };
  }

  // By its rule; one without a rule is as last fired.
  template <class T>
  static bool IsSignal() {
    Instance().Ask(typeid(T));
    auto last = SignalBus().Get<T>();
    return last && last->state;
  }

  static ::SignalBus& SignalBus();
  // For what only an event tells; a rule would overrule it.
  template <class T>
  static void Fire(bool state) {
    SignalBus().Fire(T(state));
  }
  // Forgets all listeners: before the player's state is loaded anew.
  static void Initialization() { SignalBus().Clear(); }

  // After every "/main": takes over what the server lights, and begins to ask the rules.
  static void SetMainData(const MainPack& main);
  static void Update();                    // asks them now
  static void StopTimers();                // until the next "/main"

  // Groups. What the server has lit there stays lit until the player visits it, also over a restart.
  static void AddIndicator(IndicatorMainType type, IndicatorComponent& indicator);
  static void AddSave(IndicatorMainType type);
  static void RemoveSave(IndicatorMainType type);
  static bool IsExists(IndicatorMainType type);

 private:
  using Question = std::function<void(const MainPack& main)>;

  void Ask(std::type_index signal) const;

  std::map<std::type_index, Question> _questions;
};

// Asks the rules several times a second, since time changes the state, too.
class IndicatorTime : public SingletonComponent<IndicatorTime> {
 public:
  COMPONENT(IndicatorTime, Component);

  void Start();

 private:
  Task<> AskAgain();
};
