#pragma once
#include <vector>

#include "data/values.h"
#include "kit/BaseLayer.h"

// Lists the items that the server has converted into seals (item 12200), each with its number of seals.
class ItemAutoConvertPop : public BaseLayer {
public:
    explicit ItemAutoConvertPop(const std::vector<data::DropTriple>& converted);

    static void showConverted(const Value& extra);  // `extra` is part of a reply; without conversions nothing opens
};
