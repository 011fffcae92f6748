#pragma once
#include <functional>
#include <memory>
#include <string>

#include "core/json.h"
#include "core/vhHttpEx.h"
#include "host/signal.h"

// Keeps a server that doesn't answer from stalling every refresh. After a failed fetch, the game's own reads get no
// data for a while and don't ask again. A tap of the player does ask again.
class Patience {
public:
    // Runs `fetch`, which returns whether it succeeded, unless an earlier one has just failed. False when no data came.
    bool tries(const std::function<bool()>& fetch);

private:
    double askAgainAt_ = 0;
};

// The common part of all models. A model holds one block of the player's state, which the server sends under the
// block's name.
//
// `GetData()` returns the block and fetches it if there is none; `held()` never fetches. Both return a `shared_ptr`
// that stays valid and unchanged after the next store. `changed` is raised after each store: a screen follows it with
// `g_BagMode->changed.on(life(), …)`. Indexes are built in `rebuild`. A look-up of one record returns a pointer that
// keeps its block alive. app/wiring.cpp lists what follows a model as long as the game runs, such as other models.
class BlockModel {
public:
    // Most blocks are requested by their name. A block with a method of its own is a part of that method's data; if
    // `block` is empty, it is the whole data.
    explicit BlockModel(std::string block, std::string method = "data/index")
        : block_(std::move(block)), method_(std::move(method)) {}
    virtual ~BlockModel() = default;

    // Stores a block from the server. A value that isn't a block is ignored, and the old block stays.
    virtual void SetData(const Value& block) = 0;
    // Tells the screens and models that follow this model.
    virtual void NotificationUpdateShow() = 0;
    virtual void forget() = 0;  // called when another player logs in

    // Asks the server for the block and waits, at most 12 seconds. False when no block was stored.
    bool RequestData();
    // The same without waiting. `done` runs only when a block was stored.
    void RequestData_Async(std::function<void()> done = {});

    // The same; `done` also runs after a failure.
    void request(Answered done, Busy busy = Busy::no);

    const std::string& blockName() const { return block_; }

protected:
    void fetchForRead() {
        patience_.tries([this] { return RequestData(); });
    }
    virtual bool accept(const Value& reply);  // takes the data of the method's reply, stores the block and notifies

private:
    Json fields() const;

    std::string block_, method_;
    Patience patience_;
};

// A model whose block is a record of type `Block`.
//
//     class BagData : public Model<ItemMap> {
//     public:
//         BagData() : Model("PlayerItem") {}
//     };
template <class Block>
class Model : public BlockModel {
public:
    using Ptr = std::shared_ptr<const Block>;
    using BlockModel::BlockModel;

    // The block; fetched first if there is none. Null if that failed.
    Ptr GetData() {
        if (!now_) fetchForRead();
        return now_;
    }
    // The block, or null if none is held. Never fetches.
    const Ptr& held() const { return now_; }

    void SetData(const Value& block) override {
        if (!block.isBlock()) return;
        store(std::make_shared<Block>(block.as<Block>()));
    }
    void store(std::shared_ptr<const Block> block) {
        before_ = now_ ? std::move(now_) : block;
        now_ = std::move(block);
        ++version_;
        rebuild(*now_);
    }
    void NotificationUpdateShow() override {
        if (const Ptr now = now_, before = before_; now) changed(*now, *before);
    }
    void forget() override {
        now_ = before_ = nullptr;
        ++version_;
        rebuild(Block{});
    }

    // Changes with each store. A caller that has computed something from the block can see whether it is still valid.
    unsigned version() const { return version_; }

    // Raised after each store with the new block and the old one. At the first store both are the same.
    host::Signal<const Block&, const Block&> changed;

protected:
    virtual void rebuild(const Block&) {}  // builds the model's indexes
    const Ptr& before() const { return before_; }
    // A pointer to a record of the held block. It keeps the block alive.
    template <class Record>
    std::shared_ptr<const Record> part(const Record* record) const {
        return record ? std::shared_ptr<const Record>(now_, record) : nullptr;
    }

private:
    Ptr now_, before_;
    unsigned version_ = 0;
};
