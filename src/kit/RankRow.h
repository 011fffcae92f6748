#pragma once
#include "kit/BaseLayer.h"

// A row of any ranking: the place, with a medal for the first three, a picture, a name, and figures to the right.
class RankRow : public BaseWidget {
public:
    struct Entry {
        int rank = 0;           // 0 shows a dash
        std::string picture{};  // a path; none moves the name up to the place
        std::string name{}, below{};
        std::vector<std::string> figures{};  // columns of equal width, over the right half
        bool own = false;                    // the player's own row stands out
    };
    RankRow(double width, const Entry& entry);

    // The right half of the row, for rewards or a button in place of figures.
    Node& rightHalf() const { return ui("figures"); }
};
