/*
 * Shows the bonuses that items give to the city, with a cell for each row of build_buff_type and a
 * countdown on those that are running. createLayer asks the server first and opens the window only
 * if the reply contains the buffs. A tap hands the window's latest buffs to cityGainLayer, along
 * with a callback that rebuilds the list from new ones; whenCaughtUp leads to a new request and
 * the same rebuild. The shield is an exception, as its end comes from the player's data and not
 * from the reply.
 */
#include "game/mapwindows/cityBufferLayer.h"

#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/mapwindows/windowParts.h"
#include "kit/BaseLayer.h"
#include "kit/cellRows.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

constexpr const char* getItemBuff = "player/getItemBuff";

// Empty both for a failed request and for a reply without the block, so callers have a single case
// to test.
std::optional<ItemBuffs> buffsIn(const Reply& reply) {
    if (!reply || !reply.data.has("PlayerItemBuff")) return {};
    return reply.data["PlayerItemBuff"].as<ItemBuffs>();
}

// The first buff_id stands for the whole kind when the text is chosen. The shield, and a kind
// whose buff isn't in the table, keep their plain description; for the others the running value is
// put into dec_start.
std::string runningText(const data::Build_buff_type& kind, const ItemBuff& running) {
    const data::Buff_temp* granted = kind.buff_id.empty() ? nullptr : g_data->buff_temp.find(kind.buff_id.front());
    if (!granted || cityBufferLayer::isShield(kind)) return g_tr(kind.dec);
    const data::Buff* buff = g_data->buff.find(granted->buff_id);
    return g_tr(kind.dec_start,
                {{"buff_value", data::BuffValue{buff ? buff->buff_type : data::BuffKind(), running.num}.shown()}});
}

class KindCell : public BaseWidget {
public:
    KindCell(const data::Build_buff_type& kind, const std::optional<ItemBuff>& buff, std::function<void()> tapped) {
        LoadUI("fCityGain_list");
        setName("kind_" + std::to_string(kind.id));
        ui<Image>("ground").setPath(resManager::getResPath(kind.res_down));
        ui<Image>("picture").setPath(resManager::getResPath(kind.res));
        ui<Image>("frame").setPath(resManager::getResPath(kind.res_up));
        ui<Label>("name").setText(g_tr(kind.name));
        ui<Label>("desc").setText(g_tr(kind.dec));
        actOn("cell", std::move(tapped));
        if (cityBufferLayer::isRunning(buff)) showRunning(kind, *buff);
    }

private:
    void showRunning(const data::Build_buff_type& kind, const ItemBuff& buff) {
        ui<Label>("desc").setText(runningText(kind, buff));
        // The shield has no real begin_time, since getSeverBuffInfo fills in the current time, so
        // a percentage would have no meaning.
        ui("bar").setVisible(!cityBufferLayer::isShield(kind));
        Node& icon = ui("icon");
        const auto glow = gameTools::LoadVelaAni("Effect_ZhuChengZengYiKuang");
        glow->setPosition(icon.width() / 2, icon.height() / 2);
        icon.add(glow);
        glow->play("Animation1");
        ui("running").setVisible(true);
        // `buff` is captured by value because the countdown outlives the constructor's argument.
        // At the end only the running part is hidden; the description stays until the list is
        // rebuilt.
        countDown(
            buff.expire_time, [this, buff](std::int64_t left) { showLeft(buff, left); },
            [this] { ui("running").setVisible(false); });
    }

    void showLeft(const ItemBuff& buff, std::int64_t left) {
        // The bar shows what remains: with 30 percent passed it stands at 70.
        ui<LoadingBar>("bar").setPercent(100 - windowParts::percentPassed(buff.begin_time, buff.expire_time));
        ui<Label>("time").setText(gameTools::convertSecondToString(left));
    }
};

class CityBufferWindow : public BaseLayer {
public:
    explicit CityBufferWindow(const ItemBuffs& buffs) {
        g_resourcesInterface->installResources(loadUI("fCityGain_main"));
        closeOn("btn_close");
        rebuildList(buffs);
        whenCaughtUp([this] {
            if (const auto fresh = cityBufferLayer::askItemBuffs()) rebuildList(*fresh);
        });
    }

private:
    void rebuildList(const ItemBuffs& buffs) {
        buffs_ = buffs;
        auto& list = ui<ListView>("list");
        list.clear();
        for (const data::Build_buff_type& kind : g_data->build_buff_type) {
            // A reference to the row is enough, because it belongs to g_data and not to the loop.
            const auto open = [this, &kind] { openBuffLayer(kind); };
            addToRows(list, std::make_shared<KindCell>(kind, cityBufferLayer::getSeverBuffInfo(kind, buffs), open), 2);
        }
    }

    void openBuffLayer(const data::Build_buff_type& kind) {
        cityGainLayer::open(kind, buffs_, bound([this](const ItemBuffs& buffs) { rebuildList(buffs); }));
    }

    ItemBuffs buffs_;
};

}  // namespace

void cityBufferLayer::createLayer() {
    if (const auto buffs = askItemBuffs()) openWindow<CityBufferWindow>(*buffs);
}

std::optional<ItemBuffs> cityBufferLayer::askItemBuffs() { return buffsIn(g_vhHttp->ask(getItemBuff)); }

void cityBufferLayer::getSeverBuffInfoAsync(std::function<void(const std::optional<ItemBuffs>&)> done) {
    g_vhHttp->post(
        getItemBuff, Json::object(), [done = std::move(done)](const Reply& reply) { done(buffsIn(reply)); }, Busy::yes);
}

std::optional<ItemBuff> cityBufferLayer::getSeverBuffInfo(const data::Build_buff_type& kind, const ItemBuffs& buffs) {
    if (isShield(kind)) {
        const auto player = g_PlayerMode->GetData();
        // Without player data the end is 0, so isRunning treats the shield as not running.
        return ItemBuff{g_clock->getCurServerTime(), player ? player->avoid_battle_time : 0, 0};
    }
    std::optional<ItemBuff> longest;
    // Several items can grant the same kind. Of two buffs that end at 500 and at 900, the one
    // ending at 900 is shown.
    for (const auto& [id, buff] : buffs)
        if (std::ranges::count(kind.buff_id, id) && (!longest || buff.expire_time > longest->expire_time))
            longest = buff;
    return longest;
}

bool cityBufferLayer::isRunning(const std::optional<ItemBuff>& buff) {
    return buff && buff->expire_time > g_clock->getCurServerTime();
}

bool cityBufferLayer::isShield(const data::Build_buff_type& kind) {
    constexpr int shield = 9;  // row of Buff_temp
    // The test for an empty list must come first, as front() needs an element.
    return !kind.buff_id.empty() && kind.buff_id.front() == shield;
}
