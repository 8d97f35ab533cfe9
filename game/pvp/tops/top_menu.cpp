#include "game/pvp/tops/top_menu.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(TopMenu);

void TopMenu::Init(const List<TopType>& types, const std::function<void(TopType)>& action,
                   const Text& localizeMenuType) {
  _menu.clear();

  size_t count = std::min({types.size(), _buttons.size(), _switches.size()});
  for (size_t i = 0; i < count; ++i) {
    auto type = types[i];
    _menu[type] = _switches[i];
    setClick(_buttons[i], this, [action, type] { action(type); });

    if (!localizeMenuType.empty()) {
      auto label = _buttons[i]->object().first<Label>(true);
      setText(label, upperCase(LocalizeKey::GetTopMenuName(localizeMenuType, type)));
    }
  }
}

void TopMenu::SetMenu(TopType type) {
  for (const auto& [tabType, highlight] : _menu) show(highlight, tabType == type);
}
