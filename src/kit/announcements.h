#pragma once
#include <optional>
#include <string>

#include "core/json.h"
#include "core/localization.h"

// What the server announces to everybody, as a text with markup; nothing for a kind that says nothing.
std::optional<std::string> foramtStr(const Value& announcement);

// The sentences that announcements are made of, for the strip and for the chat.
namespace announcements {

enum Notice {  // rows of Title_notice
    cityWon = 1,
    cityLost,
    fieldWon,
    fieldLost,
    fortressWon,
    fortressLost,
    bestGeneral,
    bossKilled,
    equipmentAdvanced,
    bestEquipmentAdvanced,
    goodGeneral,
    appointed = 13,
    punished,
    itemWon,
    generalTurnedGod,
    redEquipmentAdvanced,
    equipmentTurnedRed
};
std::string notice(int row, const localization::Params& params);

// What a player or an alliance calls itself in that field of a record: never markup.
std::string name(const Value& record, std::string_view field);

// That text of a table's row; "" without the row.
template <class Row>
std::string textOf(const Row* row, int Row::*text) {
    return row ? g_tr(row->*text) : "";
}

}  // namespace announcements
