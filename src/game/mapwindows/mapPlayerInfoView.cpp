/*
 * Shows the page of a player, with lord, guild, level and worn treasures. The window asks the
 * server by player id and fills itself from the answer; an answer that fails or has no Player
 * closes it.
 */
#include "core/Consts.h"
#include "core/localization.h"
#include "doors/lord.h"
#include "doors/mail.h"
#include "doors/mapwindows.h"
#include "kit/BaseLayer.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "state/MasterMode.h"
#include "state/PlayerMode.h"

namespace {

class MapPlayerInfoWindow : public BaseLayer {
public:
    explicit MapPlayerInfoWindow(long long player) {
        loadUI("zhugong_player_info_2");
        closeOn("btn_close");
        const auto answered = [this](const Reply& reply) {
            reply&& reply.data.has("Player") ? initUI(reply.data) : close();
        };
        post("player/viewTargetPlayerInfo", {{"target_player_id", player}}, answered, Busy::yes);
    }

private:
    void initUI(const Value& info) {
        const auto lord = info["Player"].as<Player>();
        ui("lord").setVisible(true);
        lordPage::show(*this, lord, info["Guild"]["name"].text());
        setText("level", "Lv." + std::to_string(lord.level));
        showEquipUI(info["PlayerEquipMaster"].as<std::vector<PlayerEquipMaster>>());
        const auto self = g_PlayerMode->GetData();
        // Hidden on the player's own page; while the own data is missing, the button shows.
        ui("btn_mail").setVisible(!self || self->id != lord.id);
        // The lambda keeps a copy of the nick, because lord ends with initUI.
        actOn("btn_mail", [nick = lord.nick] { MailContentWritePop::open(nick); });
    }

    void showEquipUI(const std::vector<PlayerEquipMaster>& treasures) {
        for (const PlayerEquipMaster& treasure : treasures) {
            // The position in the record forms the node's name: position 3 belongs in item_3.
            Node* slot = find("item_" + std::to_string(treasure.position));
            if (!slot) continue;  // the player doesn't wear it
            const data::DropTriple worn{Consts::DropType::MasterEquipment, treasure.equip_master_id, 1};
            DropItemView* icon = showIcon(*slot, worn, {.count = false, .tip = false});
            icon->setNameVisible(true);
            // The tip is made from the server's record of this treasure, so showIcon was told to
            // set none.
            g_itemTips->tipMasterEquipmentByServerData(*icon, treasure);
        }
    }
};

}  // namespace

void mapPlayerInfoView::open(long long player) { openWindow<MapPlayerInfoWindow>(player); }
