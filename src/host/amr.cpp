/*
 * Turns speech into AMR files and back with opencore-amrnb. Writer gathers samples until a frame
 * of 160 is full, encodes it and appends it to the file; finish closes the last frame. decode
 * walks through a file frame by frame.
 */
#include "host/amr.h"

#include <opencore-amrnb/interf_dec.h>
#include <opencore-amrnb/interf_enc.h>

#include <algorithm>
#include <array>

namespace host::amr {
namespace {

constexpr std::string_view head = "#!AMR\n";
constexpr std::size_t longest = 60 * rate;  // samples

// Length of a frame after its first byte, by its kind; 0 for kinds that speech doesn't use.
constexpr std::array<int, 16> lengths = {12, 13, 15, 17, 19, 20, 26, 31, 5, -1, -1, -1, -1, -1, -1, 0};

}  // namespace

void Writer::End::operator()(void* encoder) const { Encoder_Interface_exit(encoder); }

Writer::Writer() : encoder_(Encoder_Interface_init(0)) { started_.reserve(frame); }

void Writer::add(std::span<const std::int16_t> speech) {
    while (!speech.empty()) {
        // With 100 samples waiting, 200 new ones are split: 60 fill the frame, 140 begin the next.
        const std::size_t taken = std::min(speech.size(), frame - started_.size());
        started_.insert(started_.end(), speech.begin(), speech.begin() + static_cast<std::ptrdiff_t>(taken));
        speech = speech.subspan(taken);
        if (started_.size() == frame) encode();
    }
}

void Writer::encode() {
    unsigned char coded[32];
    const int size = Encoder_Interface_Encode(encoder_.get(), MR122, started_.data(), coded, 0);
    // The head comes with the first frame, so a recording without speech stays "".
    if (file_.empty()) file_ = head;
    file_.append(reinterpret_cast<const char*>(coded), static_cast<std::size_t>(size));
    started_.clear();
}

std::string Writer::finish() {
    if (!started_.empty()) {
        // Fills the last frame up with silence, as the encoder takes whole frames only.
        started_.resize(frame);
        encode();
    }
    return std::move(file_);
}

std::optional<std::vector<std::int16_t>> decode(std::string_view file) {
    if (!file.starts_with(head)) return {};
    file.remove_prefix(head.size());

    struct End {
        void operator()(void* decoder) const { Decoder_Interface_exit(decoder); }
    };
    const std::unique_ptr<void, End> decoder(Decoder_Interface_init());
    std::vector<std::int16_t> speech;
    while (!file.empty() && speech.size() < longest) {
        // Bits 3 to 6 of the first byte name the kind: 0x3C gives 7, so 31 bytes follow. An
        // unknown kind rejects the whole file.
        const int length = lengths[static_cast<unsigned char>(file[0]) >> 3 & 15];
        if (length < 0) return {};
        const std::size_t size = static_cast<std::size_t>(length) + 1;
        if (file.size() < size) break;  // the end was lost on its way
        speech.resize(speech.size() + frame);
        Decoder_Interface_Decode(decoder.get(), reinterpret_cast<const unsigned char*>(file.data()),
                                 speech.data() + speech.size() - frame, 0);
        file.remove_prefix(size);
    }
    if (speech.empty()) return {};
    return speech;
}

}  // namespace host::amr
