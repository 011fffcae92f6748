/*
 * Keeps the alliance's board and answers questions about its slots: which are new, which is idle,
 * what one holds. SetData() prepares the server's entries before storing them, and the queries
 * read that stored board. Changes go to the server as blocking requests that return whether it
 * agreed.
 */
#include "state/AllianceCommentData.h"

#include <bitset>

#include "core/clock.h"
#include "core/localization.h"

namespace {
constexpr int slots = 8, newSeconds = 360 * 24;
}

void AllianceCommentData::SetData(const Value& board) {
    // An empty answer leaves the stored board as it is.
    if (!board) return;
    auto entries = std::make_shared<std::vector<BoardEntry>>(board.as<std::vector<BoardEntry>>());
    // The built-in greeting comes without texts.
    const auto greeting = std::ranges::find(*entries, 0, &BoardEntry::player_id);
    // Filled in before storing, because isVaildData() rejects an entry without texts and the
    // greeting's slot would count as idle.
    if (greeting != entries->end()) {
        greeting->title = g_tr("allianceCommentDefaultTitle");
        greeting->content = g_tr("allianceCommentDefaultContent");
    }
    store(std::move(entries));
}

bool AllianceCommentData::isNew(const BoardEntry& entry) const {
    return isVaildData(entry) && g_clock->getCurServerTime() - entry.update_time < newSeconds;
}

bool AllianceCommentData::haveNew() {
    const Ptr board = GetData();
    return board && std::ranges::any_of(*board, [this](auto& entry) { return isNew(entry); });
}

BoardEntry AllianceCommentData::getCommentDataByOrderId(int orderId) {
    if (const Ptr board = GetData()) {
        const auto found = std::ranges::find(*board, orderId, &BoardEntry::order_id);
        if (found != board->end()) return *found;
    }
    // Carries the slot number, so the caller can still tell which slot it is; the empty texts make
    // isVaildData() false.
    return {.order_id = orderId};
}

std::optional<int> AllianceCommentData::getAnIdleOrderId() {
    std::bitset<slots> written;
    if (const Ptr board = GetData()) {
        // Slots 1 to 8 become bits 0 to 7; set() would throw on a number outside them. With 1, 2
        // and 4 written, the result is 3.
        for (const BoardEntry& entry : *board)
            if (entry.order_id >= 1 && entry.order_id <= slots && isVaildData(entry)) written.set(entry.order_id - 1);
    }
    for (int slot = 0; slot < slots; ++slot)
        if (!written[slot]) return slot + 1;
    return {};
}

bool AllianceCommentData::changeComment(int orderId, const std::string& title, const std::string& content,
                                        long long update_time) {
    const Json change = {{"orderId", orderId}, {"title", title}, {"text", content}, {"updateTime", update_time}};
    return g_vhHttp->ask("guild/changeBoard", change).ok;
}

bool AllianceCommentData::swapComment(int pos1, int pos2, long long updateTime1, long long updateTime2) {
    if (pos1 == pos2) return false;
    const Json swap = {
        {"orderId1", pos1}, {"orderId2", pos2}, {"updateTime1", updateTime1}, {"updateTime2", updateTime2}};
    return g_vhHttp->ask("guild/swapBoard", swap).ok;
}
