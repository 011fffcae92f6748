#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace host {

// Encrypts a text under a key of any length, so that nobody can read or change it unnoticed. The result is Base64 and
// differs each time.
std::string encrypt(std::string_view text, std::string_view key);
// Decrypts a text. Returns nothing when the key is wrong or the text was changed.
std::optional<std::string> decrypt(std::string_view encrypted, std::string_view key);

// The key for secrets in this player's own files. It is random, made at first use, and stored in a file that nobody
// else can read. Empty when the file can't be written or read: an existing key is never replaced, since it may be
// readable again later.
std::string userKey();

}  // namespace host
