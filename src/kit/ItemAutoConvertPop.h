#pragma once
#include <vector>

#include "data/values.h"
#include "kit/BaseLayer.h"

// Tells which items the server turned into general's seals (item 12200): each with the number of seals it became.
class ItemAutoConvertPop : public BaseLayer {
public:
    explicit ItemAutoConvertPop(const std::vector<data::DropTriple>& converted);

    static void showConverted(const Value& extra);  // of a reply; opens nothing when nothing was converted
};
