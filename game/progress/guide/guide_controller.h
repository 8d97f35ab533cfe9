// Leads a new player by the hand: a popup here, an arrow there, the first battle. What it shows when is written in the
// file "guide"; features only tell it their moments. The server remembers every chain of steps that has been finished.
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
  // Runs the steps that this moment sets off, one after another, and `complete` when none is left. While a popup or an
  // arrow of the guide waits for the player, other moments set nothing off.
  virtual void OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) = 0;

 protected:
  ~IGuideController() = default;
};

class GuideController : public Singleton<GuideController>, public IGuideController {
 public:
  ~GuideController() override { _run.stop(); }

  // Finds out what this player hasn't been shown yet. Whatever the guide was showing is over.
  static void Initialization(const Ptr<MainPack>& main) { Instance().InitNodes(main); }
  // Before the popups are closed from outside, which would count as having seen them.
  static void Stop() { Instance()._run.stop(); }
  void OnTrigger(GuideTrigger trigger, const std::function<void()>& complete) override;

 private:
  using Node = Ptr<GuideNode>;
  // What a run does after a step.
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
  Then DoStartBattleType(const Node& node);
  Then FinishChain(const Node& node);

  List<Node> _activeNodes;  // the roots that aren't complete
  List<Node> _findNodes;  // those that this run hasn't tried yet
  Node _lastChildNode;  // where an interrupted chain goes on
  Ptr<MainPack> _mainData;
  Routine _run;
  bool _isWaiting = false;  // for the player, in a popup or at an arrow
};
