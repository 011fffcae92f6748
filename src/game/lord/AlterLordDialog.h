#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// What the dialogs that change the lord's name and portrait share.
class AlterLordDialog : public BaseLayer {
protected:
    // `cost` is the row of Cost with the price; `changed` runs after a change.
    AlterLordDialog(int cost, std::function<void()> changed);

    // Whether the models tell what a change costs now. After an order that failed the server is asked: it may have
    // been carried out all the same.
    bool knowsPrice();
    void alter(Json fields);  // and closes, once the server has agreed

    const int price_;

private:
    std::function<void()> changed_;
    bool doubts_ = false;
};
