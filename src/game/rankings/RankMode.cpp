/*
 * Sends the three ranking requests through fetch(), which posts for the asker, reads the named
 * list out of a successful reply and hands the entries to `fn`.
 */
#include "game/rankings/RankMode.h"

namespace RankMode {
namespace {

template <class Entry>
void fetch(Bound& asker, const char* method, Json fields, const char* list, Listed<Entry> fn) {
    // `list` is kept as a bare pointer until the reply, so callers must pass a string literal.
    const auto answered = [list, fn = std::move(fn)](const Reply& reply) {
        if (reply) fn(reply.data[list].as<std::vector<Entry>>());
    };
    asker.post(method, std::move(fields), answered, Busy::yes);
}

}  // namespace

void getRank(Bound& asker, int type, Listed<RankEntry> fn) {
    fetch(asker, "Player/getRank", {{"type", type}}, "Rank", std::move(fn));
}

void rankList(Bound& asker, Listed<CrossKillEntry> fn) {
    fetch(asker, "cross/rankList", Json::object(), "rank_list", std::move(fn));
}

void resultList(Bound& asker, Listed<CrossResultEntry> fn) {
    fetch(asker, "cross/resultList", Json::object(), "result_list", std::move(fn));
}

}  // namespace RankMode
