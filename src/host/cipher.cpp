/*
 * Encrypts and decrypts short texts with AES-256-GCM and keeps a random key in the player's
 * folder. Both directions set up their cipher in begin() and share one layout, nonce first and tag
 * last, wrapped in Base64. A failing library throws, while a text that can't be decrypted gives
 * nothing.
 */
#include "host/cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

#include "host/digest.h"
#include "host/files.h"

namespace host {
namespace {

// AES-256-GCM; what is sent is nonce, ciphertext and tag.
constexpr int nonceSize = 12, tagSize = 16;

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

// SHA-256 turns a key of any length into the 32 bytes that AES-256 takes. The nonce's 12 bytes are
// the default length for GCM, so no length is set.
Context begin(bool toEncrypt, std::string_view key, const unsigned char* nonce) {
    unsigned char wide[EVP_MAX_MD_SIZE];
    Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    if (!context || !EVP_Digest(key.data(), key.size(), wide, nullptr, EVP_sha256(), nullptr) ||
        !EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, wide, nonce, toEncrypt))
        throw std::runtime_error("no cipher could be made");
    return context;
}

}  // namespace

std::string encrypt(std::string_view text, std::string_view key) {
    // A text of 5 bytes takes 12 + 5 + 16 = 33 bytes, which become 44 characters of Base64.
    std::string out(nonceSize + text.size() + tagSize, '\0');
    // Each call needs a new nonce: GCM loses its protection when one is used twice under the same
    // key.
    if (RAND_bytes(bytes(out), nonceSize) != 1) throw std::runtime_error("no random numbers");
    const Context context = begin(true, key, bytes(out));
    int written = 0, rest = 0;
    unsigned char* sealed = bytes(out) + nonceSize;
    // GCM keeps the length of the text, so the tag belongs right behind it. The tag exists only
    // after the final step.
    if (!EVP_EncryptUpdate(context.get(), sealed, &written, bytes(text), static_cast<int>(text.size())) ||
        !EVP_EncryptFinal_ex(context.get(), sealed + written, &rest) ||
        !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, tagSize, sealed + text.size()))
        throw std::runtime_error("nothing could be encrypted");
    return base64(out);
}

std::optional<std::string> decrypt(std::string_view encrypted, std::string_view key) {
    std::optional<std::string> data = fromBase64(encrypted);
    // Anything below 28 bytes would make the subtraction for the text's size wrap around. Exactly
    // 28 is an empty text.
    if (!data || data->size() < nonceSize + tagSize) return std::nullopt;
    const Context context = begin(false, key, bytes(*data));
    std::string text(data->size() - nonceSize - tagSize, '\0');
    int written = 0, rest = 0;
    unsigned char* sealed = bytes(*data) + nonceSize;
    // The final step compares the tag, so the tag must be set before it, and the text may be
    // returned only after it.
    if (!EVP_DecryptUpdate(context.get(), bytes(text), &written, sealed, static_cast<int>(text.size())) ||
        !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, tagSize, sealed + text.size()) ||
        EVP_DecryptFinal_ex(context.get(), bytes(text) + written, &rest) <= 0)
        return std::nullopt;
    return text;
}

std::string userKey() {
    constexpr std::size_t size = 32;
    const files::Path path = files::writable() / "key";
    const auto kept = files::readFile(path);
    // A file of fewer than 32 bytes doesn't count as a key and is replaced below.
    if (kept && kept->size() >= size) return *kept;
    std::error_code ignored;
    if (!kept && std::filesystem::exists(path, ignored)) return {};
    std::string key(size, '\0');
    if (RAND_bytes(bytes(key), size) != 1) throw std::runtime_error("no random numbers");
    // The Base64 form has 44 characters, so it passes the size check at the next start.
    key = base64(key);
    return files::writeWhole(path, key) ? key : std::string();
}

}  // namespace host
