#pragma once
#include <functional>
#include <memory>
#include <string>

#include "core/json.h"
#include "core/vhHttpEx.h"
#include "host/signal.h"

// Keeps a dead server from stalling every refresh: after a failed fetch the reads that the game makes by itself find
// nothing for a while. A tap of the player asks anew.
class Patience {
public:
    // Runs the fetch, which tells whether it succeeded, unless one has just failed. False when nothing came.
    bool tries(const std::function<bool()>& fetch);

private:
    double askAgainAt_ = 0;
};

// What every cache of the player's state shares: one block of the server's replies, known by its name.
class BlockModel {
public:
    // Most blocks are asked for by name. A method of its own answers with the block as that part of its data, or, where
    // the block has no name, with nothing else.
    explicit BlockModel(std::string block, std::string method = "data/index")
        : block_(std::move(block)), method_(std::move(method)) {}
    virtual ~BlockModel() = default;

    // Keeps a block as it came. What is no block is ignored: the old one stays.
    virtual void SetData(const Value& block) = 0;
    // Tells the screens and models that follow this one.
    virtual void NotificationUpdateShow() = 0;
    virtual void forget() = 0;  // another player logs in

    // Asks the server for the block and waits, at most 12 seconds. False when nothing new was stored.
    bool RequestData();
    // The same without waiting; `done` runs only when a block was stored.
    void RequestData_Async(std::function<void()> done = {});

    // The same, and `done` hears how it went whatever came.
    void request(Answered done, Busy busy = Busy::no);

    const std::string& blockName() const { return block_; }

protected:
    void fetchForRead() {
        patience_.tries([this] { return RequestData(); });
    }
    virtual bool accept(const Value& reply);  // stores and notifies from the data of the method's reply

private:
    Json fields() const;

    std::string block_, method_;
    Patience patience_;
};

// A cache of one block as a record. A reader keeps what it got: the next store doesn't touch it.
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

    // The block, fetched first when there is none yet; nothing when that failed.
    Ptr GetData() {
        if (!now_) fetchForRead();
        return now_;
    }
    // The block if one is held; never asks.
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

    // Another one after each store: tells whether an answer made from the block still holds.
    unsigned version() const { return version_; }

    // Raised after each store with the block and the one before it; at the first store both are the same.
    host::Signal<const Block&, const Block&> changed;

protected:
    virtual void rebuild(const Block&) {}  // the indexes that a model answers from
    const Ptr& before() const { return before_; }
    // A record of the held block, which it keeps alive.
    template <class Record>
    std::shared_ptr<const Record> part(const Record* record) const {
        return record ? std::shared_ptr<const Record>(now_, record) : nullptr;
    }

private:
    Ptr now_, before_;
    unsigned version_ = 0;
};
