/*
 * Draws the rows of the study hall and the window in which a length of study is chosen. A normal
 * slot keeps its data and the chosen option, but sends no request itself: taps and the end of its
 * countdown call the actions that its owner passed in. The owner first writes the slot's data
 * through getCollegeData() and then calls show(), which derives the whole look from it.
 */
#include "game/study/collegeCells.h"

#include "core/localization.h"
#include "data/tables.h"
#include "kit/CommonGeneralItemView.h"
#include "kit/numerals.h"
#include "state/finishNow.h"
#include "state/format.h"

namespace {

using Chosen = std::function<void(const data::Library&)>;

std::string hours(const data::Library& option) { return std::to_string(option.time) + g_tr("hour"); }

// A free option and the paid one of the same length.
class CollegeTypeItemView : public BaseWidget {
public:
    // Keeps references to the table's rows and passes them on unchanged. selectType() compares
    // addresses, so a copy of an option would never be marked.
    CollegeTypeItemView(const data::Library& left, const data::Library& right, const Chosen& tapped)
        : left_(left), right_(right) {
        LoadUI("college_List_Time01");
        setText("time_left", hours(left));
        setText("time_right", hours(right));
        setText("cost", gameTools::groupedCount(right.cost));
        actOn("btn_left", [this, tapped] { tapped(left_); });
        actOn("btn_right", [this, tapped] { tapped(right_); });
    }
    void selectType(const data::Library* chosen) {
        ui("mark_left").setVisible(chosen == &left_);
        ui("mark_right").setVisible(chosen == &right_);
    }

private:
    const data::Library &left_, &right_;
};

// A tap on an option just marks it; the choice is handed over with the OK button. Closing the
// window otherwise changes nothing, and OK without a choice only closes.
class CollegeTypeView : public BaseLayer {
public:
    CollegeTypeView(const data::Library* chosen, Chosen choose) {
        loadUI("college_List_Time");
        closeOn("btn_close");
        actOn("btn_ok", [this, choose = std::move(choose)] {
            if (chosen_) choose(*chosen_);
            close();
        });
        const auto first = g_data->library.begin();
        // The first half of the table is paired with the second: of 8 rows, row 0 stands beside
        // row 4 and row 3 beside row 7. This relies on both halves having the same order of
        // lengths. With an odd number the last row is left out.
        const auto half = std::ssize(g_data->library) / 2;
        for (std::ptrdiff_t i = 0; i < half; ++i)
            rows_.push_back(ui<ListView>("list").append(std::make_shared<CollegeTypeItemView>(
                first[i], first[i + half], [this](const data::Library& option) { mark(&option); })));
        // Comes after the loop, since it marks the option in the rows that exist by then.
        mark(chosen);
    }

private:
    void mark(const data::Library* option) {
        chosen_ = option;
        for (CollegeTypeItemView* row : rows_) row->selectType(option);
    }

    std::vector<CollegeTypeItemView*> rows_;
    const data::Library* chosen_ = nullptr;
};

}  // namespace

CollegeNormalView::CollegeNormalView(CollegeData data, Actions actions)
    : data_(std::move(data)), actions_(std::move(actions)) {
    LoadUI("college_List_normal");
    setText("heading", g_tr("studyPanel") + numeral(data_.position));
    portrait_ = ui("portrait").make<CommonGeneralItemView>();
    actOn("btn_remove", [this] { actions_.remove(*this); });
    // The type is read at the time of the tap, so the same button starts a study or speeds up the
    // running one.
    actOn("btn_act", [this] { (data_.type ? actions_.speedUp : actions_.start)(*this); });
    actOn("btn_option", [this] {
        openWindow<CollegeTypeView>(option_, bound([this](const data::Library& option) {
                                        option_ = &option;
                                        showOption();
                                    }));
    });
    // Gives the slot its empty look. The portrait must exist by now, because show() uses it.
    show({});
}

void CollegeNormalView::show(std::optional<PlayerGeneral> general) {
    constexpr int secondsForAGem = 20;
    const bool studies = data_.type != 0;
    data_.generalData = general;
    portrait_->show(general, [this](const auto&) { actions_.pick(*this); });
    ui("btn_remove").setVisible(general.has_value());
    ui("pick_hint").setVisible(!general);
    ui("btn_option").setVisible(!studies);
    ui("time").setVisible(studies);
    ui<Button>("btn_act").setCaption(g_tr(studies ? "studyClearCd" : "studyBtn"));
    // The last countdown may have disabled the button.
    ui<Button>("btn_act").setEnabled(true);
    // Without this, an older countdown would go on writing into the same labels and could call
    // finish for a study that is no longer shown.
    stop(countDown_);
    if (!studies) return showOption();
    if (data_.endTime <= data_.startTime) return;
    const auto tick = [this](std::int64_t left) {
        setText("time", gameTools::convertSecondToString(left, gameTools::ClockType::NODAY));
        // Rounded up to whole gems: 40 seconds cost (40 + 19) / 20 = 2, and 41 seconds cost 3.
        setText("price", gameTools::groupedCount((left + secondsForAGem - 1) / secondsForAGem));
        ui<Button>("btn_act").setEnabled(isWorthGems(left));
    };
    countDown_ = countDown(data_.endTime, tick, [this] { actions_.finish(*this); });
}

// Used while no study runs. Without an option the hint shows, the text is empty and the price is
// 0; a paid option gets the word for gold in brackets.
void CollegeNormalView::showOption() {
    const bool paid = option_ && option_->cost != 0;
    ui("option_hint").setVisible(!option_);
    setText("option", (option_ ? hours(*option_) : "") + (paid ? "(" + g_tr("gold") + ")" : ""));
    setText("price", gameTools::groupedCount(option_ ? option_->cost : 0));
}

CollegeLockView::CollegeLockView(int level) {
    LoadUI("college_List_unlock");
    setText("text", g_tr("studyUnlock", {{"level", level}}));
}

// The button has no action until show() sets one. The price is set apart from it, so that it can
// change while the row stays.
CollegeBuyView::CollegeBuyView(long long price) {
    LoadUI("college_List_buy");
    updateData(price);
}
