/*
 * Holds one item for each type of research and brings it in line with the block of ScienceMode
 * whenever it is read. Access goes through getModeData, which calls update first, so callers
 * needn't refresh anything. When the time of a research is over, checkSciIsFinishAsync reports it,
 * marks the item as ended and then fetches the block. Listeners added by follow hear of new blocks
 * as well as of finished reports.
 */
#include "state/Science.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "data/tables.h"
#include "host/fresh.h"
#include "state/BuffMode.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"
#include "state/perPlayer.h"

namespace {

// Rates are shown as whole percents. The sign is doubled, since the text around it is a pattern.
std::string bonusText(const data::Science& kind, int value) {
    constexpr int rate = 1;
    // Rates come in hundredths of a percent and are rounded up: 250 gives (250 + 99) / 100 = 3,
    // shown as 3%.
    return kind.buff_num_type == rate ? std::to_string((value + 99) / 100) + "%%" : gameTools::groupedCount(value);
}

}  // namespace

// ---- one kind of research

ScienceItem::ScienceItem(int typeId) : typeId_(typeId), baseInfo_(data::scienceAt(typeId, 1)), nextInfo_(baseInfo_) {
    // Both pointers start at the first level, and curLevel_ 0 tells that it isn't learnt yet. For
    // an unknown type they stay null.
    if (baseInfo_)
        maxLevel_ = baseInfo_->max_level;
    else
        host::warnOnce("no first level of research " + std::to_string(typeId));
}

void ScienceItem::initServerInfo(const PlayerScience& record) {
    status_ = record.status;
    endTime_ = record.end_time;
    const data::Science* learnt = g_data->science.find(record.science_id);
    // While the first level is researched there is no learnt row. Status and end time are taken
    // all the same, and the level stays 0.
    if (!learnt) return;
    baseInfo_ = learnt;
    curLevel_ = learnt->level_id;
    nextInfo_ = g_data->science.find(learnt->next_science);
}

bool ScienceItem::isLearningEnd() const { return isLearning() && endTime_ <= g_clock->getCurServerTime(); }

std::pair<std::string, std::string> ScienceItem::getCurNextBufVal() const {
    if (!baseInfo_) return {};
    // At level 0, baseInfo_ is the level still to be learnt, so its bonus belongs to "next" and
    // the present one is 0. At the top there is no next row, and the second text shows 0.
    const data::Science* next = curLevel_ > 0 ? nextInfo_ : baseInfo_;
    return {bonusText(*baseInfo_, curLevel_ > 0 ? baseInfo_->max_buff_num : 0),
            bonusText(*baseInfo_, next ? next->max_buff_num : 0)};
}

// ---- all kinds

Science& Science::instance() {
    static constinit host::Fresh<Science> m;
    return *m;
}

void Science::update() {
    const auto block = g_ScienceMode->GetData();
    // version_ starts at 0, so the version alone couldn't tell that the items were never made.
    if (!items_.empty() && version_ == g_ScienceMode->version()) return;
    version_ = g_ScienceMode->version();

    // A kind that the block doesn't name stays as it was, unless another player has logged in. The items are changed in
    // place, since windows hold references to them.
    const bool anew = std::exchange(visit_, playerVisit::number()) != playerVisit::number() || !block;
    if (anew) report_.reset();  // the old player's report gets no answer
    items_.reserve(types);
    for (int type = 1; type <= types; ++type) {
        if (static_cast<int>(items_.size()) < type)
            items_.emplace_back(type);
        else if (anew)
            items_[type - 1] = ScienceItem(type);
    }
    if (!block) return;
    for (const PlayerScience& record : *block) {
        // A first level under way has science_id 0; its next_id still leads to the type.
        const int id = record.science_id > 0 ? record.science_id : record.next_id;
        const data::Science* row = g_data->science.find(id);
        if (row && row->science_type_id >= 1 && row->science_type_id <= types)
            items_[row->science_type_id - 1].initServerInfo(record);
        else
            host::warnOnce("no Science " + std::to_string(id));
    }
}

