// The configuration file "guide": the steps that lead a new player through the game.
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// What a step needs to know; each kind of step has its own.
namespace GuideData {
struct NodeData {
  explicit NodeData(Text data) : data(std::move(data)) {}
  virtual ~NodeData() = default;
  Text data;
};
// "popup:intro"
struct PopupNodeData : NodeData {
  using NodeData::NodeData;
  GuidePopupType GetPopupType() const;
};
// "step:1;step:2"
struct BattleArrowNodeData : NodeData {
  explicit BattleArrowNodeData(Text data);
  bool IsStep(int step) const { return _steps.has(step); }

 private:
  List<int> _steps;
};
// "level:5:more;target:shop_button"
struct ArrowNodeData : NodeData {
  explicit ArrowNodeData(Text data);
  int level = 0;
  bool isLevel = false;
  bool isEqualLevel = false;
  bool isMoreLevel = false;
  Text target;
};
// "level:5;booster:hammer"
struct StartNodeData : NodeData {
  explicit StartNodeData(Text data);
  int level = 0;
  bool isLevel = false;
  BoosterType booster = BoosterType::none;
};
}  // namespace GuideData

// One step. A saved step is the root of a chain: its id names the steps that follow it, "7;8;9", and the chain is made
// of copies of them.
struct GuideNode {
  RECORD(GuideNode);
  FIELD(id, Text);
  FIELD(save, Text);
  FIELD(stat_descr, Text);
  FIELD(type_, Text);
  FIELD(trigger, Text);
  FIELD(data, Text);
  FIELD(state, Text);

  int Id = 0;
  ::GuideType GuideType = ::GuideType::none;
  ::GuideTrigger GuideTrigger = ::GuideTrigger::none;
  Ptr<GuideData::NodeData> NodeData;       // none for kinds that need nothing
  bool IsComplete = false;
  bool IsChild = false;                    // the step before it wasn't complete when the chain was built
  Ptr<GuideNode> ChildNode;                // the next step of the chain
  std::weak_ptr<GuideNode> ParentNode;     // the step before

  void Init();
  Ptr<GuideNode> Copy() const;             // not complete, in no chain
  bool IsSave() const { return save == "1"; }
  bool IsState() const { return state == "on"; }
  bool IsChildNode() const { return static_cast<bool>(ChildNode); }
};

struct GuideSettingData : SettingData<GuideSettingData> {
  using Node = GuideNode;
  RECORD(GuideSettingData);
  FIELD(items, List<Ptr<GuideNode>>);

  Text FileName() const override { return "guide"; }
  void OnLoaded() override;
  Ptr<GuideNode> GetById(int id) const;
  // Marks what the player has completed ("3,7,12") and builds every chain anew.
  void InitNodes(const Text& completed);

  static Ptr<GuideNode> GetRootNode(Ptr<GuideNode> node);      // the saved step that the chain began with
  static Ptr<GuideNode> GetLastChildNode(Ptr<GuideNode> node);

 private:
  void BuildChain(const Ptr<GuideNode>& root) const;
};
