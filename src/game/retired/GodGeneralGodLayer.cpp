/*
 * Runs the shrine window: a list of gods, and beside it either the panel for gaining the chosen
 * god or its attributes, experience and skill. All paths end in changeGeneral, which reads the
 * player's data again and redraws the rows and the details. The windows for feeding and skills
 * report back through refreshOnChange, and updateOnceNode then compares the state before and after
 * to animate a gained level. The list's rows and entries_ must keep the same order, as one index
 * serves both.
 */
#include "game/retired/GodGeneralGodLayer.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "doors/observatory.h"
#include "game/gods/GodCell.h"
#include "game/gods/GodGeneralToGod.h"
#include "game/gods/godEffects.h"
#include "game/retired/GodGeneralLvUp.h"
#include "game/retired/GodGeneralPlusLayer.h"
#include "kit/airBox.h"
#include "kit/itemTips.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/format.h"

using namespace GodGeneralMode;

namespace {

constexpr int tutorialGod = 10050;
constexpr int generalWithoutStars = 2009301;  // its token can't be won in the observatory
constexpr double riseHidden = -15;            // below the edge of the text's line

// Pairs a node of the layout with the attribute it shows, so that drawing and animating can walk
// the same table. The name is also the key of the line's caption and, with "Info" added, of its
// tip.
struct Line {
    const char* name;
    Attribute Attributes::*value;
};
constexpr Line lines[] = {{"wu", &Attributes::force},
                          {"zhi", &Attributes::intelligence},
                          {"zheng", &Attributes::political},
                          {"tong", &Attributes::governing},
                          {"mei", &Attributes::charm}};

// Removes the sign for gods from a name, because the panel says so already.
std::string shortName(const data::General& god) {
    constexpr std::string_view dot = "·";
    const std::string name = g_tr(god.general_name);
    // Keeps what follows the first dot, so "A·B" becomes "B"; a name without one is returned
    // whole. The cut uses the dot's size because the character takes more than one byte in UTF-8.
    const auto at = name.find(dot);
    return at == std::string::npos ? name : name.substr(at + dot.size());
}

// The shrine's page for a god that isn't owned. The only difference: a missing token leads to the observatory.
class TurnPanel : public GodGeneralToGod {
public:
    TurnPanel(const Shrine& shrine, Turned turned) : GodGeneralToGod(shrine, std::move(turned)) {
        actOn(
            "Button_hs", [this] { onStarToGod(); }, Taps::silent);
    }

    // The base class fills the panel first, and the glow, the text and the tap are then put on top
    // of its work. The tap is set at each update because it depends on the god now shown.
    void updateInfo() override {
        GodGeneralToGod::updateInfo();
        godEffects::addToGodAnim(ui("Button_hs"), false);
        godEffects::setGlow(ui("Button_hs"), "Effect_HuaShenAnNiuXunHuan", canToGod(god()));
        const data::General* common = GeneralMode::getGeneralConfigByRootId(god().root_id);
        if (!common) return;
        ui("condition_2").get<Label>("name").setText(g_tr("godGeneralHasIt", {{"name", g_tr(common->general_name)}}));
        actOn(ui("condition_1").get("btn_condition"), [this, common] { findToken(*common); });
    }

private:
    // Looks only at the first token in the cost and does nothing if the bag already holds enough
    // of it. With 30 needed and 20 held, the observatory opens, except for the one general whose
    // token isn't found there, who gets a message instead.
    void findToken(const data::General& common) {
        const auto& tokens = god().consume;
        if (tokens.empty() || g_BagMode->findItemNumberById(tokens.front().id) >= tokens.front().num) return;
        if (common.id == generalWithoutStars) return toast("godGeneralTokenElsewhere");
        CornucopiaView::open(CornucopiaView::astrology, bound(shrine_.updateView));
    }
};

class GodGeneralGodWindow : public BaseLayer {
public:
    GodGeneralGodWindow(int generalId, std::function<void()> closed) : wanted_(generalId) {
        loadUI("GodGenerals_God");
        closeOn("btn_close", [this, closed = std::move(closed)] {
            if (closed) closed();
            close(true);
        });
        actOn("btn_skill", [this] { openSkills(); });
        actOn("btn_feed", [this] { GodGeneralLvUp::open(*chosen().cdata, refreshOnChange()); });
        // The list is loaded again before the ceremony, so the new god is already chosen and drawn
        // as owned while the animation plays above it.
        const auto turned = [this](const data::General& common, const data::General& god) {
            loadList(god.general_original_id);
            godEffects::addToGodDoneAnim(ui("ceremony"), common, god, {"Effect_HuaShenKaPaiShengJiMask", "Mask"});
        };
        // The panel is made once and kept; changeGeneral hands it another god through show instead
        // of building a new one.
        toGod_ = ui("Panel_3").make<TurnPanel>(Shrine{*this, ui("effects"), [this] { updateOnceNode(); }}, turned);
        ui<ListView>("list").selected.on(life(), [this](int index) {
            if (index != chosen_) changeGeneral(index);
        });
    }

private:
    // The choice waits until the window is entered, because a running tutorial overrides the
    // general that was asked for.
    void onEnter() override { loadList(g_guideManager->execute() ? tutorialGod : wanted_); }

