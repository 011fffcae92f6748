#pragma once
#include "core/Retry.h"
#include "data/values.h"
#include "stage/geometry.h"
#include "state/model.h"

struct PlayerMill {
    long long begin_time{};  // of the product in work
    int num{};               // places owned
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

    // Takes the finished products; `collected` then hears what they are, and from which point of the screen they fly.
    void RequestCollect_Async(std::optional<stage::Vec2> startPos = {});
    host::Signal<const std::vector<data::DropTriple>&, std::optional<stage::Vec2>> collected;

    bool isHaveCollectionRes();  // something is done

    struct Working {
        int item_id{};
        long long begin_time{}, finish_time{};
    };
    // The product in work. Once it should be done the block is asked for anew.
    std::optional<Working> getWorkingInfo();

    void forget() override;

private:
    void askAgain();

    Retry retry_{{.first = 2, .longest = 30, .tries = 0}};
};

inline MillData* g_millData = nullptr;
