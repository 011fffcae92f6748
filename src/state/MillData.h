#pragma once
#include "core/Retry.h"
#include "data/values.h"
#include "stage/geometry.h"
#include "state/model.h"

struct PlayerMill {
    long long begin_time{};  // start of the product in work
    int num{};               // number of places, with the one in work
    struct Product {
        enum class Status { waiting, done, inWork };
        int item_id{}, second{};
        Status status{};
    };
    std::vector<Product> item_ids;
};

// The mill and its queue of products.
class MillData : public Model<PlayerMill> {
public:
    MillData() : Model("PlayerMill") {}

    // Collects the finished products. Then `collected` is raised with them and the point of the screen where they
    // appear.
    void RequestCollect_Async(std::optional<stage::Vec2> startPos = {}, Busy busy = Busy::no);
    host::Signal<const std::vector<data::DropTriple>&, std::optional<stage::Vec2>> collected;

    bool isHaveCollectionRes();  // whether a product is finished

    struct Working {
        int item_id{};
        long long begin_time{}, finish_time{};
    };
    // The product in work; empty without one. After its end the block is fetched again.
    std::optional<Working> getWorkingInfo();

    void forget() override;

private:
    void askAgain();

    Retry retry_{{.first = 2, .longest = 30, .tries = 0}};
};

inline MillData* g_millData = nullptr;
