/*
 * Builds a grown account through Play and looks up the ids in its blocks in the loaded tables. The
 * helper walks over one block and checks one field of each record, and the calls after it pair
 * each field with the table it must point into. A missing row fails with block, field and id, and
 * the walk goes on, so one run shows all gaps.
 */
#include "data/tables.h"
#include "standin/records.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

namespace grown_player_test {

using standin::Json;

// Every id in the account has a row in its table, so that no screen shows a gap.
TEST(GrownPlayer, NamesOnlyWhatTheTablesKnow) {
    Play play(aGrownPlayer());
    standin::Player& player = play.server.players.begin()->second;
    // Zero passes without a lookup, so an unused slot such as horse_id 0 is no failure.
    const auto known = [&](const char* block, const char* field, const auto& table) {
        for (const Json& record : player[block]) {
            const long long id = standin::numberIn(record, field);
            EXPECT_TRUE(id == 0 || table.find(id)) << block << " " << field << " " << id;
        }
    };
    known("PlayerBuild", "build_id", g_data->build);
    known("PlayerBuild", "position", g_data->build_position);
    for (const char* slot : {"weapon_id", "armor_id", "horse_id", "zuoji_id"})
        known("PlayerGeneral", slot, g_data->equipment);
    for (const char* slot : {"cross_skill_id_1", "cross_skill_id_2", "cross_skill_id_3"})
        known("PlayerGeneral", slot, g_data->battle_skill);
    known("PlayerArmyUnit", "soldier_id", g_data->soldier);
    known("PlayerSoldier", "soldier_id", g_data->soldier);
    known("PlayerSoldierInjured", "soldier_id", g_data->soldier);
    known("PlayerTrap", "trap_id", g_data->trap);
    known("PlayerItem", "item_id", g_data->item);
    known("PlayerEquipment", "item_id", g_data->equipment);
    known("PlayerEquipMaster", "equip_master_id", g_data->equip_master);
    known("PlayerScience", "science_id", g_data->science);
    known("PlayerTalent", "talent_id", g_data->talent);
    // The field is called talent_id, but these ids belong to the master_skill table.
    known("PlayerMasterSkill", "talent_id", g_data->master_skill);
    known("PlayerMission", "mission_id", g_data->mission);
    known("PlayerShop", "shop_id", g_data->shop);
    known("GuildShop", "item_id", g_data->alliance_shop);
    // Generals are found by their original id, and here zero gets no exception.
    for (const Json& general : player["PlayerGeneral"])
        EXPECT_TRUE(data::generalByOriginalId(general["general_id"])) << general["general_id"];
}

}  // namespace grown_player_test
