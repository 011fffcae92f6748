#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

// AMR narrow band, the format of voice messages: speech of one channel in frames of 20 ms.
namespace host::amr {

inline constexpr int rate = 8000;  // samples for each second
inline constexpr int frame = rate / 50;

// Encodes speech while it is recorded.
class Writer {
public:
    Writer();
    void add(std::span<const std::int16_t> speech);
    std::string finish();  // returns the whole file; "" without speech

private:
    void encode();
    struct End {
        void operator()(void* encoder) const;
    };
    std::unique_ptr<void, End> encoder_;
    std::vector<std::int16_t> started_;  // samples of an unfinished frame
    std::string file_;
};

// Decodes the speech of a file, at most one minute. Returns nothing when the file is broken or has none.
std::optional<std::vector<std::int16_t>> decode(std::string_view file);

}  // namespace host::amr
