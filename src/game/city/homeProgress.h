#pragma once
#include "game/city/PlaceEntry.h"
#include "kit/ui.h"

// The bar below a building while something runs there: what it is, how far it is and how long it takes.
class homeProgress : public Node {
public:
    // Hangs below that node of the building.
    homeProgress(const Node& anchor, const PlaceEntry& entry);
    void update(const PlaceEntry& entry);

private:
    void tick();

    Label &time_, &job_;
    LoadingBar& bar_;
    Image& icon_;
    Node& jobGround_;
    long long begin_ = 0, finish_ = 0;
};
