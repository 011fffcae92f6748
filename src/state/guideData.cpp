/*
 * Builds the tutorial's guides from the tables and keeps two kinds of progress apart: the finished
 * flag in each guide, and what the server last reported as saved. Replies enter through
 * `takeProgress`, which leaves the guides alone; the two setters mark guides as finished.
 * `setCurrentGuideInfoById` has to run first, because it rebuilds both lists and so drops earlier
 * marks. Saving goes from a step's show or close through `save` and `progressOf` to the server.
 */
#include "state/guideData.h"

#include <algorithm>
#include <stdexcept>

#include "core/vhHttpEx.h"
#include "data/tables.h"

namespace {

constexpr int savedOnShow = 1;  // close_type

// Gives an ordered guide the row type of a triggered one, so that GuideInfo can hold both kinds.
data::Guide_tigger withoutTriggers(const data::Guide& row) {
    data::Guide_tigger guide;
    guide.id = row.id;
    guide.steps = row.steps;
    guide.need_level = row.need_level;
    guide.close_type = row.close_type;
    guide.build_ids = row.build_ids;
    guide.science_ids = row.science_ids;
    return guide;
}

}  // namespace

int GuideStep::getId() const { return guide_->getGuideId(); }
bool GuideStep::getIsLastOneStep() const { return index_ == std::ssize(guide_->getGuideSteps()); }

GuideInfo::GuideInfo(const data::Guide_tigger& config, bool isOutOfOrderType)
    : config_(config), outOfOrder_(isOutOfOrderType) {
    for (const int id : config.steps) {
        const data::GuideSteps* row = g_data->guidesteps.find(id);
        if (!row) throw std::runtime_error("guideStep " + std::to_string(id) + " error");
        // The step keeps a pointer to this guide, so a guide must never move in memory. That is
        // why it can't be copied and the lists are deques, whose `emplace_back` leaves the
        // existing elements in place.
        steps_.emplace_back(*row, *this, static_cast<int>(steps_.size()) + 1);
    }
    if (steps_.empty()) throw std::runtime_error("guide config Error");
}

void GuideInfo::goNextStep() {
    // On the last step the index stays put, which keeps `getCurrentStep` valid for a finished
    // guide.
    if (getCurrentStep().getIsLastOneStep())
        finished_ = true;
    else
        ++index_;
}

void GuideData::setCurrentGuideInfoById(int guideId) {
    if (g_data->guide.empty()) throw std::runtime_error("guide config Error");
    // Pointers to guides and steps obtained earlier dangle from here on.
    m_guides.clear();
    m_outOfOrderGuides.clear();
    for (const data::Guide& row : g_data->guide)
        m_guides.emplace_back(withoutTriggers(row), false).setIsFinished(row.id <= guideId);
    for (const data::Guide_tigger* row : data::triggeredGuides()) m_outOfOrderGuides.emplace_back(*row, true);
    if (guideId != 0 && guideId < getFinalStepId() && !g_data->guide.find(guideId)) guideEnabled = false;
}

void GuideData::setServerOutOfOrderGuideInfo(const std::vector<int>& ids) {
    for (GuideInfo& guide : m_outOfOrderGuides)
        if (std::ranges::count(ids, guide.getGuideId())) guide.setIsFinished(true);
}

void GuideData::forget() {
    m_currentServerStepId = 0;
    m_currentServerOutOfStepIds.clear();
}

GuideInfo* GuideData::getCurrentGuideInfo() {
    const auto open = std::ranges::find(m_guides, false, &GuideInfo::getIsFinished);
    return guideEnabled && open != m_guides.end() ? &*open : nullptr;
}

void GuideData::takeProgress(const Value& steps) {
    if (const auto step = steps["step"].as<std::optional<int>>()) m_currentServerStepId = *step;
    if (const Value set = steps["step_set"]; set.isBlock()) m_currentServerOutOfStepIds = set.as<std::vector<int>>();
}

bool GuideData::isSaved(const GuideInfo& guide) const {
    return guide.getIsOutOfOrderType() ? std::ranges::count(m_currentServerOutOfStepIds, guide.getGuideId()) > 0
                                       : guide.getGuideId() <= m_currentServerStepId;
}

Json GuideData::progressOf(const GuideInfo& guide) const {
    // One number stands for all ordered guides up to it, so a lower id is never sent: with 5
    // saved, guide 3 gives null. Guides without an order are sent even if they are saved.
    if (!guide.getIsOutOfOrderType() && isSaved(guide)) return {};
    Json steps = Json::object();
    steps[guide.getIsOutOfOrderType() ? "step_set" : "step"] = guide.getGuideId();
    return steps;
}

void GuideData::saveIdOnStepShow(const GuideStep& step) {
    if (step.getGuideInfo().getConfig().close_type == savedOnShow) save(step.getGuideInfo());
}

void GuideData::saveIdOnStepClose(const GuideStep& step) {
    const GuideInfo& guide = step.getGuideInfo();
    // An ordered guide that is saved on show is left out here, while one without an order is saved
    // at its last step in either case.
    if (step.getIsLastOneStep() && (guide.getIsOutOfOrderType() || guide.getConfig().close_type != savedOnShow))
        save(guide);
}

void GuideData::save(const GuideInfo& guide) {
    Json fields = Json::object();
    if ((fields["steps"] = progressOf(guide)).isNull()) return;
    if (guide.getGuideId() == getFinalStepId()) completed();
    g_vhHttp->ask("data/index", std::move(fields));
}
