#include "engine/content/catalogue.h"

#include <fmt/format.h>
#include <openssl/evp.h>

DESCRIBE(ContentFile);
DESCRIBE(ContentBundle);
DESCRIBE(ContentCatalogue);

namespace {
Text keyOf(const ContentBundle& bundle, const ContentFile& file) {
  return bundle.folder + "/" + file.name.substr(0, file.name.rfind('.'));
}
}  // namespace

int64_t ContentBundle::size() const {
  int64_t size = 0;
  for (const auto& file : files) size += file.size;
  return size;
}

List<Text> ContentCatalogue::keys() const {
  List<Text> keys;
  for (const auto& bundle : bundles)
    for (const auto& file : bundle.files) keys.push_back(keyOf(bundle, file));
  return keys;
}

List<const ContentBundle*> ContentCatalogue::bundlesOf(std::string_view key) const {
  List<const ContentBundle*> found;
  auto add = [&](std::string_view folder) -> const ContentBundle* {
    auto place = std::ranges::find(bundles, folder, &ContentBundle::folder);
    return place == bundles.end() ? nullptr : found.emplace_back(&*place);
  };
  const auto* own = add(key.substr(0, key.rfind('/')));
  if (!own) return {};
  auto file = std::ranges::find_if(own->files, [&](const auto& file) { return keyOf(*own, file) == key; });
  if (file == own->files.end()) return {};
  for (const auto& folder : file->needs) add(folder);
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
