#include <gtest/gtest.h>

#include "game/settings/language_select_popup.h"
#include "tests/fresh_data.h"

int main(int count, char** values) {
  FreshData data;              // no test ever writes to the player's own files
  LanguageSelectPopup::OffersTestLanguage = true;
  testing::InitGoogleTest(&count, values);
  return RUN_ALL_TESTS();
}
