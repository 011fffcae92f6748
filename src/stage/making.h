#pragma once
#include <future>
#include <map>
#include <string>
#include <utility>

#include "stage/pixels.h"

namespace stage {

// Pictures and letters are made when they are first drawn, and a new window may need hundreds of them. This says how
// much of that one frame does.
class Making {
public:
    // From now on things are made for so long, and at least one; what is left over lacks in this frame. Letters may be
    // left out of that: a question can't be answered before its words are there.
    enum class Words { limited, all };
    void limit(double seconds, Words words = Words::limited);
    void unlimit() { limited_ = false; }
    bool lacks() const { return lacks_; }

    bool allows();  // asked before each thing; no: it must be left out
    bool allowsLetter() { return words_ == Words::all || allows(); }
    // The pixels of a file; nothing when they must be left out. Large ones are read beside the game.
    std::optional<Bitmap> read(const Pixels& file, bool withLevels);
    // For what is drawn of other things and kept: none of them may lack in it.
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
