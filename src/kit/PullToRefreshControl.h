#pragma once
#include <functional>

#include "kit/ui.h"

// Lets a list load more. It calls back when the list is dragged far beyond an end and released, or when the mouse wheel
// turns against that end. A hint beyond the end says so. The owner adds the control to the list's content, and makes a
// new one after clearing the list.
class PullToRefreshControl : public Node {
public:
    using Refresh = std::function<void()>;

    // Either callback may be empty; that end is then an ordinary one.
    void addListner(ListView* target, Refresh upRefreshCb, Refresh downRefreshCb);

private:
    struct End {
        Refresh refresh;
        double hintFrom;  // in heights of the hint
        const char* pull;
    };
    void dragged(double y);
    void bounced(const End& end);

    ListView* list_ = nullptr;
    Label* hint_ = nullptr;
    End top_, bottom_;
    bool ready_ = true;  // a finger has to pull far first; the wheel needn't
};
