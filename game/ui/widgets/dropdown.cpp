#include "game/ui/widgets/dropdown.h"

#include "engine/ui/ref_helpers.h"
#include "game/ui/widgets/select_box.h"

DESCRIBE_COMPONENT(Dropdown);

void Dropdown::Init(List<Option> options, int index) {
  _options = std::move(options);

  _list->RemoveItems();
  for (int i = 0; i < std::ssize(_options); ++i) AddItem(i);

  setClick(_button, this, [this] { ShowList(true); });
  setClick(_outside, this, [this] { ShowList(false); });
  ShowOption(index);
  ShowList(false);
}

// Adds an option to the list.
void Dropdown::AddItem(int index) {
  const Option& option = _options[index];
  auto item = _list->CreateItem();
  item->SetIcon(option.icon);
  setText(item->object().first<Label>(/*alsoHidden=*/true), option.text);
  item->SelectAction.set([this, index] { Choose(index); });
}

// Runs when the player taps an option in the open list.
void Dropdown::Choose(int index) {
  ShowList(false);
  if (index == _index) return;

  ShowOption(index);
  ChangeAction(index);
}

// Shows an option on the button and marks it in the list.
void Dropdown::ShowOption(int index) {
  _index = index;
  const Option& option = _options[index];
  setText(_captionText, option.text);
  showSprite(_captionImage, option.icon);
  _list->ShowItem(_list->Items()[index]);
}

void Dropdown::ShowList(bool state) {
  show(_list, state);
  show(_outside, state);
}
