/*
 * Warns of marches and scouts on their way to the city and offers a shield or a move as an escape.
 * Two requests are merged into groups, attacks first, and each group becomes a row on the left
 * whose index is also its index in the stored groups. Selecting a row rebuilds the detail list
 * from that group: its leading march, the armies of each march and the bonuses of the first. The
 * window fetches its data before it builds its layout, and refills itself later only while it has
 * no groups.
 */
#include "doors/defence.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/items.h"
#include "doors/shop.h"
#include "game/defence/defenceReplies.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/playerIcon.h"
#include "kit/screenFire.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

// Marches that come together, or one scout. The rows show the first one.
struct Group {
    // Not empty in a group made by getTowerInfo, which skips empty lists and gives a scout exactly
    // one entry. The views call front() without a check and depend on that.
    std::vector<IncomingMarch> marches;
    bool isZhenCha = false;  // the group is a scout
};

// The attacks, then the scouts. Empty if the request for the attacks failed, since that doesn't mean peace.
std::optional<std::vector<Group>> getTowerInfo() {
    const Reply attacks = g_vhHttp->ask("Player/viewAttackArmy"), scouts = g_vhHttp->ask("player/viewSpyInfo");
    if (!attacks) return {};
    std::vector<Group> groups;
    attacks.data.each([&](auto, const Value& group) {
        if (auto marches = group.as<std::vector<IncomingMarch>>(); !marches.empty())
            groups.push_back({std::move(marches)});
    });
    // A failed request for the scouts is tolerated: the attacks are still returned, just without
    // scouts.
    if (scouts)
        scouts.data.each([&](auto, const Value& scout) { groups.push_back({{scout.as<IncomingMarch>()}, true}); });
    return groups;
}

// ---- rows

class TowerItemView : public BaseWidget {
public:
    TowerItemView(const Group& data, std::function<void()> clickBack) {
        LoadUI("tower_popup_msg_item");
        const IncomingMarch& first = data.marches.front();
        loadPlayerIcon(ui("Panel_head"), first.avatar_id);
        ui<Label>("text").setText(
            g_tr(data.isZhenCha ? "towerTitleZC" : "towerTitle", {{"player_name", first.player_nick}}));
        actOn(*this, std::move(clickBack));
    }
    void select(bool selected) { ui("selected").setVisible(selected); }
};

class TowerPlayerView : public BaseWidget {
public:
    explicit TowerPlayerView(const Group& data) {
        const IncomingMarch& march = data.marches.front();
        LoadUI("tower_popup_army_row_1");
        loadPlayerIcon(ui("Panel_head"), march.avatar_id);
        setText("name", march.player_nick);
        setText("level", "Lv." + march.level);
        setText("place", "x:" + march.x + "     y:" + march.y);
        // A march whose end_time has been reached gets no countdown, and its time label keeps what
        // the layout holds.
        if (march.end_time <= g_clock->getCurServerTime()) return;
        // The key is chosen once and captured by value, since the callback goes on running after
        // the constructor has returned.
        countDown(march.end_time, [this, key = data.isZhenCha ? "towerDec" : "towerAtt"](std::int64_t left) {
            setText("time",
                    g_tr(key, {{"tower_time", gameTools::convertSecondToString(left, gameTools::ClockType::NODAY)}}));
        });
    }
};

class TowerTitleView : public BaseWidget {
public:
    TowerTitleView(const std::string& key, const std::string& value, bool marked) {
        LoadUI("tower_popup_title");
        ui<Label>("text").setText(key);
        ui<Label>("value").setText(value);
        ui("mark").setVisible(marked);
    }
};

class TowerArmyView : public BaseWidget {
public:
    TowerArmyView(const SeenUnit& unit, const std::string& player) {
        LoadUI("tower_popup_army_row");
        // An empty player name blanks the label. updateContent relies on this to name the owner of
        // an army just once.
        ui<Label>("player").setText(player.empty() ? "" : g_tr("towerArmyPlayer", {{"player", player}}));
        // The icon needs an id built from the general's id with 01 behind it, so general 37 is
        // shown as 3701.
        const auto* general = show("general", Consts::DropType::General, unit.general_id * 100 + 1);
        ui<Label>("general_name").setText(general->getName());
        // With a soldier_id of 0 the general marches alone: the number and name are blank and no
        // soldier icon is requested.
        const int soldier = unit.soldier_id;
        ui<Label>("num").setText(soldier ? gameTools::groupedCount(unit.soldier_num) : "");
        ui<Label>("soldier_name")
            .setText(soldier ? show("soldier", Consts::DropType::Soldier, soldier)->getName() : "");
    }

private:
    DropItemView* show(std::string_view where, int type, int id) {
        return showIcon(ui(where), {type, id}, {.count = false});
    }
};

// "10%" or "500".
std::string bonusText(const data::Buff& buff, double value) {
    // Rates are scaled up before formatting: 0.1 becomes 1000, which is shown as "10%". Other
    // kinds pass through unchanged, so 500 stays 500.
    const int unit = buff.buff_type == data::BuffKind::rate ? 10000 : 1;  // the server sends 10% as 0.1
    return data::BuffValue::shown(buff.buff_type, value * unit);
}

