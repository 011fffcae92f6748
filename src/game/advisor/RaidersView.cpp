/*
 * Builds the adviser's report in a single pass of the constructor. Each group of the mode with
 * rows for the main city's level gets a row from addRow, and the lowest percentage among them
 * decides the grade in showGrade. Two estimates based on the player's power follow. From then on
 * only taps act: a target's button opens a dialogue through explain, and its jump leads to the
 * place and closes the report.
 */
#include "game/advisor/RaidersView.h"

#include "core/localization.h"
#include "core/saveCache.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "game/advisor/advisorTargets.h"
#include "kit/itemTips.h"
#include "kit/playOn.h"
#include "kit/richText.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

// Text keys: titles by target group, captions by target type. Both numbers begin with 1.
constexpr const char* titles[] = {"raiders_js_title_str1", "raiders_js_title_str2", "raiders_js_title_str3",
                                  "raiders_nz_title_str4", "raiders_nz_title_str5"};
// Must have one entry for each value of advisor::Condition, in the same order.
constexpr const char* captions[] = {"raiders_jz_str", "raiders_xl_str", "raiders_zm_str", "raiders_sj_str",
                                    "raiders_dz_str", "raiders_ky_str", "raiders_tf_str", "raiders_bw_str"};

bool hasRows(int group, int level) {
    return std::ranges::any_of(
        g_data->secretary, [=](const data::Secretary& row) { return row.target_group == group && row.level == level; });
}

std::string whole(double number) { return gameTools::groupedCount(static_cast<long long>(number)); }

}  // namespace

RaidersView::RaidersView(int mode) : level_(g_PlayerBuildMode->getMainCityBuilding_lv()) {
    loadUI("Raiders_main3");
    closeOn("mask");
    // Any mode other than internal is shown as military.
    const bool war = mode != internal;
    setPicture("Image_mode", war ? marshal : adviser);
    ui("Panel_military").setVisible(war);
    ui("Panel_internal").setVisible(!war);
    setText("Text_level", std::to_string(level_));

    // Starts at the top, so groups at 80, 35 and 60 percent give 35. If no group has rows, 100 is
    // graded.
    int lowest = 100;
    // Group 1 belongs to both modes; the other two differ.
    for (const int group : war ? std::array{1, 2, 3} : std::array{1, 4, 5})
        if (hasRows(group, level_)) lowest = std::min(lowest, addRow(group));
    showGrade(lowest);

    const auto lord = g_PlayerMode->GetData();
    const double power = lord ? static_cast<double>(lord->power) : 0;
    // The gain since a remembered power: 12,000 now and 10,000 saved give 2,000. This class only
    // reads the saved value.
    const double gain = power - static_cast<double>(g_saveCache->number("first_power_save"));
    showEstimate("Text_byPower", "raiders_cgrs_str", data::surpassedByPower(power, level_));
    showEstimate("Text_today", "raiders_sdcgrs_str", data::surpassedToday(gain, level_));
}

int RaidersView::addRow(int group) {
    Node& row = *ui<ListView>("ListView_1").append(stage::loadLayout("Raiders_main3_list1"));
    row.setName("group_" + std::to_string(group));
    // A group without a target value gets 0 here, and the next line then shows 0 percent instead
    // of computing with it.
    const double value = advisor::measureOf(group), most = data::advisorTarget(group, level_).value_or(0);
    const int percent = most > 0 ? data::advisorPercent(value, most) : 0;
    row.get<Label>("Text_title").setText(g_tr(titles[group - 1]));
    row.get<LoadingBar>("LoadingBar_1").setPercent(percent);
    row.get<Label>("Text_progress").setText(whole(value) + "/" + whole(most) + "(" + std::to_string(percent) + "%)");

    for (int column = 1; column <= 3; ++column) {
        const data::Secretary* target = advisor::currentTarget(group, level_, static_cast<data::HintKind>(column));
        Button& button = row.get<Button>("btn_target" + std::to_string(column));
        // A null target means that the column is finished: the button gives way to the done mark.
        button.setVisible(target);
        row.get("done_" + std::to_string(column)).setVisible(!target);
        if (!target) continue;
        // The clamp keeps the index inside the array: type 0 takes the first caption and type 9
        // the eighth.
        button.setCaption(g_tr(captions[std::clamp<int>(target->type, 1, std::ssize(captions)) - 1]));
        actOn(
            button, [this, target] { explain(*target); }, Taps::silent);
    }
    return percent;
}

void RaidersView::explain(const data::Secretary& target) {
    // The jump keeps a reference to the target until the dialogue runs it, so explain must get a
    // row that outlives this call, not a temporary.
    const auto jump = bound([this, &target] {
        // The report stays open when there is no place to go to.
        if (advisor::goTo(target)) close();
    });
    g_sceneManager->addNodeForGuideDisplay(dialogue::create(g_tr(target.hint_text), jump, {.generalPicId = adviser}));
}

void RaidersView::showGrade(int lowestPercent) {
    Node& frame = ui("Panel_grade");
    g_itemTips->tipStr(frame, g_tr_original("raiders_sm_title_str").value_or(""),
                       g_tr_original("raiders_sm_str").value_or(""));
    const std::string before =
                          std::to_string(data::advisorGrade(static_cast<int>(g_saveCache->number("first_pj_save")))),
                      now = std::to_string(data::advisorGrade(lowestPercent));
    Node& mark = ui("grade_" + now);
    // Grades are compared, not percentages. While the grade stays the same, nothing is played and
    // the saved percentage keeps its old value.
    if (now == before) return mark.setVisible(true);
    // Saved before the animation starts, so the change counts as shown even if the window closes
    // during it.
    g_saveCache->set("first_pj_save", lowestPercent);
    // The effects are chained by their callbacks: first the one for the old grade, then the one
    // for the new grade, and last the mark itself.
    playOnce(frame, "Effect_PingJiaZiTiXiaoSan", "Animation" + before, [&frame, &mark, now] {
        playOnce(frame, "Effect_PingJiaZiTiChuXian", "Animation" + now, [&mark] { mark.setVisible(true); });
    });
}

void RaidersView::showEstimate(std::string_view label, const char* text, int percent) {
    gameTools::createRichText(ui<Label>(label), g_tr(text, {{"num", std::to_string(percent) + "%%"}}));
    // Each label needs a partner node in the layout with "_end" added to its name, such as
    // "Text_today_end".
    playOn(ui(std::string(label) + "_end"), "Effect_TiaoDongShuZi");
}
