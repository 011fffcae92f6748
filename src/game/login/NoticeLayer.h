#pragma once
#include "kit/BaseLayer.h"
#include "kit/PageView.h"

// The operators' newest announcement, as text; a button leads to the page itself. It goes on the web-view root.
class NoticeLayer : public BaseLayer {
public:
    NoticeLayer();
    void showContent();  // fetches the page anew

private:
    PageView page_;
};