    const GodGeneralEntry& chosen() const { return entries_.at(chosen_); }

    void loadList(int generalId) {
        g_GeneralMode->GetData();
        entries_ = getGodGenListData();
        auto& list = ui<ListView>("list");
        list.clear();
        for (const GodGeneralEntry& entry : entries_)
            list.append(std::make_shared<GodCell>(entry, "GodGenerals_God_list"));
        // With no gods the details are hidden and the method ends here, since chosen() would throw
        // on an empty list.
        ui("detail").setVisible(!entries_.empty());
        if (entries_.empty()) return;
        // Accepts the god's own original id or one that is 10000 lower: both 10050 and 50 find the
        // god 10050. An id that matches nothing, such as the default 0, falls back to the first
        // row.
        const auto found = std::ranges::find_if(entries_, [generalId](const GodGeneralEntry& entry) {
            return entry.cdata->general_original_id == generalId ||
                   entry.cdata->general_original_id == generalId + 10000;
        });
        changeGeneral(found == entries_.end() ? 0 : static_cast<int>(found - entries_.begin()));
        list.showRow(chosen_);
    }

    // Also serves as the refresh: called with the index already chosen, it still rebuilds every
    // entry from the current player data. The index must lie within entries_, which loadList
    // ensures by leaving early when the list is empty.
    void changeGeneral(int index) {
        chosen_ = index;
        auto& list = ui<ListView>("list");
        for (int i = 0; i < list.count(); ++i) {
            entries_[i] = entryOf(*entries_[i].cdata);
            // The cast to a reference throws for any other type, so nothing but a GodCell may be
            // appended to this list.
            dynamic_cast<GodCell&>(*list.row(i)).show(entries_[i], i == chosen_);
        }
        const auto& [god, owned] = chosen();
        setPicture("portrait", god->general_big_icon);
        ui<Image>("portrait").setGrey(!owned);
        const data::General* common = GeneralMode::getGeneralConfigByRootId(god->root_id);
        // Until the god is owned, the title is the common general's name, or the god's short name
        // if there is no common general.
        setText("god_name", owned || !common ? shortName(*god) : g_tr(common->general_name));
        g_itemTips->tip(ui("btn_preview"), Consts::DropType::General, god->id);
        ui("btn_preview").setVisible(!owned);
        ui("Panel_3").setVisible(!owned);
        ui("Panel_4").setVisible(owned != nullptr);
        // Everything below needs the player's record, which is null for a god not owned.
        if (!owned) return toGod_->show(*god);
        showAttributes(*owned);
        showExperience(*owned);
        showSkill(*god, *owned);
    }

