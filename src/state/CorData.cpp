/*
 * Sends the observatory's draw, sacrifice and armour requests, and decides whether its bubble
 * shows. The two draws build their fields with one helper, wait for the server and pass a
 * successful reply to the caller; combining armour returns at once and answers through a callback.
 * The bubble test sends no draw: it judges from building levels, the player's info and the bag.
 */
#include "state/CorData.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/gameCommon.h"
#include "core/vhHttpEx.h"
#include "data/settings.h"
#include "state/BagMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerInfoData.h"

namespace {

enum DrawItem { starToken = 52001, meteorToken = 52002, sacrificeToken = 52005 };

// The unary plus turns each flag into an int, so the fields carry 0 or 1. Null `steps` are left
// out of the request altogether.
Json drawFields(const CorData::Draw& draw, const Json& steps) {
    Json fields = {{"multi_flag", +draw.ten}, {"free_flag", +draw.free}, {"use_item_flag", +draw.useItem}};
    if (!steps.isNull()) fields["steps"] = steps;
    return fields;
}

}  // namespace

void CorData::TreasureBowl(int kind, Draw draw, const Done& done) {
    Json fields = drawFields(draw, tutorialSteps());
    fields["type"] = kind;
    const Reply reply = g_vhHttp->ask("Player/treasureBowl", fields);
    if (reply && done) done(reply.data);
}

void CorData::sacrificeToHeaven(int campId, Draw draw, const Done& done) {
    Json fields = drawFields(draw, tutorialSteps());
    fields["camp_id"] = campId;
    const Reply reply = g_vhHttp->ask("player/sacrificeToHeaven", fields);
    if (!reply || !done) return;
    done(reply.data);
    g_gameCommon->dispatchEvent(Consts::CustomEvent::DrawCardUpdateTip);
}

// `done` is moved into the callback because the reply comes after this method has returned. The
// pointer it gets leads into that reply, so a caller must copy what it wants to keep.
void CorData::CombineGodArmor(std::function<void(const Value*)> done) {
    g_vhHttp->post("Pub/combineGodArmor", Json::object(), [done = std::move(done)](const Reply& reply) {
        if (reply) g_gameCommon->dispatchEvent(Consts::CustomEvent::DrawCardUpdateTip);
        if (done) done(reply ? &reply.data : nullptr);
    });
}

bool CorData::ShowPop() {
    if (!g_PlayerBuildMode->FindBuildCount_lv_more_ConfigID(
            static_cast<int>(data::setting(data::Setting::zhanxing_open_build_line))))
        return false;
    const auto info = g_playerInfoData->GetData();
    if (!info) return false;
    // With `last` 1000 and a pause of 600, the draw is paused up to 1599 and free again at 1600.
    const auto paused = [now = g_clock->getCurServerTime()](long long last, data::Setting pause) {
        return now - last < data::setting(pause);
    };
    const auto has = [](int item) { return g_BagMode->findItemNumberById(item) > 0; };

    if (!paused(info->bowl_type1_last_time, data::Setting::astrology_free_time) || has(starToken)) return true;
    if (!paused(info->bowl_type2_last_time, data::Setting::high_astrology_free_time) || has(meteorToken)) return true;
    // The sacrifice has no timer here: it needs the city level, and then either the free flag or a
    // token.
    return g_PlayerBuildMode->getMainCityBuilding_lv() >= data::setting(data::Setting::starup_open_lv) &&
           (info->sacrifice_free_flag == 1 || has(sacrificeToken));
}
