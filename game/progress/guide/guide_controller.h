// Guides a new player through the game: it opens popups, points at buttons and starts the first battle. The
// configuration file "guide" defines which step follows which trigger (see GuideSettingData). Other classes only
// report the triggers:
//
//   GuideController::Instance().OnTrigger(GuideTrigger::home_page, [] { OpenOtherPopups(); });
//
// Several steps form a chain. When the player has finished a chain, the server saves this, and the chain
// never runs again.
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/singleton.h"

class Command;
struct GuideNode;
struct MainPack;
namespace GuideData {
struct ArrowNodeData;
struct BattleArrowNodeData;
}  // namespace GuideData

// The part of GuideController that other classes use.
class IGuideController {
 public:
  // Runs the steps for this trigger, one after the other, and then calls `complete`. If the guide has started a
  // battle, `complete` doesn't run. If the guide is already waiting for the player to press something, no step
  // runs, and `complete` is called immediately.
  virtual void OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) = 0;

 protected:
  ~IGuideController() = default;
};

class GuideController : public Singleton<GuideController>, public IGuideController {
 public:
  ~GuideController() override { _run.stop(); }

  // Stops the guide, and finds the chains of steps that this player hasn't finished.
  static void Initialization(const Ptr<MainPack>& main) { Instance().InitNodes(main); }
  // Call this before you close all popups. Otherwise, the guide continues as if the player had closed its popup.
  static void Stop() { Instance()._run.stop(); }
  void OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) override;

 private:
  using Node = Ptr<GuideNode>;
  // What happens after a step: `goOn` runs the next step, `stop` ends the run, and `battle` ends it
  // because a battle begins.
  enum class Then { goOn, stop, battle };

  void InitNodes(const Ptr<MainPack>& main);

  // ---- A run: all steps that follow a trigger
  Task<> Run(GuideTrigger trigger, std::function<void()> complete);
  Task<Then> RunSteps(GuideTrigger trigger);
  static bool MustCallComplete(Then then, GuideTrigger trigger);
  void SaveGuideAsync(const Node& element);

  // ---- Finding the next step of a run. The functions return null if there is none.
  Node FirstStep(GuideTrigger trigger);
  Node StepAfter(const Node& performed, GuideTrigger trigger) { return NextTriget(performed, trigger); }
  Node NextTriget(const Node& performed, GuideTrigger trigger);
  Node AdvanceInChain(Node step);
  Node TakeFindNode(GuideTrigger trigger);  // begins another chain

  // ---- Performing a step. NextGuide() calls the function for the type of the step.
  Task<Then> PerformStep(Node step) { return NextGuide(step); }
  Task<Then> NextGuide(Node node);
  Task<Then> DoPopupType(Node node, GuidePopupType type);
  Task<Then> DoBattleArrowType(Node node, Ptr<GuideData::BattleArrowNodeData> arrow);
  Task<Then> DoArrowType(Node node, Ptr<GuideData::ArrowNodeData> arrow);
  Task<Then> DoMapArrow(Node node);
  Command NextOpeningOfMap();
  Task<bool> WaitForPress(Text target);
  Then DoStartBattleType(const Node& node);
  static Then FinishChain(const Node& node);

  List<Node> _activeNodes;  // the first steps of all chains that the player hasn't finished
  List<Node> _findNodes;    // those of `_activeNodes` that the current run hasn't tried yet
  Node _lastChildNode;      // the step at which a chain was interrupted; the next run continues there
  Ptr<MainPack> _mainData;
  Routine _run;
  bool _isWaiting = false;  // the guide is waiting until the player closes a popup or presses a button
};
