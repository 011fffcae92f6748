#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace host {

// Encrypts under a key of any length so that nobody can read or change the text unnoticed; the result is Base64 and
// differs each time.
std::string encrypt(std::string_view text, std::string_view key);
// The text again, or nothing when the key is another or anything was changed.
std::optional<std::string> decrypt(std::string_view encrypted, std::string_view key);

// The key for what this player's own files hide: random, made at first use, in a file that nobody else can read. Empty
// when it can't be kept, or can't be read: it never takes the place of one that may be readable again tomorrow.
std::string userKey();

}  // namespace host
