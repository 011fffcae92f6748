#pragma once
#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

struct evp_md_ctx_st;

namespace host {

// Writes a file that comes from outside, counts its bytes and makes its digest. The file is deleted unless it is kept.
// It belongs in a temporary place such as the update's staging folder: a process that is killed leaves half of it, and
// nothing is flushed to the disk.
class CheckedFile {
public:
    explicit CheckedFile(std::filesystem::path path);  // also makes its folders
    ~CheckedFile();
    CheckedFile(const CheckedFile&) = delete;

    bool write(std::string_view bytes);
    std::uint64_t size() const { return size_; }
    std::string md5();  // in lower-case hex; may be called once, after the last write
    bool keep();

private:
    std::filesystem::path path_;
    int file_;
    evp_md_ctx_st* digest_;
    std::uint64_t size_ = 0;
    bool kept_ = false;
};

}  // namespace host
