// The armies that guard a town in the war for the throne.
#include "core/Consts.h"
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

// The window of a town's garrison, in two forms. Without a garrison value it shows one guard row
// made from the town's own data; with one it shows ten places and follows the armies that come and
// go.
class kingGarrisonLayer : public BaseLayer {
public:
    using Armies = std::vector<KingTownArmy>;

    kingGarrisonLayer(const BuildServerData& town, const std::optional<Armies>& garrison) : town_(town) {
        loadUI("alliance_building_defense");
        closeOn("btn_close", Taps::silent);
        for (const char* label : {"title", "name"}) setText(label, MailHelper::elementName(town.map_element_id));
        showElementLook(ui("picture"), town.map_element_id);
        ui("btn_dismiss").setVisible(false);
        setText("label_1", g_tr("garrisonTroops"));
        // No value means that the town has only its guard. An empty list is something else: a held
        // town without armies, which shows ten free places.
        if (!garrison) {
            showCount(1);
            ui<ListView>("ListView_1").append(guardRow(town.KingTown.value_or(BuildServerData::Guard{})));
            return;
        }
        show(*garrison);
        // The server counts the points every few seconds of the war. Armies may have come or gone since.
        listen(Consts::CustomEvent::KingPoint, [this](auto&) {
            const auto answered = [this](const Reply& reply) {
                // Redraws only when the answer succeeded and the armies differ from those on
                // display. A failed answer reads as an empty list, so without the check on the
                // reply it would wipe the rows.
                if (const Armies armies = armiesIn(reply); reply && armies != shown_) show(armies);
            };
            post(request, placeOf(town_), answered, Busy::quiet);
        });
    }

    // Fetches the armies first and opens the window only if that succeeds. No window exists yet to
    // send the request, so it goes through g_vhHttp, and the handler holds a copy of the town
    // because the caller's may be gone by then.
    static void open(const BuildServerData& town) {
        const auto answered = [town](const Reply& reply) {
            if (reply) openWindow<kingGarrisonLayer>(town, armiesIn(reply));
        };
        g_vhHttp->post(request, placeOf(town), answered, Busy::yes);
    }

private:
    static constexpr int places = 10;
    static constexpr const char* request = "king/getTownArmy";

    static Json placeOf(const BuildServerData& town) { return {{"x", town.x}, {"y", town.y}}; }
    static Armies armiesIn(const Reply& reply) { return recordsIn<KingTownArmy>(reply.data["kingTownArmy"]); }

    void showCount(std::size_t armies) { setText("value_1", std::to_string(armies) + "/" + std::to_string(places)); }

    void show(const Armies& armies) {
        // Stored before the list is filled, because the row maker reads shown_ and not the
        // argument. With 3 armies the count reads 3/10, rows 0 to 2 show armies and rows 3 to 9
        // offer a free place.
        shown_ = armies;
        showCount(armies.size());
        auto& list = ui<ListView>("ListView_1");
        list.clear();
        list.fill(places, [this](int i) { return i < std::ssize(shown_) ? armyRow(shown_[i]) : freePlace(town_); });
    }

    // The part that army and guard rows have in common. The units are the entries in a player's
    // army, and 1 for a guard.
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

    // An id without an entry in the table still gives a row, with no name, a power of 0 and the
    // layout's own picture.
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

    BuildServerData town_;
    Armies shown_;
};

}  // namespace

void battleManager::showTown(const BuildServerData& town) {
    // Guild id 0 means that no guild holds the town, so its guard is shown without a request. A
    // town of the player's own guild has its armies fetched, and for a town of another guild
    // nothing opens.
    if (town.guild_id == 0) return void(openWindow<kingGarrisonLayer>(town, std::nullopt));
    if (town.guild_id == g_AllianceMode->getGuildId()) kingGarrisonLayer::open(town);
}
