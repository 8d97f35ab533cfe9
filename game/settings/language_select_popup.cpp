/*
 * Fills the popup with one item for each language in the settings, and marks the one whose keyword
 * equals the present language key. A click only passes the keyword to `selectAction`.
 */
#include "game/settings/language_select_popup.h"

#include "engine/ui/ref_helpers.h"
#include "game/config/app_settings.h"
#include "game/config/text/json_localization.h"
#include "game/core/const.h"

DESCRIBE_COMPONENT(LanguageSelectItem);
DESCRIBE_COMPONENT(LanguageSelectPopup);

namespace {
constexpr std::string_view testLanguage = "XX";
}

void LanguageSelectItem::Init(const Text& name, std::function<void()> click) {
  setText(text, name);
  setClick(button, this, std::move(click));
}

void LanguageSelectItem::SetCurrent(bool state) { show(_currentSwich, state); }

void LanguageSelectPopup::Init(const std::function<void(Text)>& selectAction) {
  bool showsTestLanguage = Const::is_dev || OffersTestLanguage;

  for (const auto& language : AppSettings::Global()->game_languages) {
    if (language->keyword == testLanguage && !showsTestLanguage) continue;

    auto item = itemPrefab.instantiate(boxItem);
    // Without an item, the loop ends, and the remaining languages aren't listed either.
    if (!item) return;

    // Captures copies, because the click comes after Init() has returned.
    item->Init(language->name, [selectAction, key = language->keyword] { selectAction(key); });
    item->SetCurrent(language->keyword == JsonLocalization::LanguageKey());
  }
}
