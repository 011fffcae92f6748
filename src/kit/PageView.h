#pragma once
#include <string>
#include <vector>

#include "kit/ui.h"
#include "state/pageText.h"

// Shows the text of web pages in a list. Links lead to other pages, and the way back is kept as in a browser.
class PageView {
public:
    explicit PageView(ListView& list);

    void load(const std::string& address);
    void goBack() { go(-1); }
    void goForward() { go(1); }
    void reload();
    void openInBrowser() const;  // opens the shown page

private:
    void go(int steps);
    void show(std::vector<PageParagraph> text);

    ListView& list_;
    std::vector<std::string> visited_;
    std::size_t at_ = 0;  // index in visited_
    unsigned asked_ = 0;
    std::vector<PageParagraph> text_;
};