    void showAttributes(const PlayerGeneral& general) {
        // Kept in a field because updateOnceNode needs these values later, as the state before a
        // change.
        shown_ = initEquiptSx(general.general_id);
        for (const auto& [name, value] : lines) {
            Node& line = ui(name);
            // The added part is rounded before the test: 2.6 shows "+3", while 0.4 leaves the
            // field empty.
            const long long added = std::llround((shown_.*value).av);
            line.get<Label>("name").setText(g_tr(name));
            line.get<Label>("value").setText(std::to_string(static_cast<long long>((shown_.*value).sv)));
            line.get<Label>("more").setText(added > 0 ? "+" + std::to_string(added) : "");
            g_itemTips->tipStr(line, g_tr(name), g_tr(std::string(name) + "Info"));
            Node& rise = line.get("rise");
            // The rise moves by relative steps, so one stopped halfway must be put back to its
            // hidden place, or the next would start from the wrong height.
            rise.stopAll();
            rise.setPosition(0, riseHidden);
        }
    }

    void showExperience(const PlayerGeneral& general) {
        // Table values are totals from the start, so the level's own base is subtracted from both
        // numbers. With rows at 1000 and 1500, a general at 1200 shows 200/500. At the last level
        // there is no next row, which gives "MAX" and hides the feed button.
        const data::General_exp *from = g_data->general_exp.find(general.lv),
                                *to = g_data->general_exp.find(general.lv + 1);
        setText("Text_dj", std::to_string(general.lv));
        setText("Text_sz", from && to ? gameTools::groupedCount(general.exp - from->general_exp) + "/" +
                                            gameTools::groupedCount(to->general_exp - from->general_exp)
                                      : "MAX");
        ui<LoadingBar>("LoadingBar_1").setPercent(100 * data::generalLevelShare(general.exp));
        ui("btn_feed").setVisible(to != nullptr);
        ui("feed_point").setVisible(canLevelup(general));
    }

    void showSkill(const data::General& god, const PlayerGeneral& general) {
        const data::Combat_skill* skill = g_data->combat_skill.find(god.general_combat_skill);
        setText("skill_name", skill ? g_tr(skill->skill_name) : "");
        setText("skill_level", "Lv." + std::to_string(general.skill_lv));
        setPicture("skill_icon", god.skill_icon);
        ui<Image>("skill_frame").setPath(getSkillBorderRes(general.skill_lv));
        ui("skill_point").setVisible(isGodSkillNeedTip(general));
    }

    // Shows the window again in either case, because openSkills hides it. The redraw follows only
    // if something changed.
    std::function<void(bool)> refreshOnChange() {
        return bound([this](bool changed) {
            setVisible(true);
            if (changed) updateOnceNode();
        });
    }

    void openSkills() {
        setVisible(false);
        GodGeneralPlusLayer::open(chosen().cdata->general_original_id, refreshOnChange());
    }

    void updateOnceNode() {
        using namespace stage;
        // The record and the attributes must be saved before changeGeneral, which replaces both.
        const auto before = chosen().ndata;
        const Attributes old = shown_;
        changeGeneral(chosen_);
        // A god just gained has no earlier record, and a raised skill leaves the level alone.
        // Neither plays the level animation.
        if (!before || !chosen().ndata || chosen().ndata->lv <= before->lv) return;
        godEffects::addLevelupSuccessAnim(ui("effects"));
        for (const auto& [name, value] : lines) {
            const long long gain = std::llround((shown_.*value).total() - (old.*value).total());
            if (gain <= 0) continue;
            auto& rise = ui(name).get<Label>("rise");
            rise.setText(std::to_string(gain) + "↑");
            // Starting at -15, the text climbs 30 to stand at 15, waits three seconds and sinks 30
            // back to its hidden place.
            rise.run(sequence({moveBy(0.5, {0, -2 * riseHidden}), delay(3), moveBy(0.3, {0, 2 * riseHidden})}));
        }
    }

    int wanted_, chosen_ = 0;
    std::vector<GodGeneralEntry> entries_;
    Attributes shown_;
    GodGeneralToGod* toGod_ = nullptr;
};

}  // namespace

void GodGeneralGodLayer::open(int generalId, std::function<void()> closed) {
    openOnly<GodGeneralGodWindow>(generalId, std::move(closed));
}
