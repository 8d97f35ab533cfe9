#include "game/pvp/tops/top_menu.h"

#include "engine/core/language.h"
#include "engine/ui/ref_helpers.h"
#include "game/config/text/localize_key.h"

DESCRIBE_COMPONENT(TopMenu);

namespace {
void SetTabName(const Button& tab, const Text& name) {
  auto label = tab.object().first<Label>(/*alsoHidden=*/true);
  setText(label, upperCase(name));
}
}  // namespace

// Gives each button one of `types`. A press calls `action` with this type.
void TopMenu::Init(const List<TopType>& types, const std::function<void(TopType)>& action,
                   const Text& localizeMenuType) {
  _menu.clear();

  // Normally, the three lists have the same length. If the template has too few parts, the last types get no tab.
  size_t tabCount = std::min({types.size(), _buttons.size(), _switches.size()});
  for (size_t i = 0; i < tabCount; ++i) {
    auto type = types[i];
    _menu[type] = _switches[i];  // the highlight of this tab
    setClick(_buttons[i], this, [action, type] { action(type); });

    bool hasNames = !localizeMenuType.empty();
    if (hasNames) SetTabName(*_buttons[i], LocalizeKey::GetTopMenuName(localizeMenuType, type));
  }
}

void TopMenu::SetMenu(TopType type) {
  for (const auto& [tabType, highlight] : _menu) show(highlight, tabType == type);
}
