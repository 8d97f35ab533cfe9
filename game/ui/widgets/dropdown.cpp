#include "game/ui/widgets/dropdown.h"

#include "engine/ui/ref_helpers.h"
#include "game/ui/widgets/select_box.h"

DESCRIBE_COMPONENT(Dropdown);

void Dropdown::Init(List<Option> options, int index) {
  _options = std::move(options);
  _list->RemoveItems();
  for (int each = 0; const auto& option : _options) {
    auto item = _list->CreateItem();
    item->SetIcon(option.icon);
    setText(item->object().first<Label>(true), option.text);
    item->SelectAction.set([this, chosen = each++] { Choose(chosen); });
  }
  setClick(_button, this, [this] { Unfold(true); });
  setClick(_outside, this, [this] { Unfold(false); });
  ShowOption(index);
  Unfold(false);
}

void Dropdown::Choose(int index) {
  Unfold(false);
  if (index == _index) return;
  ShowOption(index);
  ChangeAction(index);
}

void Dropdown::ShowOption(int index) {
  _index = index;
  auto place = static_cast<size_t>(index);
  setText(_captionText, _options.at(place).text);
  showSprite(_captionImage, _options[place].icon);
  _list->ShowItem(_list->Items()[place]);
}

void Dropdown::Unfold(bool state) {
  show(_list, state);
  show(_outside, state);
}
