#pragma once
#include <future>
#include <map>
#include <string>
#include <utility>

#include "stage/pixels.h"

namespace stage {

// Pictures and glyphs are loaded when they are first drawn, and a new window may need hundreds of them. This class
// spreads that work over several frames.
class Making {
public:
    // Limits how long this frame may spend on loading pictures and glyphs. At least one is loaded; the rest is missing
    // from this frame. Words::all loads every glyph regardless, because a question can't be answered before it can be
    // read.
    enum class Words { limited, all };
    void limit(double seconds, Words words = Words::limited);
    void unlimit() { limited_ = false; }
    bool lacks() const { return lacks_; }  // whether something is missing from this frame

    bool allows();  // asked before each load; on false the thing stays missing in this frame
    bool allowsLetter() { return words_ == Words::all || allows(); }
    // Returns the pixels of a file, or nothing when the file isn't loaded yet. Large files are read in another thread.
    std::optional<Bitmap> read(const Pixels& file, bool withLevels);
    // Lifts the limit while a picture is composed that will be cached.
    template <class Work>
    void whole(const Work& work) {
        const bool limited = std::exchange(limited_, false);
        work();
        limited_ = limited;
    }

private:
    bool limited_ = false, begun_ = false, lacks_ = false;
    Words words_ = Words::limited;
    double end_ = 0;
    std::map<std::string, std::future<Bitmap>> coming_;
};

}  // namespace stage
