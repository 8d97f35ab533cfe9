// Makes texts unreadable at first sight, and calculates SHA-1 hashes. This doesn't protect secrets: the text is only
// combined with a repeated key by XOR, and then written as Base64.
#pragma once
#include "engine/core/base.h"

namespace B64X {
// These functions encode and decode a text with a key that the game creates at each start. So the text can't be
// decoded after a restart.
Text Encode(std::string_view text);
Text Encode(int value);
Text Decode(std::string_view text);
int DecodeInt(std::string_view text);  // returns 0 for an empty text

// These functions encode and decode a text with the given key.
Text Encrypt(std::string_view value, std::string_view key);
Text Decrypt(std::string_view value, std::string_view key);

// Combines the bytes with the key by XOR. A second call with the same key restores them.
Text Encode(Text bytes, std::string_view key);

Text Sha1String(std::string_view text);  // returns lower-case hexadecimal digits
Text Sha1Byte(std::string_view text);    // returns the 20 bytes of the hash of the text in UTF-16
}  // namespace B64X
