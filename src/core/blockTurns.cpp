#include "core/blockTurns.h"

#include <algorithm>
#include <map>
#include <memory>

#include "core/autoCallback.h"
#include "core/vhHttpEx.h"
#include "host/fresh.h"

namespace {

constexpr std::string_view blocksByName = "data/index";

struct Block {
    long long held = 0, latest = 0;  // turns of the requests that brought the block
    bool hasName = false;            // whether the block can be requested by its name
};

struct State {
    std::map<std::string, Block> blocks;
    std::weak_ptr<const void> renewal;  // exists until the renewal is answered or dropped
};
constinit host::Fresh<State> m;
long long lastTurn = 0;

void hold(const Value& brought, long long turn, bool byName) {
    brought.each([&](std::string_view name, const Value&) {
        Block& block = m->blocks[std::string(name)];
        block.held = turn;
        block.latest = std::max(block.latest, turn);
        block.hasName |= byName;
    });
}

std::vector<std::string> setBack() {
    std::vector<std::string> names;
    for (const auto& [name, block] : m->blocks)
        if (block.hasName && block.held < block.latest) names.push_back(name);
    return names;
}

void renew(const std::shared_ptr<const void>& underWay) {
    const std::vector<std::string> names = setBack();
    if (names.empty()) return;  // other answers have brought the blocks meanwhile
    // If this answer is lost, the next answer starts another renewal.
    const auto take = [underWay](const Reply& reply) {
        if (reply) g_vhHttp->hooks.playerState(reply.data);
    };
    g_vhHttp->post(blocksByName, {{"name", names}}, take, Busy::quiet);
}

}  // namespace

long long blockTurns::next() { return ++lastTurn; }

void blockTurns::note(std::string_view method, const Value& answer, long long turn) {
    hold(answer["basic"], turn, false);
    if (method == blocksByName) hold(answer["data"], turn, true);
    if (!m->renewal.expired() || setBack().empty()) return;
    const auto underWay = std::make_shared<const char>();
    m->renewal = underWay;
    g_autoCallback->addVelaList([underWay] { renew(underWay); }, 0.5);
}
