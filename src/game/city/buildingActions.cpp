/*
 * Sends the city's building requests to the server and feeds the records that come back into
 * g_PlayerBuildMode. Nothing is changed locally until a reply arrives and tests true, so a refused
 * request leaves the shown city as it was. Each record carries its own place, which decides where
 * the store is updated and where the effects play. The functions that guide the player go home
 * first, open the place and mark a menu button only in the callback, once the ring is there.
 */
#include "game/city/buildingActions.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/vhHttpEx.h"
#include "data/buildings.h"
#include "data/settings.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/city/homeMapLayer.h"
#include "host/log.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/msgBox.h"
#include "kit/playOn.h"
#include "stage/director.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"

namespace {

struct Resource {
    int kind, currency, sound;
};
// harvest() looks a row up by kind and keeps a pointer to it until the reply comes, which the
// table's static lifetime allows.
constexpr Resource resources[] = {
    {m_BuildOriginType::gold, Consts::AllCurrencyType::Gold, 5000032},
    {m_BuildOriginType::food, Consts::AllCurrencyType::Food, 5000030},
    {m_BuildOriginType::wood, Consts::AllCurrencyType::Wood, 5000031},
    {m_BuildOriginType::stone, Consts::AllCurrencyType::Stone, 5000033},
    {m_BuildOriginType::iron, Consts::AllCurrencyType::Iron, 5000032},
};

int placeOf(const data::Value& record) { return static_cast<int>(record["position"].integer()); }

// One entry of the answer: `buildInfo` is the building after the harvest, `getResource` the amount gathered.
void bringHome(const Resource& resource, const data::Value& entry) {
    const auto building = entry["buildInfo"];
    const int place = placeOf(building);
    const double gathered = entry["getResource"].number();
    homeBuilding::take(building);
    // The divisor is at least 1, so a `resource_in` of zero can't divide by zero. With 50 gathered
    // and a `resource_in` of 200 the effect gets 0.25.
    harvestEffect_Fly::play(resource.currency, place, gathered / std::max(1.0, building["resource_in"].number()));
    harvestEffect_Fly::playAirText(place, "+" + gameTools::groupedCount(entry["getResource"].integer()));
}

// Stays silent for an empty place, for a building that isn't working, and for a kind without a row
// in the table.
void tellIfBusy(int place) {
    const auto building = g_PlayerBuildMode->FindBuild_Place(place);
    if (!building || building->status != m_BuildStatus::working) return;
    // Its finished work has to be collected first.
    if (g_PlayerBuildMode->FindBuildIsWorkFinish_ID(building->id)) return;
    if (const data::Build* row = g_data->build.find(building->build_id))
        toast("buildingAtWork", {{"name", g_tr(row->build_name)}});
}

}  // namespace

// A record whose `id` is zero is logged and dropped, so that it can't overwrite the building
// stored for a place.
void homeBuilding::take(const data::Value& record) {
    if (!record["id"].integer()) return host::warn("a reply without its building");
    g_PlayerBuildMode->updateSingleBuildData(record, placeOf(record));
}

void homeBuilding::takeFinished(const data::Value& record) {
    stage::director().countNoTimeForNextStep();
    const auto light = gameTools::LoadVelaAni("LingQuTiShiOne");
    homeMapLayer::addAutoEffectTop(placeOf(record), light);
    playAndGo(*light, "Animation1");
    take(record);
}

// Posts at once if the rest of the work is free, and otherwise asks first. The callbacks hold
// copies of the id and the place, because `building` is only a reference and may be gone when the
// player or the server answers. `finished` may be empty; it runs after a good reply, when the
// store already has the new record.
void homeBuilding::offerToFinish(const PlayerBuild& building, std::function<void()> finished) {
    enum { forGems = 1, forNothing };
    const auto isFree = [id = building.id] { return g_PlayerBuildMode->CheckFreeBuildEnd_ID(id); };
    const auto answered = [finished = std::move(finished)](const Reply& reply) {
        if (!reply) return;
        takeFinished(reply.data);
        if (finished) finished();
    };
    // The last minutes, which are free, may begin while the question is open.
    const auto agreed = [=, place = building.position](long long) {
        // Decided at the moment of consent: a question opened while gems were due still sends 2 if
        // the free time has begun meanwhile.
        const int means = isFree() ? forNothing : forGems;
        g_vhHttp->post("build/accelerate", {{"position", place}, {"type", means}}, answered, Busy::yes);
    };
    // The argument is ignored by `agreed`; it is there to fit the message box's callback.
    if (isFree()) return agreed(0);
    g_msgBox->showSpeedUp(building.build_finish_time, g_tr("speedUpBuildingCD"), agreed);
}

// The setting's value is used as a config id, and a single building that meets it is enough.
bool homeBuilding::isOpen(data::Setting opening) {
    return g_PlayerBuildMode->FindBuildCount_lv_more_ConfigID(static_cast<int>(data::setting(opening))) > 0;
}

// A building found below the wanted level gets its own ring with one button marked: 104 while it
// is being raised, 102 otherwise. Without such a building the player is led to a free plot.
void homeBuilding::leadTo(int configId) {
    constexpr int raise = 102, hurry = 104;  // ids of Build_menu
    if (const auto lower = g_PlayerBuildMode->FindBuild_lv_less_ConfigID(configId)) {
        const int button = lower->status == m_BuildStatus::levelUpIng ? hurry : raise;
        return visit(lower->position, [button] { homeMapLayer::setTipMenuID(button); });
    }
    leadToPlotFor(PlayerBuildMode::FindBuildConfig_firstBuilding_ConfigID(configId));
}

void homeBuilding::leadToPlotFor(const data::Build* wanted) {
    // Place 0 stands for no plot, and a null `wanted` is treated the same way: the view stays
    // where it is.
    if (const int place = wanted ? homeMapLayer::getClearingWithBuildID(wanted->id) : 0)
        changeMapScene::gotoHomeAndOpenInterface_Place(place, [id = wanted->id] { homeMapLayer::setTipMenuID(id); });
}

// `then` is called unchecked, so it must not be empty. It runs before the message about a busy
// building.
void homeBuilding::visit(int place, std::function<void()> then) {
    changeMapScene::gotoHomeAndOpenInterface_Place(place, [place, then = std::move(then)] {
        then();
        tellIfBusy(place);
    });
}

void homeBuilding::harvest(int kind, const std::vector<int>& places) {
    const auto* resource = std::ranges::find(resources, kind, &Resource::kind);
    if (resource == std::end(resources) || places.empty()) return;
    // One request covers all places, and its answer has one entry for each harvested building.
    g_vhHttp->post("build/gainResource", {{"position", places}}, [resource](const Reply& reply) {
        if (!reply) return;
        const std::string sound = soundPath(resource->sound);
        g_musicManager->playEffect(sound);
        const data::Value gathered = reply.data["PlayerBuild"];
        gathered.each([&](const auto&, const data::Value& entry) { bringHome(*resource, entry); });
        // Two or more harvests sound twice, 0.4 seconds apart. The path is captured by value,
        // since this reply's handler has returned by then.
        if (gathered.size() > 1) g_autoCallback->addVelaList([sound] { g_musicManager->playEffect(sound); }, 0.4);
    });
}
