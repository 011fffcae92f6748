#pragma once
#include "kit/BaseLayer.h"

// A row of any ranking: the place, with a medal for the first three, a picture, a name, and figures to the right.
class RankRow : public BaseWidget {
public:
    struct Entry {
        int rank = 0;           // 0 shows a dash
        std::string picture{};  // path; without one the name moves next to the place
        std::string name{}, below{};
        std::vector<std::string> figures{};  // columns of equal width in the right half
        bool own = false;                    // highlights the player's own row
    };
    RankRow(double width, const Entry& entry);

    // The right half of the row, for rewards or a button instead of figures.
    Node& rightHalf() const { return ui("figures"); }
};
