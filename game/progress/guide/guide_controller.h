// Guides a new player through the game: it opens popups, points at buttons and starts the first battle. The
// configuration file "guide" says which step follows which trigger (see GuideSettingData). Features only report the
// triggers:
//
//   GuideController::Instance().OnTrigger(GuideTrigger::home_page, [] { OpenOtherPopups(); });
//
// Steps form chains. When the player has finished a chain, the server saves that, and he never sees it again.
#pragma once
#include <functional>

#include "engine/task/task.h"
#include "game/core/enums.h"
#include "game/core/singleton.h"

struct GuideNode;
struct MainPack;
namespace GuideData {
struct ArrowNodeData;
}

class IGuideController {
 public:
  // Runs the steps that begin with this trigger, one after the other. `complete` runs when no step is left, but not if
  // the guide has started a battle. While the guide waits for the player, a trigger starts nothing, and `complete` runs
  // at once.
  virtual void OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) = 0;

 protected:
  ~IGuideController() = default;
};

class GuideController : public Singleton<GuideController>, public IGuideController {
 public:
  ~GuideController() override { _run.stop(); }

  // Stops the guide, and finds out which chains this player hasn't finished.
  static void Initialization(const Ptr<MainPack>& main) { Instance().InitNodes(main); }
  // Call this before you close all popups. Otherwise the guide would think that the player has seen them.
  static void Stop() { Instance()._run.stop(); }
  void OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) override;

 private:
  using Node = Ptr<GuideNode>;
  // What happens after a step: the next step follows, or the run ends, or it ends because a battle begins.
  enum class Then { goOn, stop, battle };

  void InitNodes(const Ptr<MainPack>& main);
  Task<> Run(GuideTrigger trigger, std::function<void()> complete);
  Node NextTriget(const Node& performed, GuideTrigger trigger);
  Node TakeFindNode(GuideTrigger trigger);
  void SaveGuideAsync(const Node& element);

  Task<Then> NextGuide(Node node);
  Task<Then> DoPopupType(Node node, GuidePopupType type);
  Task<Then> DoBattleArrowType(Node node);
  Task<Then> DoArrowType(Node node, Ptr<GuideData::ArrowNodeData> arrow);
  Task<bool> WaitForPress(Text target);
  Then DoStartBattleType(const Node& node);
  Then FinishChain(const Node& node);

  List<Node> _activeNodes;  // the first steps of all chains that the player hasn't finished
  List<Node> _findNodes;  // those of them that the current run hasn't tried yet
  Node _lastChildNode;  // the current step of a chain that was interrupted; the next run continues there
  Ptr<MainPack> _mainData;
  Routine _run;
  bool _isWaiting = false;  // the player has to close a popup or to press a button
};
