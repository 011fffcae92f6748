#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// The common part of the dialogs that change the lord's name and portrait.
class AlterLordDialog : public BaseLayer {
protected:
    // `cost` is the row of Cost with the price. `changed` runs after a change.
    AlterLordDialog(int cost, std::function<void()> changed);

    // Whether the models know what a change costs now. After a failed order they are fetched anew, since the server may
    // have carried it out.
    bool knowsPrice();
    void alter(Json fields);  // closes the dialog when the server has agreed

    const int price_;

private:
    std::function<void()> changed_;
    bool doubts_ = false;
};
