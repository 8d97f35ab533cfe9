// The configuration file "guide" with the steps of the tutorial. Steps that belong together form a chain, which
// GuideController plays from the first to the last step. The first step lists the ids of all steps in its chain:
//
//   {"id": "15;16;17", "save": "1", …}      the first step, 15, and the steps that follow it
//   {"id": "16", "save": "", …}, {"id": "17", "save": "", …}
//
// When the player has finished a chain, the server stores the id of its first step. These ids are needed to build
// the chains:
//
//   AppSettings::Guide()->InitNodes(main.profile->guide_ids);
#pragma once
#include "game/config/setting_data.h"
#include "game/core/enums.h"

// The structs that hold the content of GuideNode::data. There is one for each type of step, because each type has
// a different text format.
namespace GuideData {
struct NodeData {
  explicit NodeData(Text data) : data(std::move(data)) {}
  virtual ~NodeData() = default;
  Text data;
};
// A step that opens a dialog: "popup:intro".
struct PopupNodeData : NodeData {
  using NodeData::NodeData;
  GuidePopupType GetPopupType() const;
};
// A step that helps the player in the first battle, by suggesting a chain of figures. With "step:1;step:2", it
// does so in the first and the second turn of the battle.
struct BattleArrowNodeData : NodeData {
  explicit BattleArrowNodeData(Text data);
  bool IsStep(int step) const { return _steps.has(step); }

 private:
  List<int> _steps;                       // the turns of the battle, from 1
};
// A step that points at a button if the player has the right level. "level:8:more;target:button_map" points at
// the button "button_map" from level 8, and "level:8:equal" would do so only at level 8.
struct ArrowNodeData : NodeData {
  explicit ArrowNodeData(Text data);
  int level = 0;
  bool isLevel = false;                   // the data has a level
  bool isEqualLevel = false;              // only at exactly this level
  bool isMoreLevel = false;               // at this level and above
  Text target;                            // the key of the button, see GuideTargetArrow

 private:
  void ReadLevel(const List<Text>& fields);
};
// A step that starts a chain only under certain conditions. "level:4;booster:hammer" requires level 4 and the
// booster `hammer`.
struct StartNodeData : NodeData {
  explicit StartNodeData(Text data);
  int level = 0;
  bool isLevel = false;                   // the data has a level
  BoosterType booster = BoosterType::none;
};
}  // namespace GuideData

// One step of the tutorial.
struct GuideNode {
  RECORD(GuideNode);
  FIELD(id, Text);          // "16"; for the first step of a chain, the ids of all its steps: "15;16;17"
  FIELD(save, Text);        // "1" for the first step of a chain, otherwise ""
  FIELD(stat_descr, Text);  // a description for the developers
  FIELD(type_, Text);       // a GuideType name
  FIELD(trigger, Text);     // the GuideTrigger that starts the chain: "home_page"
  FIELD(data, Text);        // see GuideData
  FIELD(state, Text);       // "on" or "off"

  // Set by Init, when the file is loaded.
  int Id = 0;                             // the step's own id, which is the first number in `id`
  ::GuideType GuideType = ::GuideType::none;
  ::GuideTrigger GuideTrigger = ::GuideTrigger::none;
  Ptr<GuideData::NodeData> NodeData;      // null if this type of step has no data

  // Set by GuideSettingData::InitNodes, which builds the chains.
  bool IsComplete = false;                // the player has finished the step
  Ptr<GuideNode> ChildNode;               // the next step of the chain; null for the last one
  std::weak_ptr<GuideNode> ParentNode;    // the previous step of the chain
  bool IsChild = false;                   // there is a previous step, and the player has to finish it first

  bool IsSave() const { return save == "1"; }  // whether this is the first step of a chain
  // Returns whether a next step follows. In spite of their names, this isn't the same as `IsChild`, which is about
  // the previous step.
  bool IsChildNode() const { return static_cast<bool>(ChildNode); }
  bool IsState() const { return state == "on"; }

  // For GuideSettingData.
  void Init();
  Ptr<GuideNode> Copy() const;            // a copy that isn't complete and belongs to no chain
};

struct GuideSettingData : SettingData<GuideSettingData> {
  using Node = GuideNode;
  RECORD(GuideSettingData);
  FIELD(items, List<Ptr<GuideNode>>);

  Text FileName() const override { return "guide"; }
  void OnLoaded() override;
  Ptr<GuideNode> GetById(int id) const;
  // Builds all chains and marks the steps that the player has finished. `completed` is the list of their ids:
  // "3,7,12".
  void InitNodes(const Text& completed);

  static Ptr<GuideNode> GetRootNode(Ptr<GuideNode> node);       // the first step of the chain
  static Ptr<GuideNode> GetLastChildNode(Ptr<GuideNode> node);  // the last step of the chain

 private:
  void BuildChain(const Ptr<GuideNode>& root) const;
};
