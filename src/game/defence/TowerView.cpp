#include "game/defence/TowerView.h"

#include <cstdio>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "game/items/BagActions.h"
#include "game/shop/ShopLayer.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/airBox.h"
#include "kit/playerIcon.h"
#include "kit/screenFire.h"
#include "state/BagMode.h"
#include "state/format.h"

namespace {

// Marches that come together, or one scout. The first one speaks for all.
struct Group {
    std::vector<Value> marches;
    bool isZhenCha = false;  // a scout
};

// Those who attack, then those who look around. Whoever couldn't be asked for is missing.
std::vector<Group> getTowerInfo() {
    std::vector<Group> groups;
    const Reply attacks = g_vhHttp->ask("Player/viewAttackArmy");
    if (!attacks) return groups;
    attacks.data.each([&](auto, const Value& group) {
        Group& added = groups.emplace_back();
        group.each([&](auto, const Value& march) { added.marches.push_back(march); });
        if (added.marches.empty()) groups.pop_back();
    });
    if (const Reply scouts = g_vhHttp->ask("player/viewSpyInfo"))
        scouts.data.each([&](auto, const Value& scout) { groups.push_back({{scout}, true}); });
    return groups;
}

int number(const Value& record, const char* field) { return static_cast<int>(record[field].integer()); }

// ---- rows

class TowerItemView : public BaseWidget {
public:
    TowerItemView(const Group& data, std::function<void()> clickBack) {
        LoadUI("tower_popup_msg_item");
        const Value& first = data.marches.front();
        loadPlayerIcon(ui("Panel_head"), number(first, "avatar_id"));
        ui<Label>("text").setText(
            g_tr(data.isZhenCha ? "towerTitleZC" : "towerTitle", {{"player_name", first["player_nick"].text()}}));
        stage::onTap(*this, [clickBack = std::move(clickBack)](Node&) {
            g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
            clickBack();
        });
    }
    void select(bool selected) { ui("selected").setVisible(selected); }
};

class TowerPlayerView : public BaseWidget {
public:
    explicit TowerPlayerView(const Group& data) : scout_(data.isZhenCha) {
        const Value& march = data.marches.front();
        end_ = march["end_time"].integer();
        LoadUI("tower_popup_army_row_1");
        loadPlayerIcon(ui("Panel_head"), number(march, "avatar_id"));
        ui<Label>("name").setText(march["player_nick"].text());
        ui<Label>("level").setText("Lv " + march["level"].text());
        ui<Label>("place").setText("x:" + march["x"].text() + "     y:" + march["y"].text());
        if (end_ <= g_clock->getCurServerTime()) return;
        timer_ = every(1, [this] { showTime(); });
        showTime();
    }

private:
    void showTime() {
        const std::int64_t left = std::max<std::int64_t>(end_ - g_clock->getCurServerTime(), 0);
        if (left == 0) stop(timer_);
        ui<Label>("time").setText(
            g_tr(scout_ ? "towerDec" : "towerAtt",
                 {{"tower_time", gameTools::convertSecondToString(left, gameTools::ClockType::NODAY)}}));
    }

