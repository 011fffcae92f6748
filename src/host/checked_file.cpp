/*
 * Streams bytes into a file and an MD5 digest together, and deletes the file at destruction unless
 * keep() succeeded. The constructor reports no failure: a file that couldn't be opened leaves the
 * descriptor at -1, on which writing bytes and keep() fail.
 */
#include "host/checked_file.h"

#include <fcntl.h>
#include <openssl/evp.h>
#include <unistd.h>

#include <utility>

namespace host {

CheckedFile::CheckedFile(std::filesystem::path path)
    : path_(std::move(path)), digest_(EVP_MD_CTX_new()) {
    EVP_DigestInit_ex(digest_, EVP_md5(), nullptr);
    const auto open = [this] { return ::open(path_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600); };
    // Folders are made only after a first attempt failed, so the usual case costs one call.
    if ((file_ = open()) >= 0) return;
    std::error_code ignored;
    std::filesystem::create_directories(path_.parent_path(), ignored);
    file_ = open();
}

CheckedFile::~CheckedFile() {
    if (file_ >= 0) ::close(file_);
    if (!kept_) ::unlink(path_.c_str());
    EVP_MD_CTX_free(digest_);
}

bool CheckedFile::write(std::string_view bytes) {
    // Digest and size count the bytes before they reach the disk, even when writing then fails.
    EVP_DigestUpdate(digest_, bytes.data(), bytes.size());
    size_ += bytes.size();
    while (!bytes.empty()) {
        const ssize_t written = ::write(file_, bytes.data(), bytes.size());
        if (written <= 0) return false;
        bytes.remove_prefix(static_cast<std::size_t>(written));
    }
    return true;
}

std::string CheckedFile::md5() {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned count = 0;
    EVP_DigestFinal_ex(digest_, bytes, &count);
    constexpr std::string_view digits = "0123456789abcdef";
    std::string hex;
    for (unsigned i = 0; i < count; ++i) hex += {digits[bytes[i] >> 4], digits[bytes[i] & 15]};
    return hex;
}

// The descriptor becomes -1 so that the destructor doesn't close it again. A failed close leaves
// kept_ false, and the file is deleted.
bool CheckedFile::keep() { return kept_ = ::close(std::exchange(file_, -1)) == 0; }

}  // namespace host
