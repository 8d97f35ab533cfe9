#include "game/config/files/guide_setting_data.h"

#include "engine/core/text.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(GuideNode);
DESCRIBE(GuideSettingData);

using namespace GuideData;

namespace {
// Calls visit(key, fields) for each part of a text such as "level:8:more;target:button_map". For the first part,
// `key` is "level", and `fields` is the list "level", "8", "more". Parts without a colon are skipped.
template <class Visit>
void ForEachPart(const Text& data, const Visit& visit) {
  for (const auto& part : StringExtensions::ToStrings(data, ';')) {
    auto fields = StringExtensions::ToStrings(part, ':');
    if (fields.size() >= 2) visit(trimmed(fields[0]), fields);
  }
}

// Returns 8 for "8", and nothing if the text isn't a number.
std::optional<int> ReadNumber(const Text& value) { return numberOf<int>(trimmed(value)); }

// Reads the text `data` of a step into the struct for this type of step. Returns null for types without data.
Ptr<NodeData> DataOf(GuideType type, const Text& data) {
  switch (type) {
    case GuideType::popup: return make<PopupNodeData>(data);
    case GuideType::battle_arrow: return make<BattleArrowNodeData>(data);
    case GuideType::arrow: return make<ArrowNodeData>(data);
    case GuideType::start: return make<StartNodeData>(data);
    default: return nullptr;
  }
}

// Only the first step of a chain has the mark "save".
bool BeginsChain(const GuideNode& step) { return step.IsSave(); }

// Adds a copy of a step to the end of a chain, and returns the copy.
Ptr<GuideNode> AppendCopy(const Ptr<GuideNode>& last, const GuideNode& step) {
  auto copy = step.Copy();
  copy->ParentNode = last;
  copy->IsChild = !last->IsComplete;      // the player has to finish the previous step first
  last->ChildNode = copy;
  return copy;
}
}  // namespace

GuidePopupType PopupNodeData::GetPopupType() const {
  return ListExtensions::GetEnumByInidex<GuidePopupType>(StringExtensions::ToStrings(data, ':'), 1);
}

// Reads in which turns of a battle an arrow suggests a move: "step:1;step:2".
BattleArrowNodeData::BattleArrowNodeData(Text text) : NodeData(std::move(text)) {
  ForEachPart(data, [this](std::string_view key, const List<Text>& fields) {
    auto turn = ReadNumber(fields[1]);
    if (key == "step" && turn) _steps.push_back(*turn);
  });
}

// Reads the button at which the arrow points, and the level that the player must have:
// "level:8:more;target:button_map".
ArrowNodeData::ArrowNodeData(Text text) : NodeData(std::move(text)) {
  ForEachPart(data, [this](std::string_view key, const List<Text>& fields) {
    if (key == "level") ReadLevel(fields);
    if (key == "target") target = fields[1];
  });
}

// Reads "level:8:more" (level 8 or higher) or "level:8:equal" (only level 8).
void ArrowNodeData::ReadLevel(const List<Text>& fields) {
  auto number = ReadNumber(fields[1]);
  if (!number) return;

  Text comparison(trimmed(ListExtensions::GetByIndex(fields, 2)));
  isLevel = true;
  level = *number;
  isEqualLevel = comparison == "equal";
  isMoreLevel = comparison == "more";
}

// Reads the conditions under which a chain of steps can start. "level:4;booster:hammer" requires level 4 and the
// booster `hammer`.
StartNodeData::StartNodeData(Text text) : NodeData(std::move(text)) {
  ForEachPart(data, [this](std::string_view key, const List<Text>& fields) {
    const Text& value = fields[1];  // always exists, because ForEachPart skips parts without a value
    if (key == "booster") booster = enumOf(value, /*otherwise=*/booster);  // ignores an unknown booster

    auto number = ReadNumber(value);
    bool requiresLevel = key == "level" && number;
    if (requiresLevel) {
      isLevel = true;
      level = *number;
    }
  });
}

void GuideNode::Init() {
  IsComplete = false;
  Id = ListExtensions::GetIntByInidex(StringExtensions::ToStrings(id, ';'), 0);  // 15 for "15;16;17"
  GuideType = enumOfNameOrNumber<::GuideType>(type_);
  GuideTrigger = enumOfNameOrNumber<::GuideTrigger>(trigger);
  NodeData = DataOf(GuideType, data);
}

Ptr<GuideNode> GuideNode::Copy() const {
  auto copy = make<GuideNode>(*this);
  copy->Init();
  copy->IsChild = false;
  copy->ChildNode = nullptr;
  copy->ParentNode.reset();
  return copy;
}

void GuideSettingData::OnLoaded() {
  std::erase(items, nullptr);
  for (const auto& node : items) node->Init();
}

Ptr<GuideNode> GuideSettingData::GetById(int id) const { return FindFirst(items, &GuideNode::Id, id); }

// Marks the steps that the player has completed, and links the steps of each chain. `completed` lists the ids of
// the completed steps: "1,5,15".
void GuideSettingData::InitNodes(const Text& completed) {
  auto completedIds = StringExtensions::ToInts(completed, ',');
  std::erase(completedIds, 0);  // a step whose id can't be read has the id 0, and never counts as completed
  for (const auto& node : items) node->IsComplete = completedIds.has(node->Id);

  for (const auto& node : items) {
    if (BeginsChain(*node)) BuildChain(node);
  }
}

// Links the steps of the chain that begins with `root`. The text `id` of the first step lists the ids of all
// steps: "15;16;17". The others are copied into the chain, because a step can belong to several chains.
void GuideSettingData::BuildChain(const Ptr<GuideNode>& root) const {
  root->ChildNode = nullptr;

  const Text& idsInChain = root->id;
  auto stepIds = StringExtensions::ToStrings(idsInChain, ';');
  auto last = root;
  for (size_t i = 1; i < stepIds.size(); ++i) {      // from 1, because the first id is that of `root`
    auto step = GetById(StringExtensions::ToInt(stepIds[i]));
    bool isFileWrong = !step || BeginsChain(*step);  // a chain can't contain the first step of another chain
    if (isFileWrong) return;                         // the chain ends before this step

    last = AppendCopy(last, *step);
  }
}

Ptr<GuideNode> GuideSettingData::GetRootNode(Ptr<GuideNode> node) {
  while (!BeginsChain(*node)) {
    auto parent = node->ParentNode.lock();
    if (!parent) break;
    node = parent;
  }
  return node;
}

Ptr<GuideNode> GuideSettingData::GetLastChildNode(Ptr<GuideNode> node) {
  while (node->ChildNode) node = node->ChildNode;
  return node;
}