    bool scout_;
    std::int64_t end_ = 0;
    int timer_ = 0;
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
    TowerArmyView(const Value& unit, const std::string& player) {
        LoadUI("tower_popup_army_row");
        ui<Label>("player").setText(player.empty() ? "" : g_tr("towerArmyPlayer", {{"player", player}}));
        const auto* general = show("general", Consts::DropType::General, number(unit, "general_id") * 100 + 1);
        ui<Label>("general_name").setText(general->getName());
        const int soldier = number(unit, "soldier_id");
        ui<Label>("num").setText(soldier ? gameTools::groupedCount(unit["soldier_num"].integer()) : "");
        ui<Label>("soldier_name")
            .setText(soldier ? show("soldier", Consts::DropType::Soldier, soldier)->getName() : "");
    }

private:
    DropItemView* show(std::string_view where, int type, int id) {
        Node& place = ui(where);
        auto* icon = place.make<DropItemView>(type, id);
        icon->setCountEnabled(false);
        icon->setScale(place.width() / icon->width());
        icon->setPosition(place.width() / 2, place.height() / 2);
        return icon;
    }
};

// "10%" or "500".
std::string bonusText(const data::Buff& buff, double value) {
    constexpr int rate = 1;
    char text[32];
    std::snprintf(text, sizeof text, buff.buff_type == rate ? "%.10g%%" : "%.10g",
                  buff.buff_type == rate ? value * 100 : value);
    return text;
}

// ---- the window

class Window : public BaseLayer {
public:
    Window() : groups_(getTowerInfo()) {
        screenFire::hide();
        loadUI("tower_popup");
        closeOn("btn_close");
        regBtnCallback("btn_shield", [this] { useShield(); });
        regBtnCallback("btn_move", [this] { moveAway(); });
        ui("content").setVisible(!groups_.empty());
        ui("hint").setVisible(groups_.empty());
        for (std::size_t i = 0; i < groups_.size(); ++i)
            rows_.push_back(ui<ListView>("list_groups").append(std::make_shared<TowerItemView>(groups_[i], [this, i] {
                select(i);
            })));
        if (!groups_.empty()) select(0);
    }

private:
    void select(std::size_t index) {
        if (index == selected_) return;
        selected_ = index;
        for (std::size_t i = 0; i < rows_.size(); ++i) rows_[i]->select(i == index);
        updateContent();
    }

    void updateContent() {
        const Group& group = groups_[selected_];
        const Value& first = group.marches.front();
        auto& list = ui<ListView>("list_army");
        list.clear();
        list.append(std::make_shared<TowerPlayerView>(group));
        for (const Value& march : group.marches) {
            const long long soldiers = march["total_soldier_num"].integer();
            list.append(std::make_shared<TowerTitleView>(g_tr("towerArmyNum"),
                                                         soldiers ? gameTools::groupedCount(soldiers) : "", true));
            std::string player = march["player_nick"].text();
            march["army"].at(0).each([&](auto, const Value& unit) {
                list.append(std::make_shared<TowerArmyView>(unit, std::exchange(player, "")));
            });
        }
        list.append(std::make_shared<TowerTitleView>(g_tr("towerArmyPro"), "", true));
        first["buff"].each([&](auto, const Value& bonus) {
            if (const data::Buff* buff = g_data->buff.find(bonus["id"].integer()))
                list.append(std::make_shared<TowerTitleView>(g_tr(buff->description),
                                                             "+ " + bonusText(*buff, bonus["value"].number()), false));
        });
        list.setPlace(list.topPlace());
    }

    // ---- two ways out

    static void ask(const std::string& item, std::function<void()> use) {
        const auto answered = [use = std::move(use)](int event) {
            if (event == MsgBox::ok) use();
        };
        g_msgBox->show(g_tr("useItemConfirm", {{"item", item}}), {.callback = answered, .cancellable = true});
    }
    static void used() { g_airBox->show(g_tr("bagUseItemSuc")); }

    void useShield() {
        for (const int shield : {21802, 21803, 21804}) {
            const data::Item* item = g_data->item.find(shield);
            if (!item || g_BagMode->findItemNumberById(shield) <= 0) continue;
            return ask(g_tr(item->item_name),
                       [shield] { BagActions::itemUse(shield, 1, [](const BagActions::Drops&) { used(); }); });
        }
        constexpr int shields = 3;
        ShopLayer::open(Consts::ShopType::NORMAL, shields);
    }

    void moveAway() {
        constexpr int relocation = 21200, travel = 2;
        if (g_BagMode->findItemNumberById(relocation) <= 0) return ShopLayer::open(Consts::ShopType::NORMAL, travel);
        ask(g_tr("towerMove"), [] { BagActions::changePosition(used); });
    }

    std::vector<Group> groups_;
    std::vector<TowerItemView*> rows_;
    std::size_t selected_ = static_cast<std::size_t>(-1);
};

}  // namespace

void TowerView::open() { g_sceneManager->addNodeForUI(std::make_shared<Window>()); }
