#pragma once
#include <optional>

#include "state/model.h"

// A slot of the alliance's board, an entry of "GuildBoard".
struct BoardEntry {
    long long id{}, guild_id{};
    int order_id{};         // 1 to 8
    long long player_id{};  // author; 0: the built-in greeting
    std::string nick;
    int avatar_id{};
    std::string title, content;
    long long update_time{};
};

class AllianceCommentData : public Model<std::vector<BoardEntry>> {
public:
    AllianceCommentData() : Model("", "guild/showBoard") {}

    void SetData(const Value& board) override;

    bool haveNew();
    bool isNew(const BoardEntry& entry) const;  // written within the last 2.4 hours
    static bool isVaildData(const BoardEntry& entry) { return !entry.title.empty() && !entry.content.empty(); }
    BoardEntry getCommentDataByOrderId(int orderId);  // an empty entry for a slot without text
    std::optional<int> getAnIdleOrderId();

    // Both wait for the server. They send the slot's time as it was last seen, so a change that somebody else made
    // meanwhile wins. Empty texts clear a slot.
    bool changeComment(int orderId, const std::string& title, const std::string& content, long long update_time);
    bool swapComment(int pos1, int pos2, long long updateTime1, long long updateTime2);
};

inline AllianceCommentData* g_allianceCommentData = nullptr;
