// The armies that guard a town in the war for the throne.
#include "data/worldmap.h"
#include "doors/army.h"
#include "doors/king.h"
#include "doors/mail.h"
#include "game/king/kingParts.h"
#include "game/king/kingReplies.h"
#include "kit/elementLook.h"
#include "kit/playerIcon.h"
#include "kit/stationedKinds.h"
#include "state/format.h"

namespace {

using namespace king;
using gameTools::groupedCount;

class kingGarrisonLayer : public BaseLayer {
public:
    kingGarrisonLayer(const BuildServerData& town, const std::optional<std::vector<KingTownArmy>>& garrison) {
        loadUI("alliance_building_defense");
        closeOn("btn_close", [this] { close(); });
        for (const char* label : {"title", "name"}) setText(label, MailHelper::elementName(town.map_element_id));
        showElementLook(ui("picture"), town.map_element_id);
        ui("btn_dismiss").setVisible(false);
        setText("label_1", g_tr("garrisonTroops"));
        setText("value_1", std::to_string(garrison ? garrison->size() : 1) + "/" + std::to_string(places));
        auto& list = ui<ListView>("ListView_1");
        if (!garrison) {
            list.append(guardRow(town.KingTown.value_or(BuildServerData::Guard{})));
            return;
        }
        list.fill(places, [town, armies = *garrison](int i) {
            return i < std::ssize(armies) ? armyRow(armies[i]) : freePlace(town);
        });
    }

private:
    static constexpr int places = 10;

    static NodePtr rowOf(const std::string& name, long long power, std::size_t units) {
        const NodePtr row = stage::loadLayout("alliance_building_defense_list_1");
        write(*row, "nick", name);
        write(*row, "power", g_tr("allianceBuildSoldierPower") + groupedCount(power));
        write(*row, "soldiers", g_tr("allianceBuildSoldierArmy") + groupedCount(units));
        row->get("btn_home").setVisible(false);
        return row;
    }

    static NodePtr armyRow(const KingTownArmy& army) {
        const NodePtr row = rowOf(army.player_nick, army.total_power, army.army.size());
        loadPlayerIcon(row->get("avatar"), army.avatar_id);
        showStationedKinds(*row, army.army);
        return row;
    }

    static NodePtr guardRow(const BuildServerData::Guard& guard) {
        const data::Npc* npc = g_data->npc.find(guard.npc_id);
        const NodePtr row =
            rowOf(npc ? g_tr(npc->monster_name) : "", npc ? data::garrisonPower(*npc, guard.npc_num) : 0, 1);
        if (npc) MailHelper::loadResIcon(row->get("avatar"), npc->img_mail);
        for (const char* name : {"label_soldier", "kinds"}) row->get(name).setVisible(false);
        return row;
    }

    static NodePtr freePlace(const BuildServerData& town) {
        const NodePtr row = stage::loadLayout("alliance_building_defense_list_4");
        write(*row, "text", g_tr("kwar_touchAdd"));
        actOn(row->get("btn_join"), [town] { battleManager::gotoGarrison(town); });
        return row;
    }
};

}  // namespace

void battleManager::showTown(const BuildServerData& town) {
    if (town.guild_id == 0) return void(openWindow<kingGarrisonLayer>(town, std::nullopt));
    if (town.guild_id != g_AllianceMode->getGuildId()) return;
    const auto answered = [town](const Reply& reply) {
        if (reply) openWindow<kingGarrisonLayer>(town, recordsIn<KingTownArmy>(reply.data["kingTownArmy"]));
    };
    g_vhHttp->post("king/getTownArmy", {{"x", town.x}, {"y", town.y}}, answered, Busy::yes);
}
