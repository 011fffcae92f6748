/*
 * Fetches a model's block from the server, either waiting for the reply or with a callback. Both
 * ways lead to accept, which takes the block out of the reply, stores it and tells the followers.
 */
#include "state/model.h"

#include "host/clock.h"
#include "stage/director.h"

namespace {
constexpr double patience = 10;  // seconds after a failed fetch during which the game's own reads don't ask again
}

bool Patience::tries(const std::function<bool()>& fetch) {
    if (host::clock::steady() < askAgainAt_ && !stage::director().touching()) return false;
    const bool came = fetch();
    askAgainAt_ = came ? 0 : host::clock::steady() + patience;
    return came;
}

// "data/index" must be told which block is wanted; other methods get an empty object.
Json BlockModel::fields() const { return method_ == "data/index" ? Json{{"name", {block_}}} : Json::object(); }

bool BlockModel::RequestData() {
    const Reply reply = g_vhHttp->ask(method_, fields());
    return reply && accept(reply.data);
}

void BlockModel::RequestData_Async(std::function<void()> done) {
    // The callback keeps a plain `this`, so the model must still exist when the reply comes.
    g_vhHttp->post(method_, fields(), [this, done = std::move(done)](const Reply& reply) {
        if (reply && accept(reply.data) && done) done();
    });
}

void BlockModel::request(Answered done, Busy busy) {
    const auto take = [this, done = std::move(done)](const Reply& reply) {
        if (reply) accept(reply.data);
        if (done) done(reply);
    };
    g_vhHttp->post(method_, fields(), take, busy);
}

bool BlockModel::accept(const Value& reply) {
    const Value block = block_.empty() ? reply : reply[block_];
    if (!block.isBlock()) return false;
    // Store first: the notification hands out the block that is held by then.
    SetData(block);
    NotificationUpdateShow();
    return true;
}
