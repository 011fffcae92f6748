#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace host {

// A file from outside while it is written, counted and hashed; it is deleted unless it is kept. A process that is killed
// leaves half of it, so its place is a temporary one, such as the update's staging folder.
class CheckedFile {
public:
    explicit CheckedFile(std::filesystem::path path);  // makes the folders above it
    ~CheckedFile();
    CheckedFile(const CheckedFile&) = delete;

    bool write(std::string_view bytes);
    std::uint64_t size() const { return size_; }
    std::string md5();  // lower-case hex; once, after the last write
    bool keep();

private:
    std::filesystem::path path_;
    int file_;
    evp_md_ctx_st* digest_;
    std::uint64_t size_ = 0;
    bool kept_ = false;
};

}  // namespace host
