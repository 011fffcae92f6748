#pragma once
#include "game/city/PlaceEntry.h"
#include "kit/ui.h"

// The bar below a building that works: it shows the job, its progress and the time left.
class homeProgress : public Node {
public:
    // The bar hangs below `anchor`, a node of the building.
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
