#pragma once
#include <optional>
#include <string>

#include "core/json.h"
#include "core/localization.h"

// Returns the text of a server announcement, with markup. Empty for a kind without a text.
std::optional<std::string> foramtStr(const Value& announcement);

// The sentences of announcements, for the strip and for the chat.
namespace announcements {

enum Notice {  // ids of rows of Title_notice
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

// Returns the name of a player or an alliance from a field of a record. Markup in it is taken literally.
std::string name(const Value& record, std::string_view field);

// Returns that text of a table's row; "" without a row.
template <class Row>
std::string textOf(const Row* row, int Row::*text) {
    return row ? g_tr(row->*text) : "";
}

}  // namespace announcements
