#pragma once
#include "game/activity/ActivityPage.h"
#include "game/activity/replies.h"

class DropItemView;

namespace exchangeMode {
Value getExchangeData();  // the activity's record; empty on failure
bool exchange(long long offerId);
}  // namespace exchangeMode

// Offers that exchange things for other things. The page computes the new counts itself. Only after a lost answer does
// it fetch them again.
class exchangeMain : public ActivityPage {
public:
    exchangeMain();

private:
    struct Row {
        activity::Offer offer;
        Node* cell;
        std::vector<DropItemView*> needs;  // icons, in the order of `offer.consume`
    };
    void showOffers(const Value& record);
    void addRow(const activity::Offer& offer);
    static void showCounts(const Row& row);
    void exchange(Row& row);

    std::vector<Row> rows_;
};
