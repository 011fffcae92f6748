/*
 * Opens a window that names a target on the map, shows how long scouts need to get there and sends
 * them off. The travel time is requested on opening, and without an answer the window closes. When
 * the server accepts the order, the window closes and the map data is requested anew.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/mapwindows.h"
#include "doors/world.h"
#include "kit/BaseLayer.h"
#include "state/format.h"

namespace {

std::string targetName(const std::optional<MapPlayer>& player, const std::optional<MapGuild>& guild,
                       const data::Map_Element& row) {
    // With guild ABC and player Ann this gives (ABC)Ann; a guild without a player takes the
    // element's name instead.
    if (guild) return "(" + guild->short_name + ")" + (player ? player->nick : g_tr(row.name));
    return player ? player->nick : g_tr("detect_pos");
}

class DetectWindow : public BaseLayer {
public:
    DetectWindow(Tile target, const std::string& name, const data::Map_Element& row) : target_(target) {
        loadUI("Detect_main");
        closeOn("mask");
        closeOn("btn_close");
        setText("name", name);
        setText("place", localization::fill("X:%d  Y:%d", {target.x, target.y}));
        ui<Image>("picture").setPath(resManager::getResPath(row.img_mail));
        actOn("btn_scout", [this] { battleManager::battleHasAvoidMsgShow(bound([this] { send(); })); });
        const auto answered = [this](const Reply& reply) { reply ? showTime(reply.data["time"]) : close(); };
        post("map/getGotoTime", {{"x", target.x}, {"y", target.y}, {"type", int(Consts::FightType::Detect)}}, answered,
             Busy::yes);
    }

private:
    // The server gives a time for each army. For scouts all of them are the same.
    void showTime(const Value& byArmy) {
        std::int64_t seconds = 0;
        // Each step overwrites the last, so the final entry counts; with no entries the time stays
        // 0.
        byArmy.each([&](auto, const Value& time) { seconds = time.integer(); });
        setText("time", gameTools::convertSecondToString(seconds, gameTools::ClockType::NODAY));
    }

    void send() {
        // If the order isn't carried out, the window stays open and the map data isn't requested.
        if (!carriedOut(g_vhHttp->ask("player/spy", {{"to_x", target_.x}, {"to_y", target_.y}}))) return;
        close();
        worldMap().requestMapAllData_Manual(true);
    }

    const Tile target_;
};

}  // namespace

void detectLayer::createLayer(const BuildServerData& target, const std::optional<MapPlayer>& player,
                              const std::optional<MapGuild>& guild, const data::Map_Element& row) {
    openWindow<DetectWindow>(Tile{target.x, target.y}, targetName(player, guild, row), row);
}
