#pragma once
#include <functional>
#include <string>
#include <vector>

#include "doors/guide.h"
#include "kit/BaseLayer.h"
#include "kit/richText.h"

// A speech, written letter by letter. The first tap completes the text. The next tap closes the speech, runs the
// callback and lets the tutorial continue.
class DialogueLayer : public BaseLayer {
public:
    using enum dialogue::Place;
    using Options = dialogue::Options;
    DialogueLayer(std::string text, std::function<void()> clickCallback, Options options);

protected:
    void onEnter() override;
    void onExit() override;

private:
    void showSpeaker(const Options& options);
    void write();
    void finish();
    void tapped();

    std::string text_, shown_;
    std::vector<std::string> pieces_;  // parts that appear at once: single letters and whole coloured passages
    std::size_t next_ = 0;
    int writing_ = 0;
    gameTools::MarkupText* rich_;
    std::function<void()> clickCallback_;
};