// ---- the window

class TowerWindow : public BaseLayer {
public:
    TowerWindow() {
        const auto seen = getTowerInfo();
        screenFire::hide();
        loadUI("tower_popup");
        closeOn("btn_close");
        regBtnCallback("btn_shield", [this] { useShield(); });
        regBtnCallback("btn_move", [this] { moveAway(); });
        show(seen);
        whenCaughtUp([this] {
            // Refills only a window that has no groups. show() appends rows without clearing the
            // list, so a second call with groups already there would show them twice and shift the
            // row indexes away from the group indexes.
            if (groups_.empty()) show(getTowerInfo());
        });
    }

private:
    // Tells three cases apart. Groups fill the list and the first is selected, an empty answer
    // shows the hint instead of the content, and a failed request shows neither the hint nor a
    // row, so that it isn't mistaken for peace.
    void show(const std::optional<std::vector<Group>>& seen) {
        if (seen) groups_ = *seen;
        const bool peace = seen && seen->empty();
        ui("content").setVisible(!peace);
        ui("hint").setVisible(peace);
        for (std::size_t i = 0; i < groups_.size(); ++i)
            rows_.push_back(ui<ListView>("list_groups").append(std::make_shared<TowerItemView>(groups_[i], [this, i] {
                select(i);
            })));
        if (!groups_.empty()) select(0);
    }

    void select(std::size_t index) {
        // A second press on the selected row does nothing, which keeps the detail list and its
        // scroll position.
        if (index == selected_) return;
        selected_ = index;
        for (std::size_t i = 0; i < rows_.size(); ++i) rows_[i]->select(i == index);
        updateContent();
    }

    void updateContent() {
        // Needs a valid selection. It is reached only through select(), which sets selected_
        // first.
        const Group& group = groups_[selected_];
        const IncomingMarch& first = group.marches.front();
        auto& list = ui<ListView>("list_army");
        list.clear();
        list.append(std::make_shared<TowerPlayerView>(group));
        for (const IncomingMarch& march : group.marches) {
            const long long soldiers = march.total_soldier_num;
            list.append(std::make_shared<TowerTitleView>(g_tr("towerArmyNum"),
                                                         soldiers ? gameTools::groupedCount(soldiers) : "", true));
            // The name is handed to the first unit and replaced by an empty string, so an army of
            // three units shows the name on its first row and nothing on the other two.
            std::string player = march.player_nick;
            // A march without units still keeps the title with its soldier count that was added
            // above.
            if (march.army.empty()) continue;
            for (const SeenUnit& unit : march.army.front())
                list.append(std::make_shared<TowerArmyView>(unit, std::exchange(player, "")));
        }
        list.append(std::make_shared<TowerTitleView>(g_tr("towerArmyPro"), "", true));
        // The bonuses come from the group's first march alone, and one whose id isn't in the buff
        // table is left out.
        for (const IncomingMarch::Bonus& bonus : first.buff)
            if (const data::Buff* buff = g_data->buff.find(bonus.id))
                list.append(std::make_shared<TowerTitleView>(g_tr(buff->description),
                                                             "+ " + bonusText(*buff, bonus.value), false));
        // The list is reused between groups, so it is scrolled back to the top after each rebuild.
        list.setPlace(list.topPlace());
    }

    // ---- two ways to escape an attack

    static void ask(const std::string& item, std::function<void()> use) {
        g_msgBox->confirm(g_tr("useItemConfirm", {{"item", item}}), std::move(use));
    }
    static void used() { toast("bagUseItemSuc"); }

    void useShield() {
        // Takes the first of these items that the table knows and the bag holds, in this order,
        // and returns from inside the loop so that one press offers one item. If the bag has none
        // of them, the loop runs out and the shop opens.
        for (const int shield : {21802, 21803, 21804}) {
            const data::Item* item = g_data->item.find(shield);
            if (!item || g_BagMode->findItemNumberById(shield) <= 0) continue;
            const auto raise = [shield] { BagActions::itemUse(shield, 1, [](const BagActions::Drops&) { used(); }); };
            // Asks first if the city already has a shield, to which a second one adds little.
            return g_PlayerMode->hasAvoid() ? g_msgBox->confirm(g_tr("protectedUsed"), raise)
                                            : ask(g_tr(item->item_name), raise);
        }
        ShopLayer::open(Consts::ShopType::NORMAL, ShopLayer::boosts);
    }

    void moveAway() {
        constexpr int relocation = 21200;
        // Without the item there is nothing to confirm, so the shop opens at once.
        if (g_BagMode->findItemNumberById(relocation) <= 0)
            return ShopLayer::open(Consts::ShopType::NORMAL, ShopLayer::war);
        ask(g_tr("towerMove"), [] { BagActions::changePosition(used); });
    }

    std::vector<Group> groups_;
    std::vector<TowerItemView*> rows_;
    // The largest index matches no row, so the first select(0) isn't taken for a repeated press
    // and fills the content.
    std::size_t selected_ = static_cast<std::size_t>(-1);
};

}  // namespace

void TowerView::open() { openWindow<TowerWindow>(); }
