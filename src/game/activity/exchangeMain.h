#pragma once
#include "game/activity/ActivityPage.h"
#include "game/activity/replies.h"

class DropItemView;

namespace exchangeMode {
Value getExchangeData();  // the activity's record; nothing when the request failed
bool exchange(long long offerId);
}  // namespace exchangeMode

// Offers that turn things into other things. The page counts for itself, as long as no answer is lost.
class exchangeMain : public ActivityPage {
public:
    exchangeMain();

private:
    struct Row {
        activity::Offer offer;
        Node* cell;
        std::vector<DropItemView*> needs;  // in the order of the offer's
    };
    void showOffers(const Value& record);
    void addRow(const activity::Offer& offer);
    static void showCounts(const Row& row);
    void exchange(Row& row);

    std::vector<Row> rows_;
};
