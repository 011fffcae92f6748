/*
 * Packs and unpacks whole texts in memory with zlib. Unpacking goes piece by piece, so that the
 * limit applies before the text has grown.
 */
#include "host/deflate.h"

#include <zlib.h>

#include <memory>

namespace host {
namespace {

// zlib's input pointer isn't const, though it only reads from there.
Bytef* bytesOf(std::string_view text) { return reinterpret_cast<Bytef*>(const_cast<char*>(text.data())); }

}  // namespace

std::string deflated(std::string_view text) {
    // The bound covers the worst case; compress() then sets `size` to the length really used.
    uLongf size = compressBound(text.size());
    std::string bytes(size, '\0');
    compress(bytesOf(bytes), &size, bytesOf(text), text.size());
    bytes.resize(size);
    return bytes;
}

std::optional<std::string> inflated(std::string_view bytes, std::size_t most) {
    z_stream stream{};
    if (inflateInit(&stream) != Z_OK) return std::nullopt;
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
    stream.next_in = bytesOf(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());
    std::string text;
    char piece[1 << 15];
    int step = Z_OK;
    while (step == Z_OK) {
        stream.next_out = bytesOf({piece, sizeof piece});
        stream.avail_out = sizeof piece;
        step = inflate(&stream, Z_NO_FLUSH);
        const std::size_t size = sizeof piece - stream.avail_out;
        // Checked before appending, so a few bytes that expand enormously can't fill the memory.
        if (text.size() + size > most) return std::nullopt;
        text.append(piece, size);
    }
    // Input that breaks off ends the loop with Z_BUF_ERROR, so half a text isn't returned.
    return step == Z_STREAM_END ? std::optional(std::move(text)) : std::nullopt;
}

}  // namespace host
