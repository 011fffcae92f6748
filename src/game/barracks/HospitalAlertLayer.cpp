/*
 * Lets the player pick how many wounded of one kind to dismiss and sends that number to the
 * server. The controls, the button and the request share count_, which setCount() alone changes.
 */
#include "game/barracks/HospitalAlertLayer.h"

#include <algorithm>

#include "core/localization.h"
#include "data/tables.h"
#include "kit/airBox.h"
#include "state/format.h"

HospitalAlertLayer::HospitalAlertLayer(const Soldier& soldier, std::function<void()> dismissed)
    : soldier_(soldier), dismissed_(std::move(dismissed)) {
    loadUI("TheMedicalCenter_List01");
    closeOn("btn_close");
    actOn("btn_dismiss", [this] { dismiss(); });
    setText("most", "/" + gameTools::groupedCount(soldier.hurtCount));
    controls_.bind(
        *this, [this](int count) { setCount(count); }, true);
    // Starts with all of them chosen; this must follow bind(), as setCount() uses the controls.
    setCount(static_cast<int>(soldier.hurtCount));
}

void HospitalAlertLayer::setCount(int count) {
    const int most = static_cast<int>(soldier_.hurtCount);
    // Keeps the choice between 0 and the wounded there are; at 0 the button is off.
    count_ = std::clamp(count, 0, most);
    controls_.show(count_, most);
    ui<Button>("btn_dismiss").setEnabled(count_ > 0);
}

void HospitalAlertLayer::dismiss() {
    Json wishes = Json::array();
    wishes.push_back({{"id", soldier_.id}, {"soldier_id", soldier_.config->id}, {"num", count_}});
    // The caller is told only after success, but the window closes either way.
    if (g_vhHttp->ask("soldier/fireInjuredSoldier", {{"soldier_injured", std::move(wishes)}})) {
        toast("fireSuccess");
        dismissed_();
    }
    close();
}
