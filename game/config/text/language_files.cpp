#include "game/config/text/language_files.h"

#include <algorithm>

#include "engine/core/json.h"

DESCRIBE(LanguageHashSettingData);
DESCRIBE(LanguageSettingData);

// Asks the server whether the texts of the language have changed since they were downloaded. Returns nothing if
// the server doesn't answer.
Task<std::optional<bool>> LanguageHashSettingData::HasChanged(Ptr<LanguageHashSettingData> self, Text language) {
  self->_language = language;
  auto remote = co_await self->Get();
  self->LoadFromFile();  // reads the device's hash into a new object, which Instance() returns
  if (!remote) co_return std::nullopt;

  // Store the new hash only in memory. It is written to the file later, when the new texts have been downloaded.
  uint64_t& localHash = Instance()->locale;  // in spite of its name, `locale` is the hash of the texts
  bool hasChanged = localHash != remote->locale;
  localHash = remote->locale;
  co_return hasChanged;
}

bool LanguageSettingData::CanRead(const Text& json) const {
  auto table = readTable(json).value_or(TextTable());
  if (table.empty()) return false;

  // If something has gone wrong, the server sends a table with the key "error".
  bool isError = std::ranges::find(table, "error", &TextTable::value_type::first) != table.end();
  return !isError;
}

// Returns the texts of the language. Downloads them first if the server has newer ones, or if the device has
// none.
Task<Text> LanguageSettingData::Load(Ptr<LanguageSettingData> self, Text language, bool hasServerNewTexts,
                                     Ptr<LanguageHashSettingData> hash) {
  self->_language = language;

  bool hasTexts = self->CanRead(self->ReadFile());
  bool mustDownload = hasServerNewTexts || !hasTexts;
  if (mustDownload) {
    // If the download fails, the old hash stays in its file, so that the next start repeats the download.
    bool isDownloaded = co_await self->UploadFile();  // downloads, in spite of its name
    if (isDownloaded) hash->SaveNewHash();
  }

  auto texts = self->ReadFile();
  co_return self->CanRead(texts) ? texts : "";
}
