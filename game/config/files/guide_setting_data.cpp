#include "game/config/files/guide_setting_data.h"

#include "engine/core/text.h"
#include "game/core/find.h"
#include "game/core/string_extensions.h"

DESCRIBE(GuideNode);
DESCRIBE(GuideSettingData);

using namespace GuideData;

namespace {
// Calls visit(key, fields) for every "key:value" of a text; the key is also the first field.
template <class Visit>
void EachSetting(const Text& data, const Visit& visit) {
  for (const auto& part : StringExtensions::ToStrings(data, ';')) {
    auto fields = StringExtensions::ToStrings(part, ':');
    if (fields.size() >= 2) visit(trimmed(fields[0]), fields);
  }
}

Ptr<NodeData> DataOf(GuideType type, const Text& data) {
  switch (type) {
    case GuideType::popup: return make<PopupNodeData>(data);
    case GuideType::battle_arrow: return make<BattleArrowNodeData>(data);
    case GuideType::arrow: return make<ArrowNodeData>(data);
    case GuideType::start: return make<StartNodeData>(data);
    default: return nullptr;
  }
}
}  // namespace

GuidePopupType PopupNodeData::GetPopupType() const {
  return ListExtensions::GetEnumByInidex<GuidePopupType>(StringExtensions::ToStrings(data, ':'), 1);
}

BattleArrowNodeData::BattleArrowNodeData(Text text) : NodeData(std::move(text)) {
  EachSetting(data, [&](std::string_view key, const List<Text>& fields) {
    if (auto step = numberOf<int>(trimmed(fields[1])); key == "step" && step) _steps.push_back(*step);
  });
}

ArrowNodeData::ArrowNodeData(Text text) : NodeData(std::move(text)) {
  EachSetting(data, [&](std::string_view key, const List<Text>& fields) {
    if (auto number = numberOf<int>(trimmed(fields[1])); key == "level" && number) {
      Text comparison(trimmed(ListExtensions::GetByIndex(fields, 2)));
      isLevel = true;
      level = *number;
      isEqualLevel = comparison == "equal";
      isMoreLevel = comparison == "more";
    }
    if (key == "target") target = fields[1];
  });
}

StartNodeData::StartNodeData(Text text) : NodeData(std::move(text)) {
  EachSetting(data, [&](std::string_view key, const List<Text>& fields) {
    if (auto number = numberOf<int>(trimmed(fields[1])); key == "level" && number) {
      isLevel = true;
      level = *number;
    }
    if (key == "booster") booster = enumOf(fields[1], booster);
  });
}

void GuideNode::Init() {
  IsComplete = false;
  Id = ListExtensions::GetIntByInidex(StringExtensions::ToStrings(id, ';'), 0);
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

void GuideSettingData::InitNodes(const Text& completed) {
  auto ids = StringExtensions::ToInts(completed, ',');
  for (const auto& node : items) node->IsComplete = node->Id != 0 && ids.has(node->Id);
  for (const auto& node : items)
    if (node->IsSave()) BuildChain(node);
}

void GuideSettingData::BuildChain(const Ptr<GuideNode>& root) const {
  auto ids = StringExtensions::ToStrings(root->id, ';');
  root->ChildNode = nullptr;
  auto last = root;
  for (size_t i = 1; i < ids.size(); ++i) {
    auto node = GetById(StringExtensions::ToInt(ids[i]));
    if (!node || node->IsSave()) return;
    auto copy = node->Copy();
    copy->ParentNode = last;
    copy->IsChild = !last->IsComplete;
    last->ChildNode = copy;
    last = copy;
  }
}

Ptr<GuideNode> GuideSettingData::GetRootNode(Ptr<GuideNode> node) {
  while (!node->IsSave())
    if (auto parent = node->ParentNode.lock()) node = parent;
    else break;
  return node;
}

Ptr<GuideNode> GuideSettingData::GetLastChildNode(Ptr<GuideNode> node) {
  while (node->ChildNode) node = node->ChildNode;
  return node;
}
