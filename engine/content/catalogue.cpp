/*
 * Turns the catalogue's lists into keys, finds the bundles behind a key, and hashes content for
 * comparison with the catalogue. Each lookup searches the lists afresh, so no index has to be
 * updated when the catalogue is replaced.
 */
#include "engine/content/catalogue.h"

#include <fmt/format.h>
#include <openssl/evp.h>

DESCRIBE(ContentFile);
DESCRIBE(ContentBundle);
DESCRIBE(ContentCatalogue);

namespace {
Text keyOf(const ContentBundle& bundle, const ContentFile& file) {
  // Only the last ending is cut off: "a.b.png" gives "a.b". A name without a dot stays whole,
  // because substr() accepts npos as a length.
  Text nameWithoutEnding = file.name.substr(0, file.name.rfind('.'));
  return bundle.folder + "/" + nameWithoutEnding;
}
}  // namespace

int64_t ContentBundle::size() const {
  int64_t size = 0;
  for (const auto& file : files) size += file.size;
  return size;
}

List<Text> ContentCatalogue::keys() const {
  List<Text> keys;
  for (const auto& bundle : bundles) {
    for (const auto& file : bundle.files) keys.push_back(keyOf(bundle, file));
  }
  return keys;
}

// Returns the bundle that contains the file of this key, followed by the bundles that the file needs.
List<const ContentBundle*> ContentCatalogue::bundlesOf(std::string_view key) const {
  auto folder = key.substr(0, key.rfind('/'));
  auto own = std::ranges::find(bundles, folder, &ContentBundle::folder);
  if (own == bundles.end()) return {};

  auto hasKey = [&](const ContentFile& file) { return keyOf(*own, file) == key; };
  auto file = std::ranges::find_if(own->files, hasKey);
  if (file == own->files.end()) return {};

  // These pointers lead into `bundles` and dangle once that list is changed or replaced.
  List<const ContentBundle*> found{&*own};
  // Goes one level deep: the needs of files in a needed bundle aren't followed.
  for (const auto& neededFolder : file->needs) {
    auto needed = std::ranges::find(bundles, neededFolder, &ContentBundle::folder);
    bool isListed = needed != bundles.end();  // only a faulty catalogue doesn't list it
    if (isListed) found.push_back(&*needed);
  }
  return found;
}

Text sha256(std::string_view content) {
  unsigned char hash[EVP_MAX_MD_SIZE];
  unsigned int length = 0;
  EVP_Digest(content.data(), content.size(), hash, &length, EVP_sha256(), nullptr);

  Text text;
  // Padding to two digits keeps leading zeros, so byte 10 becomes "0a" and 32 bytes always give 64
  // characters.
  for (unsigned int i = 0; i < length; ++i) fmt::format_to(std::back_inserter(text), "{:02x}", hash[i]);
  return text;
}
