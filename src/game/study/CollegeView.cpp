/*
 * Runs the window in which generals study. studies_ is the last state from the server and slots_
 * holds the cells, with position 1 at index 0. getData() builds the rows; after that the cells
 * report taps and ended countdowns through their actions, which send a request and hand the new
 * state to take(). applyEntries() copies that state into the cells.
 */
#include "game/study/CollegeView.h"

#include "core/clock.h"
#include "data/prices.h"
#include "data/tables.h"
#include "doors/army.h"
#include "doors/study.h"
#include "game/study/collegeCells.h"

namespace {

// With the three slots that the building's level opens, there can be 2 + 5 + 3 = 10.
constexpr int firstSlots = 2, mostBought = 5;

// The price of the next slot after that many; empty when no more are sold.
std::optional<long long> priceAfter(int bought) {
    // The rows follow each other: 0 bought slots lead to row 10101, 4 to row 10105, and 5 give no
    // price.
    constexpr int firstRow = 10101;
    return bought >= 0 && bought < mostBought ? std::optional(data::priceOfRow(firstRow + bought).num) : std::nullopt;
}

}  // namespace

CollegeView* CollegeView::open() {
    auto studies = CollegeMode::finish();
    return studies ? openWindow<CollegeView>(std::move(*studies)) : nullptr;
}

CollegeView::CollegeView(CollegeMode::Studies studies) : studies_(std::move(studies)) {
    loadUI("college_Panel");
    closeOn("btn_close", Taps::silent);
    whenCaughtUp([this] {
        // Before getData() has built the list there is nothing to bring up to date, so no request
        // is sent.
        auto fresh = slots_.empty() ? std::nullopt : CollegeMode::getBasicData();
        if (!fresh) return;
        studies_ = std::move(*fresh);
        getData();
    });
}

void CollegeView::getData() {
    using enum data::Setting;
    auto& list = ui<ListView>("list");
    list.clear();
    slots_.clear();
    ui("empty").setVisible(false);
    // One bought slot and two thresholds reached give 2 + 1 + 2 = 5 open slots; the third
    // threshold becomes a locked row. The clamp keeps a strange number from the server within what
    // is sold.
    int open = firstSlots + std::clamp(studies_.bought, 0, mostBought);
    for (const data::Setting threshold : {study_num3, study_num4, study_num5}) {
        const int level = static_cast<int>(data::setting(threshold));
        if (studies_.level >= level)
            ++open;
        else
            list.append(std::make_shared<CollegeLockView>(level));
    }
    while (std::ssize(slots_) < open) addSlot();
    applyEntries();
    if (const auto price = priceAfter(studies_.bought)) {
        buy_ = list.append(std::make_shared<CollegeBuyView>(*price));
        buy_->show([this] { buySlot(); });
    }
    list.setPlace(list.topPlace());
}

// Adds the next slot. The number of cells gives the position, which the actions capture by value
// because the server counts from 1 and knows slots by it.
void CollegeView::addSlot() {
    const int position = static_cast<int>(slots_.size()) + 1;
    const auto start = [this, position](CollegeNormalView& slot) {
        // Without both a general and a length the tap does nothing.
        if (slot.getCollegeData().generalData && slot.getStudyType())
            take(CollegeMode::study(position, slot.getStudyType()->id));
    };
    // If the server's clock is behind, it answers that the study still runs, and the countdown ends again at once. So
    // the number of tries is limited.
    const auto finish = [this](CollegeNormalView&) {
        if (finishing_.ended()) return;
        // When no try can begin now, the slots are shown again after a second. That restarts their
        // countdowns, and an overdue one leads back here.
        if (!finishing_.begin()) return void(later(1, [this] { applyEntries(); }));
        const auto studies = CollegeMode::finish();
        // The try must be closed before take(), which restarts the countdowns and can lead to the
        // next call of this action.
        finishing_.done();
        take(studies);
    };
    const CollegeNormalView::Actions actions{
        .pick = [this](auto& slot) { pickGeneral(slot); },
        .remove = [this](auto& slot) { setGeneral(slot, {}); },
        .start = start,
        .finish = finish,
        .speedUp = [this, position](auto&) { take(CollegeMode::accelerate(position)); }};
    // Inserted by position and not appended, so that the open slots stay above the locked rows and
    // the row for buying.
    slots_.push_back(ui<ListView>("list").insert(
        position - 1, std::make_shared<CollegeNormalView>(CollegeData{.position = position}, actions)));
}

void CollegeView::applyEntries() {
    for (const PlayerStudy& entry : studies_.entries) {
        // The server may list a position that has no cell; with two slots, position 3 is skipped.
        if (entry.position < 1 || entry.position > std::ssize(slots_)) continue;
        CollegeNormalView& slot = *slots_[entry.position - 1];
        // Has to be written before show(), which reads the type and the times from it. The general
        // is left empty here and set by show().
        slot.getCollegeData() = {{}, entry.position, entry.type, entry.gain_exp, entry.start_time, entry.end_time};
        const auto general = std::ranges::find(studies_.generals, entry.general_id, &PlayerGeneral::general_id);
        slot.show(general == studies_.generals.end() ? std::nullopt : std::optional(*general));
    }
}

// A failed request leaves the state and the cells as they were.
void CollegeView::take(const std::optional<CollegeMode::Studies>& studies) {
    if (!studies) return;
    studies_ = *studies;
    const auto overdue = [now = g_clock->getCurServerTime()](const PlayerStudy& entry) {
        return entry.type != 0 && entry.end_time <= now;
    };
    if (std::ranges::none_of(studies_.entries, overdue)) finishing_.reset();  // the next study may use all tries again
    applyEntries();
}

void CollegeView::pickGeneral(CollegeNormalView& slot) {
    std::vector<PlayerGeneral> idle = studies_.generals;
    std::erase_if(idle, [this](const PlayerGeneral& general) {
        // A general is free if no status, army or building holds him and no study names him.
        return general.status != 0 || general.army_id != 0 || general.build_id != 0 ||
               std::ranges::count(studies_.entries, general.general_id, &PlayerStudy::general_id) > 0;
    });
    const auto picked = [this, &slot](const PlayerGeneral& general) { setGeneral(slot, general); };
    // Bound to the slot, because getData() clears the list and the captured reference would then
    // dangle.
    chooseGeneral(std::move(idle), slot.bound(picked));
}

void CollegeView::setGeneral(CollegeNormalView& slot, std::optional<PlayerGeneral> general) {
    auto studies = CollegeMode::setGeneral(slot.getCollegeData().position, general ? general->general_id : 0);
    if (!studies) return;
    studies_ = std::move(*studies);
    // Just this slot is shown again; the others keep their running countdowns.
    slot.show(std::move(general));
}

void CollegeView::buySlot() {
    if (!CollegeMode::buyPosition()) return;
    auto& list = ui<ListView>("list");
    // The count is raised here because the answer doesn't bring it. Going from 4 to 5 yields no
    // price, so the row is removed and buy_ becomes null.
    if (const auto price = priceAfter(++studies_.bought))
        buy_->updateData(*price);
    else
        list.removeRow(list.indexOf(std::exchange(buy_, nullptr)));
    addSlot();
}

void studyHall::open() { CollegeView::open(); }
