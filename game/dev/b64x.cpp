#include "game/dev/b64x.h"

#include <openssl/evp.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <unicode/unistr.h>

#include "game/core/string_extensions.h"

namespace {
constexpr size_t keyLength = 16;

Text RandomKey() {
  Text key(keyLength, '\0');
  RAND_bytes(reinterpret_cast<unsigned char*>(key.data()), keyLength);
  return key;
}

// Returns the key for Encode() and Decode(). It is created anew at each start of the game.
const Text& Key() {
  static const Text key = RandomKey();
  return key;
}

const unsigned char* BytesOf(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

Text ToBase64(std::string_view bytes) {
  size_t longest = (bytes.size() + 2) / 3 * 4 + 1;  // 4 letters for each 3 bytes, and the zero at the end
  Text text(longest, '\0');
  int length =
      EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), BytesOf(bytes), static_cast<int>(bytes.size()));
  text.resize(static_cast<size_t>(length));
  return text;
}

Text FromBase64(std::string_view text) {
  size_t groups = text.size() / 4 + 1;  // of 4 letters; the last group may be incomplete or empty
  Text bytes(groups * 3, '\0');         // each group stands for 3 bytes
  int length =
      EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), BytesOf(text), static_cast<int>(text.size()));
  if (length < 0) return "";

  // `length` is too large if the text ends with `=`. Each `=` stands for a byte that isn't part of the result.
  size_t padding = 0;
  if (text.ends_with("==")) padding = 2;
  else if (text.ends_with('=')) padding = 1;
  bytes.resize(static_cast<size_t>(length) - padding);
  return bytes;
}

Text Sha1(std::string_view bytes) {
  Text hash(SHA_DIGEST_LENGTH, '\0');
  SHA1(BytesOf(bytes), bytes.size(), reinterpret_cast<unsigned char*>(hash.data()));
  return hash;
}

// Combines the bytes with the key by XOR. A second call with the same key restores them.
Text MixWithKey(Text bytes, std::string_view key) {
  if (key.empty()) return bytes;

  for (size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>(bytes[i] ^ key[i % key.size()]);
  return bytes;
}
}  // namespace

Text B64X::Encode(std::string_view text) { return Encrypt(text, Key()); }
Text B64X::Encode(int value) { return Encode(std::string_view(std::to_string(value))); }
Text B64X::Decode(std::string_view text) { return Decrypt(text, Key()); }
int B64X::DecodeInt(std::string_view text) { return StringExtensions::ToInt(Decode(text)); }
Text B64X::Encrypt(std::string_view value, std::string_view key) { return ToBase64(MixWithKey(Text(value), key)); }
Text B64X::Decrypt(std::string_view value, std::string_view key) { return MixWithKey(FromBase64(value), key); }
Text B64X::Encode(Text bytes, std::string_view key) { return MixWithKey(std::move(bytes), key); }

Text B64X::Sha1String(std::string_view text) {
  Text result;
  for (unsigned char byte : Sha1(text)) result += fmt::format("{:02x}", byte);
  return result;
}

// Unlike Sha1String(), hashes the text in UTF-16, and returns the bytes of the hash instead of digits.
Text B64X::Sha1Byte(std::string_view text) {
  auto wide = icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
  Text bytes;  // two for each UTF-16 unit, the lower one first
  for (int32_t i = 0; i < wide.length(); ++i) {
    bytes += static_cast<char>(wide[i] & 0xff);
    bytes += static_cast<char>(wide[i] >> 8);
  }
  return Sha1(bytes);
}
