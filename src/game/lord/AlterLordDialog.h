#pragma once
#include <functional>

#include "kit/BaseLayer.h"

// What the dialogs that change the lord's name and portrait share.
class AlterLordDialog : public BaseLayer {
protected:
    // `cost` is the row of Cost with the price; `changed` runs after a change.
    AlterLordDialog(int cost, std::function<void()> changed);

    void alter(Json fields);  // and closes, once the server has agreed

    const int price_;

private:
    std::function<void()> changed_;
};
