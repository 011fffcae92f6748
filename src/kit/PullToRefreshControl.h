#pragma once
#include <functional>

#include "kit/ui.h"

// Lets a list load more: dragged far past an end and let go, or rolled against it with the wheel, it calls back. A
// hint beyond the list's end tells so. The owner adds the control to the list's content and makes a new one after
// emptying the list.
class PullToRefreshControl : public Node {
public:
    using Refresh = std::function<void()>;

    // Either callback may be missing: that end is then an ordinary one.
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
    bool ready_ = true;  // a finger must pull far; the wheel, which tells of no drag, needn't
};
