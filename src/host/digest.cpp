/*
 * Turns bytes into text forms: hex digests, Base64 and percent encoding. Only fromBase64() goes
 * the other way, and it checks its result by encoding it again with base64().
 */
#include "host/digest.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace host {
namespace {

// Each byte gives two digits, the high half first: 175 becomes "af".
std::string hex(const EVP_MD* kind, std::string_view data) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(data.data(), data.size(), digest, &length, kind, nullptr))
        throw std::runtime_error("no digest could be made");
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

}  // namespace

std::string md5(std::string_view data) { return hex(EVP_md5(), data); }

std::string sha1(std::string_view data) { return hex(EVP_sha1(), data); }

std::string base64(std::string_view data) {
    // Each started group of 3 bytes gives 4 characters: 5 bytes need 8, plus 1 for the zero. The
    // resize then cuts that zero off.
    std::string text((data.size() + 2) / 3 * 4 + 1, '\0');  // the encoder ends with a zero
    text.resize(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                reinterpret_cast<const unsigned char*>(data.data()), static_cast<int>(data.size())));
    return text;
}

std::optional<std::string> fromBase64(std::string_view text) {
    // The decoder works on groups of 4 characters, and the buffer has 3 bytes for each. An empty
    // text passes and gives empty data, not nothing.
    if (text.size() % 4 != 0) return std::nullopt;
    std::string data(text.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(reinterpret_cast<unsigned char*>(data.data()),
                        reinterpret_cast<const unsigned char*>(text.data()), static_cast<int>(text.size())) < 0)
        return std::nullopt;
    // The decoder turns padding into zero bytes, which have to go: "TQ==" gives 3 bytes, of which
    // only "M" stays.
    for (std::size_t end = text.size(); end > 0 && text[end - 1] == '=' && !data.empty(); --end) data.pop_back();
    // The decoder forgives blanks, misplaced padding and stray bits; only what encodes to the same text is Base64.
    if (base64(data) != text) return std::nullopt;
    return data;
}

std::string percentEncode(std::string_view text) {
    static constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    std::string out;
    // The letter must be unsigned, or bytes from 128 up could give a negative index below. Letters
    // outside ASCII are encoded byte by byte: 228 becomes "%E4".
    for (const unsigned char letter : text) {
        if (plain.find(static_cast<char>(letter)) != plain.npos) {
            out += static_cast<char>(letter);
        } else {
            out += '%';
            out += "0123456789ABCDEF"[letter >> 4];
            out += "0123456789ABCDEF"[letter & 15];
        }
    }
    return out;
}

}  // namespace host
