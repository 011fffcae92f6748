/*
 * Holds small windows over a battle map: the way out, the offer of a revival, a list of buildings
 * and the use of a skill. Their constructors load a layout, fill in the texts and tie buttons to
 * orders. Where an offer depends on the player's state, the window listens to the player's data
 * and closes itself once the offer no longer holds. The functions at the end open the windows and
 * first check what these rely on, such as a dead player or a table row for the skill.
 */
#include "game/battle/battleDialogs.h"

#include <cmath>

#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/battle/BattleMap.h"
#include "game/battle/battleNews.h"
#include "game/battle/battleOrders.h"
#include "kit/BaseLayer.h"
#include "kit/msgBox.h"
#include "kit/richText.h"
#include "stage/layout.h"
#include "state/format.h"
#include "state/war/WarState.h"

namespace {

class Settings : public BaseLayer {
public:
    explicit Settings(War war) {
        const bool city = warMode(war).isCity();
        loadUI("guild_war_message_xintanc1");
        closeOn("btn_close");
        closeOn("mask");
        setText("setting", g_tr(city ? "citybttle_settings_item1" : "guild_war_settings_item1"));
        actOn("btn_leave", [this, city] {
            g_msgBox->confirm(g_tr(city ? "citybttle_exit_tip" : "guild_war_exit_tip"), bound([this] {
                                  close();
                                  changeMapScene::changeToHome();
                              }));
        });
    }
};

// Lives as long as the player is dead. The button only sends the order; the window closes when the
// player's data changes and isDead turns false, whether through this order or because the wait is
// over.
class Resurgence : public BaseLayer {
public:
    Resurgence(War war, const std::string& message) : war_(warState(war)) {
        loadUI("guild_war_message_popup1");
        closeOn("btn_cancel");
        setText("message", message);
        actOn("btn_revive", [war] { battleOrders::revive(war); });
        war_.player.changed.on(life(), [this](const auto&, const auto&) { updateView(); });
        updateView();
    }

private:
    void updateView() {
        if (!battleOrders::isDead(war_)) return close();
        // The end of the wait may have moved with the new data. Without this stop, the old
        // countdown would go on writing to the same labels.
        stop(countdown_);
        countdown_ = countDown(battleOrders::reviveWait(war_).end, [this](std::int64_t left) {
            const auto& settings = war_.mode.settings();
            // The price follows the time still to wait, worked out anew at each step of the
            // countdown. With dead_time 1000, defenderRevive 60 and the clock at 1020, 40 seconds
            // are left to pay for; from 1060 on it is 0, as the line below cuts off negative
            // values.
            const long long paid =
                war_.player.held()->dead_time + settings.defenderRevive - g_clock->getCurServerTime();
            const int price = data::revivePrice(settings, static_cast<int>(std::max(0LL, paid)));
            setText("wait", g_tr("guild_war_fh_cd", {{"sec", left}}));
            setText("price", g_tr("guild_war_fh_cost", {{"num", gameTools::groupedCount(price)}}));
        });
    }

    WarState& war_;
    int countdown_ = 0;
};

// Lists the buildings as they are when the window opens. Later changes of the map don't alter the
// rows.
class BuildList : public BaseLayer {
public:
    BuildList(War war, int areaId, int kind) : map_(battleMap(war)) {
        loadUI("guildwar_fuhuodian02");
        closeOn("btn_close");
        // Both conditions must hold: the zone, and the kind given by map_element_origin_id, which
        // is not the id that addRow looks up for name and picture.
        for (const auto& [id, build] : map_.getCurrentAreaDatas().Map)
            if (build.area == areaId && build.map_element_origin_id == kind) addRow(build);
    }

private:
    void addRow(const BuildServerData& build) {
        Node& row = *ui<ListView>("ListView_1").append(stage::loadLayout("guildwar_fuhuodian02_list1"));
        if (const data::Map_Element* element = g_data->map_element.find(build.map_element_id)) {
            row.get<Label>("Text_1").setText(g_tr(element->name));
            row.get<Image>("Image_ss_0").setPath(resManager::getResPath(element->img_mail));
        }
        const Tile home = map_.side().home, tile{build.x, build.y};
        // The straight distance in tiles, cut to a whole number: from (10, 10) to (13, 15) it is
        // 5.83, shown as 5.
        const int far = static_cast<int>(std::hypot(home.x - tile.x, home.y - tile.y));
        row.get<Label>("Text_3").setText(std::to_string(far) + g_tr("worldmap_KM"));

        auto& go = row.get<Button>("btn_go");
        const auto& players = map_.getCurrentAreaDatas().Player;
        // There are three cases: nobody holds it, a player in the area's data holds it, or the
        // holder isn't in that data. In the last case the label and the button stay as the layout
        // has them.
        if (build.player_id == 0) {
            row.get<Label>("Text_2").setText(g_tr("guild_war_get_nothing"));
        } else if (const auto holder = players.find(build.player_id); holder != players.end()) {
            row.get<Label>("Text_2").setText(withCampName(map_.mode.isCity() ? build.camp_id : 0, holder->second.nick));
            // A held building can be visited from here only in the city war; a free one in both
            // wars.
            go.setEnabled(map_.mode.isCity());
        }
        actOn(go, [this, tile] {
            changeBattleScene::gotoWorldAndOpenInterface_BigTileIndex(map_.mode.war, tile.x, tile.y,
                                                                      [&map = map_, tile] { map.play_arrow(tile); });
            close();
        });
    }

