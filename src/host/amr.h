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

inline constexpr int rate = 8000;  // samples a second
inline constexpr int frame = rate / 50;

// Encodes speech as it comes in.
class Writer {
public:
    Writer();
    void add(std::span<const std::int16_t> speech);
    std::string finish();  // the whole file; "" when nothing was said

private:
    void encode();
    struct End {
        void operator()(void* encoder) const;
    };
    std::unique_ptr<void, End> encoder_;
    std::vector<std::int16_t> started_;  // less than a frame
    std::string file_;
};

// The speech in a file, no more than a minute of it; nothing when there is none, or the file is broken.
std::optional<std::vector<std::int16_t>> decode(std::string_view file);

}  // namespace host::amr
