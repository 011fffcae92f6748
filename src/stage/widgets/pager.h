#pragma once
#include "stage/widgets/list_view.h"

namespace stage {

// A horizontal list whose rows are pages as wide as the list. When it is released, it comes to rest on one of them.
class Pager : public ListView {
public:
    Pager();

    int page() const { return page_; }
    void showPage(int page, double seconds = 0.25);

    host::Signal<int> turned;  // another page is shown, by a finger or by showPage

protected:
    NodePtr copy() const override { return std::make_shared<Pager>(); }

private:
    void settle();

    int page_ = 0, watch_ = 0;
};

}  // namespace stage
