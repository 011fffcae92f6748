/*
 * Turns a server record into a sentence. foramtStr picks a builder by the record's type; the
 * builder chooses a row id from Notice, collects the parameters, and lets notice fill them into
 * the translated text of that row. Names pass through name, so that their markup has no effect. An
 * unknown type gives an empty optional, while a row missing from the table gives an empty string.
 */
#include "kit/announcements.h"

#include "data/tables.h"
#include "kit/richText.h"
#include "state/BuffMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerMode.h"

using namespace announcements;

namespace {

using Text = std::optional<std::string>;

// The type selects the row and battle_win the column: type 2 with battle_win 0 reads rows[1].lost,
// which is cityLost. The order of rows must therefore follow the types 1 to 3. A battle_win other
// than 0 or 1 leads to id 0, which no Notice has.
Text battle(const Value& it) {
    struct Row {
        int won, lost;
    };
    static constexpr Row rows[] = {{fieldWon, fieldLost}, {cityWon, cityLost}, {fortressWon, fortressLost}};
    const long long type = it["battle_type"].integer(), win = it["battle_win"].integer();
    if (type < 1 || type > 3) return {};
    const Row& row = rows[type - 1];
    const int text = win == 1 ? row.won : win == 0 ? row.lost : 0;
    // A fortress is fought over by alliances, so its sentence takes their short names and no power
    // losses.
    if (type == 3)
        return notice(text, {{"guildnameA", name(it, "battle_attacker_guild_short_name")},
                             {"guildnameB", name(it, "battle_defender_guild_short_name")}});
    return notice(text, {{"playernameA", name(it, "player_nick")},
                         {"powerA", it["battle_attacker_power_loss"].integer()},
                         {"playernameB", name(it, "battle_defender_player_nick")},
                         {"powerB", it["battle_defender_power_loss"].integer()}});
}

Text recruited(const Value& it) {
    const auto* general = GeneralMode::GetBasicInfo(static_cast<int>(it["general_id"].integer()), 1);
    if (!general) return {};
    // Quality 5 and 4 have sentences of their own. Lower ones use id 0, which no Notice has.
    const int row = general->general_quality == 5 ? bestGeneral : general->general_quality == 4 ? goodGeneral : 0;
    return notice(row, {{"playername", name(it, "player_nick")}, {"generalname", g_tr(general->general_name)}});
}

Text killed(const Value& it) {
    const auto* boss = g_data->npc.find(it["boss_npc_id"].integer());
    // textOf accepts a null row, so an unknown boss leaves its name empty but keeps the sentence.
    return notice(bossKilled,
                  {{"playername", name(it, "player_nick")}, {"bossname", textOf(boss, &data::Npc::monster_name)}});
}

Text advanced(const Value& it) {
    const auto* equipment = g_data->equipment.find(it["equipment_id"].integer());
    if (!equipment) return {};
    const long long star = it["equipment_star"].integer();
    // A general without a star has just become red.
    const int row = star <= 0                    ? equipmentTurnedRed
                    : equipment->quality_id == 5 ? bestEquipmentAdvanced
                                                 : equipmentAdvanced;
    // The record holds the star that was reached: equipment_star 3 gives 2 as "startstar" and 3 as
    // "endstar".
    return notice(row, {{"playername", name(it, "player_nick")},
                        {"equipmentname", g_tr(equipment->equip_name)},
                        {"startstar", star - 1},
                        {"endstar", star}});
}

Text appointment(const Value& it) {
    // A new post changes the player's rights, whether its text is shown or not.
    const auto player = g_PlayerMode->held();
    // Formatting has a side effect here: each call for an appointment of the held player requests
    // the buffs again, so don't format such a record just to measure or compare it.
    if (player && player->id == it["target_player_id"].integer()) g_BuffMode->RequestDataAsync();
    const auto* post = g_data->king_appoint.find(it["target_player_job"].integer());
    return notice(post && post->type == 1 ? appointed : punished,
                  {{"playernameA", name(it, "king_nick")},
                   {"playernameB", name(it, "target_player_nick")},
                   {"playertitle", textOf(post, &data::King_appoint::position_name)}});
}

Text won(const Value& it) {
    return notice(itemWon, {{"playername", name(it, "player_nick")},
                            {"itemname", textOf(g_data->item.find(it["item_id"].integer()), &data::Item::item_name)}});
}

Text turnedGod(const Value& it) {
    const auto* general = GeneralMode::GetBasicInfo(static_cast<int>(it["general_id"].integer()), 1);
    return notice(generalTurnedGod, {{"playername", name(it, "player_nick")},
                                     {"generalname", textOf(general, &data::General::general_name)}});
}

}  // namespace

std::string announcements::name(const Value& record, std::string_view field) {
    return gameTools::literal(record[field].text());
}

std::string announcements::notice(int row, const localization::Params& params) {
    const auto* found = g_data->title_notice.find(row);
    return found ? g_tr(found->desc, params) : "";
}

Text foramtStr(const Value& announcement) {
    switch (announcement["type"].integer()) {
        case 0:
            // This text skips name and its literal, so its markup stays in effect.
            return announcement["gm_notice"].text();
        case 1:
            return battle(announcement);
        case 2:
            return recruited(announcement);
        case 3:
            return killed(announcement);
        case 4:
            return advanced(announcement);
        case 6:
            // From here on the kinds keep their fields in a nested "data" object, which the
            // builders get as their record.
            return appointment(announcement["data"]);
        case 8:
            return won(announcement["data"]);
        case 9:
            return turnedGod(announcement["data"]);
        default:
            return {};
    }
}
