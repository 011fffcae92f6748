/*
 * Shows the job of one building as a bar below it. jobAt turns the place's server data into a
 * begin, a finish, an icon and a text, and update copies these into the widgets. Each second, tick
 * redraws the percentage and the time left from the stored times alone, so a new job or a changed
 * finish shows only after another call of update.
 */
#include "game/city/homeProgress.h"

#include <algorithm>
#include <iterator>

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/barracks.h"
#include "game/city/homeMapLayer.h"
#include "state/MillData.h"
#include "state/Science.h"
#include "state/format.h"

namespace {

// The info function is a template argument, so each instance is a plain function that fits the
// describe pointer in the table below.
template <SoldierTraningLayer::Job (*info)()>
std::string training(const PlayerBuild&) {
    const auto job = info();
    return job.name + gameTools::groupedCount(job.num);
}

std::string healingLeft(const PlayerBuild& hospital) {
    long long soldiers = 0;
    for (const auto& wounded : hospital.work_content.soldier) soldiers += wounded.num;
    return g_tr("hp_hospital_working") + gameTools::groupedCount(soldiers);
}

std::string research(const PlayerBuild&) { return Science::instance().getLearningScience().name; }

constexpr struct {
    int kind;
    const char* icon;
    std::string (*describe)(const PlayerBuild&);
} works[] = {
    {m_BuildOriginType::infantry, "homeImage_type_infantry.png", training<SoldierTraningLayer::getInfantryInfo>},
    {m_BuildOriginType::archers, "homeImage_type_archer.png", training<SoldierTraningLayer::getArcherInfo>},
    {m_BuildOriginType::cavalry, "homeImage_type_cavalry.png", training<SoldierTraningLayer::getCavalryInfo>},
    {m_BuildOriginType::car, "homeImage_type_thrower.png", training<SoldierTraningLayer::getCatapultsInfo>},
    {m_BuildOriginType::workshop, "homeImage_type_trap.png", training<SoldierTraningLayer::getTrapInfo>},
    {m_BuildOriginType::hospital, "homeImage_type_cure.png", healingLeft},
    {m_BuildOriginType::institute, "homeImage_type_science.png", research},
};

struct Job {
    long long begin, finish;
    const char* icon;
    std::string text;
};

// The job that runs in a building; empty without one.
std::optional<Job> jobAt(const PlaceEntry& entry) {
    const PlayerBuild& building = *entry.serverData;
    const int kind = entry.configData->origin_build_id;
    // The mill's job comes from g_millData and not from the building's record, so this case is
    // settled before any status is read.
    if (kind == m_BuildOriginType::grindery) {
        const auto product = g_millData->getWorkingInfo();
        if (!product) return {};
        const data::Item* item = g_data->item.find(product->item_id);
        return Job{product->begin_time, product->finish_time, "homeImage_type_mill.png",
                   item ? g_tr(item->item_name) : "unknow"};
    }
    // An upgrade has its own pair of times. Its empty text makes update hide the ground behind the
    // text.
    if (building.status == m_BuildStatus::levelUpIng)
        return Job{building.build_begin_time, building.build_finish_time, "homeImage_type_build.png", ""};
    const auto* work = std::ranges::find(works, kind, [](const auto& row) { return row.kind; });
    // The search may end without a row, so this test must come before work is dereferenced.
    if (building.status != m_BuildStatus::working || work == std::end(works)) return {};
    return Job{building.work_begin_time, building.work_finish_time, work->icon, work->describe(building)};
}

}  // namespace

// The initializer of time_ adds the layout in which the other members look up their widgets, so
// time_ must stay the first one declared.
homeProgress::homeProgress(const Node& anchor, const PlaceEntry& entry)
    : time_(add(stage::loadLayout("upgrade2"))->get<Label>("Text_2")),
      job_(get<Label>("Text_3_0")),
      bar_(get<LoadingBar>("LoadingBar_1")),
      icon_(get<Image>("Image_tp")),
      jobGround_(get("Image_3")) {
    const double below = entry.configData->build_type == m_BuildType::cityIn ? 70 : 50;
    setSize(children().front()->size());
    setAnchor(0.5, 1);
    setPosition(homeMapLayer::convertToProgressNodeSpace(anchor.toWorld({})) - Vec2(0, below));
    update(entry);
    every(1, [this] { tick(); });
}

void homeProgress::update(const PlaceEntry& entry) {
    const auto job = jobAt(entry);
    // Without a job the bar keeps its last contents.
    if (!job) return;
    begin_ = job->begin;
    finish_ = job->finish;
    if (icon_.path() != job->icon) icon_.setPath(job->icon);
    if (job_.text() != job->text) job_.setText(job->text);
    jobGround_.setVisible(!job->text.empty());
    tick();
}

void homeProgress::tick() {
    const auto now = static_cast<double>(g_clock->getCurServerTime());
    // The small addend keeps the division defined when begin and finish are equal. A job from 1000
    // to 1200 stands at 25 percent at 1050.
    const double length = static_cast<double>(finish_ - begin_) + 0.0001;
    bar_.setPercent(std::clamp((now - static_cast<double>(begin_)) / length * 100, 0.0, 100.0));
    time_.setText(gameTools::convertSecondToString(std::max(finish_ - static_cast<long long>(now), 0LL)));
}