    BattleMap& map_;
};

// Asks before a skill is used. The skill is copied, while the table row is kept as a reference and
// must outlive the window.
class UseSkill : public BaseLayer {
public:
    UseSkill(War war, const BattleMasterSkill& skill, const data::Battle_skill& row,
             const data::Active_skill_target* target)
        : war_(war), skill_(skill), row_(row) {
        loadUI("guild_war_message_xintanc2");
        closeOn("btn_close");
        closeOn("btn_cancel");
        setPicture("Image_t2", row.skill_res);
        setText("title", g_tr(row.skill_name));
        setText("Text_nr_0", g_tr("generalBattleSkillActiviteUseTip", {{"times", skill.rest_times}}));
        gameTools::createRichText(ui<Label>("Text_nr"), description(target));
        regBtnCallback("btn_use", [this] { use(); });
        // A skill without a target shows nothing that depends on the zone, so it needn't follow
        // the player.
        if (!target) return;
        // The target depends on the player's zone, which changes when a foe sends the home away or the round ends.
        warState(war).player.changed.on(life(), [this](const BattlePlayer& now, const BattlePlayer& before) {
            const WarMode& mode = warMode(war_);
            // The text shown names the old target, so the window closes rather than let the player
            // confirm it.
            if (mode.zoneOf(now) != mode.zoneOf(before)) close();
        });
    }

private:
    std::string description(const data::Active_skill_target* target) const {
        const auto value = [this](const char* name, double number) {
            // Type 1 is a share, shown as a percentage with two decimals: 0.125 becomes 12.50.
            // Other values are rounded to whole numbers before grouping, so 1234.6 counts as 1235.
            return localization::Param(name, row_.num_type == 1 ? localization::fill("%.2f", {number * 100})
                                                                : gameTools::groupedCount(std::llround(number)));
        };
        // Zone 0 means that no zone is named, and "value" then becomes an empty text.
        const int zone = target ? target->client_target_area : 0;
        return g_tr(target ? target->client_description : row_.skill_description,
                    {value("num", skill_.v1),
                     value("buff", skill_.v2),
                     {"numnext", ""},
                     {"buffnext", ""},
                     {"value", zone > 0 ? g_tr("guild_war_use_skill_target_area", {{"num", zone}}) : ""}});
    }

    void use() {
        const Reply reply = g_vhHttp->ask(warMode(war_).methods.useSkill,
                                          {{"skillId", skill_.skill_id}, {"generalId", skill_.general_id}});
        // After a failure there is nothing to announce, but the window closes all the same.
        if (reply) announce(reply.data["notice"]);
        close();
    }

    // Shows the notice that only this player gets. The notices for everybody come by push.
    void announce(const Value& notice) const {
        const data::War_info* news = data::warNews("skill_" + std::to_string(row_.id));
        // Without a news row the player still gets a general message with the name of the skill,
        // or with an empty name if that has no text.
        if (!news)
            return battleNews::tipMsg(
                g_tr("guild_war_use_skill", {{"name", g_tr_original(row_.skill_name).value_or("")}}));
        const bool comesByPush = row_.id == battleNews::raid;
        // Stays silent if the row is meant for others, has no text for the user, or the same news
        // arrives by push and would be shown twice.
        if (news->info_type != battleNews::toThoseConcerned || !news->info_desc1 || comesByPush) return;

        const auto tell = [&](const Value& event) {
            battleNews::tipMsg(g_tr(news->info_desc1, battleNews::paramsOf(war_, event)));
        };
        // These two skills can strike several targets, and each gets a tip of its own. Other
        // skills get one tip, even with an empty notice, except the blockade, which then says
        // nothing.
        if (row_.id == battleNews::fireAttack || row_.id == battleNews::zoneAttack)
            notice["target"].each([&](auto, const Value& target) { tell(target); });
        else if (notice || row_.id != battleNews::blockade)
            tell(notice);
    }

    const War war_;
    const BattleMasterSkill skill_;
    const data::Battle_skill& row_;
};

}  // namespace

void GuildWarSettingsLayer::open(War war) { openWindow<Settings>(war); }

void GuildWarResurgenceLayer::open(War war, const std::string& message) {
    // Checked before opening, because updateView would close the window again for a living player.
    if (battleOrders::isDead(warState(war))) openWindow<Resurgence>(war, message);
}

void GuildWarSpBuildList::open(War war, int areaId, int orginal_id) { openWindow<BuildList>(war, areaId, orginal_id); }

void GuildWarUseSkillLayer::open(War war, const BattleMasterSkill& serverData,
                                 const data::Active_skill_target* target) {
    // An unknown skill opens nothing, as the window needs the row for its name, picture and text.
    if (const data::Battle_skill* row = g_data->battle_skill.find(serverData.skill_id))
        openWindow<UseSkill>(war, serverData, *row, target);
}

std::string withCampName(int camp, const std::string& nick) {
    // A camp number without a row is a normal case here and not an error; the name then stays as
    // it is.
    const data::Country_camp_list* row = g_data->country_camp_list.find(camp);
    return row ? "(" + g_tr(row->short_name) + ")" + nick : nick;
}
