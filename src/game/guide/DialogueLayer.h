#pragma once
#include <functional>
#include <string>
#include <vector>

#include "doors/guide.h"
#include "kit/BaseLayer.h"
#include "kit/richText.h"

// Somebody speaks: the text is written letter by letter. The first tap completes it, the next ends the speech, runs the
// callback and lets the tutorial go on.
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
    std::vector<std::string> pieces_;  // what comes at a time: a letter, or a coloured part as a whole
    std::size_t next_ = 0;
    int writing_ = 0;
    gameTools::MarkupText* rich_;
    std::function<void()> clickCallback_;
};