std::vector<ScienceItem>& Science::getModeData() {
    update();
    return items_;
}

// A type outside the range makes at() throw.
ScienceItem& Science::item(int typeId) { return getModeData().at(typeId - 1); }

Science::State Science::getStateByType(int typeId) {
    const ScienceItem& kind = item(typeId);
    // The order decides when several states apply: a running research is reported as such even if
    // the institute is too low for it.
    if (kind.isLearning()) return learning;
    if (kind.isFinishToTop()) return atTop;
    const data::Science* row = kind.getBaseInfo();
    if (!row || getScienceBuildLevel() < row->build_level) return buildingTooLow;
    // An id of 0 stands for no condition, and one met condition is enough.
    const auto met = [this](int id) { return id == 0 || isLearned(id); };
    return std::ranges::any_of(row->condition_science, met) ? learnable : unmet;
}

bool Science::isLearned(int scienceId) {
    // Types above the range count as level 0, since item() would throw for them.
    return data::isLearnt(scienceId, [this](int type) { return type <= types ? item(type).level() : 0; });
}

Science::Price Science::getNeedTimeMoney(const ScienceItem& item) {
    if (item.isLearning()) {
        // Once the time is over but not confirmed, the rest is held at 0 instead of going
        // negative.
        const long long left = std::max(0LL, item.getEndTime() - static_cast<long long>(g_clock->getCurServerTime()));
        return {left, data::gemsForSecondsLeft(static_cast<double>(left)) * 10LL};
    }
    // Before the first level is learnt, the next row is the first one; at the top, where there is
    // none, the learnt row is priced.
    const data::Science* row = item.getNextBaseInfo() ? item.getNextBaseInfo() : item.getBaseInfo();
    if (!row) return {};
    const int speed = static_cast<int>(g_BuffMode->valueOf("science_research_speed"));
    // The speed buff enters into the time only; the gems come from the row alone.
    return {data::scienceSeconds(*row, speed), data::instantGems(*row)};
}

Science::Learning Science::getLearningScience() {
    // The first running type in order wins. The pointer leads into items_.
    for (ScienceItem& kind : getModeData())
        if (kind.isLearning() && kind.getBaseInfo()) return {g_tr(kind.getBaseInfo()->name), &kind};
    return {};
}

void Science::checkSciIsFinishAsync() {
    const auto ended = std::ranges::find_if(getModeData(), &ScienceItem::isLearningEnd);
    if (ended == items_.end()) return;
    const std::pair end(ended->getTypeId(), ended->getEndTime());
    // Another kind or another end time is a new research and starts without the grown pause. The
    // same one keeps its pause from earlier tries.
    if (std::exchange(reported_, end) != end) report_.reset();
    // Refuses while a report is under way or its pause still runs.
    if (!report_.begin()) return;
    g_vhHttp->post("Science/finish", Json::object(), [this, kind = end.first](const Reply& reply) {
        // The item is looked up and tested again, because a block that came in the meantime may
        // have put a new research there, which mustn't be marked as ended.
        if (reply && item(kind).isLearningEnd()) item(kind).setLearningEnd();
        // Also after a refusal, since the server may have ended the research by itself.
        g_ScienceMode->request([this](const Reply&) {
            // Released only after the fetch, so that no second report starts from the old block.
            report_.done();
            reportEnded_();
        });
    });
}

// The model's signal alone isn't enough: setLearningEnd changes an item without a new block, and
// reportEnded_ covers that.
void Science::follow(host::Life life, const std::function<void()>& changed) {
    g_ScienceMode->changed.on(life, [changed](auto&, auto&) { changed(); });
    reportEnded_.on(life, changed);
}

int Science::getScienceBuildLevel() { return PlayerBuildMode::levelOfKind(m_BuildOriginType::institute); }
