/*
 * Copies the alliance's members into choices_ and shows them through tabs, one for each rank. Rows
 * and helper functions work on references to these copies, so ticks survive a change of tab. Code
 * that changes choices directly must call showTick on the visible rows afterwards. On
 * confirmation, handBack collects the ticked members and passes them to the save callback.
 */
#include "kit/SelectGuildPlayerView.h"

#include <algorithm>

#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/timeManager.h"
#include "kit/playerIcon.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {
constexpr int ranks = 5;
}

SelectGuildPlayerItem::SelectGuildPlayerItem(Choice& choice) : choice_(choice) {
    LoadUI("mail_select_player");
    const GuildMemberInfo& player = choice.member.Player;
    ui<Label>("Text_from").setText(player.nick);
    ui<Label>("Text_battle_0").setText(gameTools::groupedCount(player.power));
    loadPlayerIcon(ui("pic"), player.avatar_id);
    const bool online = online::operateIsOnline(g_clock->getCurServerTime(), player.last_online_time);
    ui("Text_state").setVisible(online);
    ui("Text_state_0").setVisible(!online);
    // A tick is written straight into the view's choice, which must therefore outlive the row.
    ui<CheckBox>("img_select_bg").changed.on(life(), [this](bool checked) { choice_.isSelected = checked; });
    showTick();
}

void SelectGuildPlayerItem::showTick() {
    auto& tick = ui<CheckBox>("img_select_bg");
    tick.setChecked(choice_.isSelected);
    tick.setEnabled(choice_.isEditable);
}

SelectGuildPlayerView::SelectGuildPlayerView(bool isExcludeMyself) : Picker("mail_selecet_player_popup", "btn_save") {
    g_AllianceMode->reqGuildPlayers();
    const auto me = g_PlayerMode->GetData();
    // All choices are added before the first row is made, because growing the vector later would
    // invalidate the rows' references. Without data of the own player, nobody is left out.
    for (const GuildMember& member : *g_AllianceMode->getGuildPlayers())
        if (!isExcludeMyself || !me || member.player_id != me->id) choices_.push_back({member});

    setQuitCallback({});
    actOn("btn_save_0", [this] {
        // Leaving this way doesn't go through handBack, so the save callback isn't called.
        if (quit_) quit_();
        close();
    });
    ui<CheckBox>("select_all").changed.on(life(), [this](bool checked) {
        g_musicManager->playEffect(g_SOUNDS_SURE_PATH());
        selectAll(checked);
    });
    // The tabs must exist before showRank, which marks the chosen one.
    showRanks();
    showRank(1);
}

void SelectGuildPlayerView::setQuitCallback(std::function<void()> callback) {
    quit_ = std::move(callback);
    ui("btn_save_0").setVisible(quit_ != nullptr);
    ui<Panel>("buttons").arrange();
}

void SelectGuildPlayerView::showRanks() {
    auto& list = ui<ListView>("ListView_1");
    for (int rank = 1; rank <= ranks; ++rank) {
        const auto members =
            std::ranges::count(choices_, rank, [](const Choice& choice) { return choice.member.rank; });
        auto& button = list.append(stage::loadLayout("mail_left_menu_01"))->get<Button>("tab");
        button.setCaption(g_AllianceMode->getRankNameByRank(rank) + "  " + std::to_string(members));
        button.onClick([this, rank](Button&) { showRank(rank); });
    }
}

void SelectGuildPlayerView::showRank(int rank) {
    rank_ = rank;
    int tab = 0;
    // Tabs were appended from rank 1 upwards, so counting the rows gives their ranks. The chosen
    // tab is the one that isn't bright.
    for (const NodePtr& row : ui<ListView>("ListView_1").rows()) row->get<Button>("tab").setBright(++tab != rank);

    const std::vector<Choice*> members = shown();
    // all_of is true for an empty list, so a rank without members needs its own test to leave the
    // box unticked.
    ui<CheckBox>("select_all").setChecked(!members.empty() && std::ranges::all_of(members, &Choice::isSelected));
    auto& list = ui<ListView>("ListView_2");
    list.clear();
    // The row function keeps its own copy of the pointers, so it doesn't depend on this local
    // vector.
    list.fill(static_cast<int>(members.size()),
              [members](int index) { return std::make_shared<SelectGuildPlayerItem>(*members[index]); });
}

std::vector<SelectGuildPlayerView::Choice*> SelectGuildPlayerView::shown() {
    std::vector<Choice*> members;
    for (Choice& choice : choices_)
        if (choice.member.rank == rank_) members.push_back(&choice);
    return members;
}

// Affects only the rank on display, and passes over members whose tick is locked. The rows are
// then refreshed in place.
void SelectGuildPlayerView::selectAll(bool selected) {
    for (Choice* choice : shown())
        if (choice->isEditable) choice->isSelected = selected;
    for (const NodePtr& row : ui<ListView>("ListView_2").rows()) static_cast<SelectGuildPlayerItem&>(*row).showTick();
}

void SelectGuildPlayerView::initSelectedState(const std::vector<std::string>& names, bool isEditable) {
    for (Choice& choice : choices_) {
        // Members are matched by nickname. Names that match nobody have no effect, and members not
        // named keep their state.
        if (std::ranges::find(names, choice.member.Player.nick) == names.end()) continue;
        choice.isSelected = true;
        choice.isEditable = isEditable;
    }
    for (const NodePtr& row : ui<ListView>("ListView_2").rows()) static_cast<SelectGuildPlayerItem&>(*row).showTick();
}

void SelectGuildPlayerView::handBack() {
    if (!save_) return;
    std::vector<GuildMember> members;
    // Goes through all choices, not just the shown rank, so locked ticks are part of the result.
    // With nobody ticked, the callback gets an empty list.
    for (const Choice& choice : choices_)
        if (choice.isSelected) members.push_back(choice.member);
    save_(members);
}
