#include "state/model.h"

#include "core/vhHttpEx.h"
#include "host/clock.h"
#include "stage/director.h"

namespace {
constexpr double patience = 10;  // seconds for which a failed fetch answers the game's own reads
}

bool BlockModel::RequestData() {
    const Reply reply = g_vhHttp->ask("data/index", {{"name", {block_}}});
    return reply && accept(reply.data);
}

void BlockModel::RequestData_Async(std::function<void()> done) {
    g_vhHttp->post("data/index", {{"name", {block_}}}, [this, done = std::move(done)](const Reply& reply) {
        if (reply && accept(reply.data) && done) done();
    });
}

bool BlockModel::accept(const Value& reply) {
    const Value block = reply[block_];
    if (!block) return false;
    SetData(block);
    NotificationUpdateShow();
    return true;
}

void BlockModel::fetchForRead() {
    if (host::clock::steady() < askAgainAt_ && !stage::director().touching()) return;
    askAgainAt_ = RequestData() ? 0 : host::clock::steady() + patience;
}
