#include "engine/content/catalogue.h"

#include <fmt/format.h>
#include <openssl/evp.h>

DESCRIBE(ContentFile);
DESCRIBE(ContentEntry);
DESCRIBE(ContentCatalogue);

const ContentEntry* ContentCatalogue::find(std::string_view key) const {
  for (const auto& entry : entries)
    if (entry.key == key) return &entry;
  return nullptr;
}

List<const ContentEntry*> ContentCatalogue::withNeeds(std::string_view key) const {
  List<const ContentEntry*> found;
  if (const auto* entry = find(key)) found.push_back(entry);
  for (size_t i = 0; i < found.size(); ++i)
    for (const auto& need : found[i]->needs)
      if (const auto* entry = find(need); entry && !found.has(entry)) found.push_back(entry);
  return found;
}

Text sha256(std::string_view content) {
  unsigned char bytes[EVP_MAX_MD_SIZE];
  unsigned int count = 0;
  EVP_Digest(content.data(), content.size(), bytes, &count, EVP_sha256(), nullptr);
  Text text;
  for (unsigned int i = 0; i < count; ++i) fmt::format_to(std::back_inserter(text), "{:02x}", bytes[i]);
  return text;
}
