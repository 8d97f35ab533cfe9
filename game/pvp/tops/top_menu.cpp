#include "game/pvp/tops/top_menu.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(TopMenu);

void TopMenu::Init(const List<TopType>& types, const std::function<void(TopType)>& action,
                   const Text& localizeMenuType) {
  _menu.clear();
  for (size_t i = 0; i < std::min({types.size(), _buttons.size(), _switches.size()}); ++i) {
    setClick(_buttons[i], this, [action, type = types[i]] { action(type); });
    if (!localizeMenuType.empty())
      setText(_buttons[i]->object().first<Label>(true),
              upperCase(LocalizeKey::GetTopMenuName(localizeMenuType, types[i])));
    _menu[types[i]] = _switches[i];
  }
}

void TopMenu::SetMenu(TopType type) {
  for (const auto& [each, highlight] : _menu) show(highlight, each == type);
}
