#pragma once
#include "kit/BaseLayer.h"
#include "kit/PageView.h"

// The operators' newest announcement as text, with a button that opens the web page. Put it on the web-view root.
class NoticeLayer : public BaseLayer {
public:
    NoticeLayer();
    void showContent();  // fetches the page again

private:
    PageView page_;
};
