/*
 * Shows a list of gods beside a panel that sets the chosen god's two skills at their present level
 * against the next one, and asks the server to raise them. List rows are added in the order of
 * entries_, so chosen_ serves as the index into both. Choosing a row, a successful raise and the
 * callback from the item sources all lead to showPanel, which reads the entries afresh and redraws
 * rows and panel together. The window remembers in changed_ whether a raise succeeded and hands
 * that to the caller when the close button is used.
 */
#include "game/retired/GodGeneralPlusLayer.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/items.h"
#include "game/gods/GodPage.h"
#include "game/gods/godEffects.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "kit/richText.h"
#include "state/format.h"

using namespace GodGeneralMode;

namespace {

// A god without ndata counts as level 1, so the panel can still preview the step from 1 to 2.
int skillLevel(const GodGeneralEntry& entry) { return entry.ndata ? entry.ndata->skill_lv : 1; }

// The constructor fills in what depends on the god alone. What a raise can change is left to
// show(), so a redraw needn't rebuild the list.
class Row : public BaseWidget {
public:
    explicit Row(const data::General& god) {
        LoadUI("GodGenerals_Strengthen_list");
        const data::Combat_skill* skill = g_data->combat_skill.find(god.general_combat_skill);
        setName("skill_" + std::to_string(god.general_original_id));
        setText("name", g_tr(god.general_name));
        setText("skill", skill ? g_tr(skill->skill_name) : "");
        if (god.skill_icon) setPicture("icon", god.skill_icon);
    }

    void show(const GodGeneralEntry& entry, bool chosen) {
        ui("chosen").setVisible(chosen);
        ui<Image>("icon").setGrey(!entry.ndata);
        ui<Image>("frame").setPath(getSkillBorderRes(skillLevel(entry)));
        setText("level", entry.ndata ? "Lv." + std::to_string(skillLevel(entry)) : "");
        ui("red_point").setVisible(entry.ndata && isGodSkillNeedTip(*entry.ndata));
    }
};

class GodGeneralPlusWindow : public BaseLayer {
public:
    GodGeneralPlusWindow(int generalId, std::function<void(bool)> closed) : entries_(getGodGenListData()) {
        loadUI("GodGenerals_Strengthen");
        // The caller is told before the window closes, and gets changed_ as it stands at that
        // moment.
        closeOn("btn_close", [this, closed = std::move(closed)] {
            if (closed) closed(changed_);
            close(true);
        });
        actOn("btn_raise", [this] { raise(); });
        // The callback redraws the panel because the stock of books may have changed, and with it
        // the count, its colour and the red points.
        actOn("btn_source",
              [this] { itemPath::open(itemPath::Props, data::godSkillBook, bound([this] { showPanel(); })); });
        for (int i = 0; i < std::ssize(effects_); ++i)
            effects_[i] = gameTools::createRichText(ui<Label>("effect_" + std::to_string(i + 1)), "");
        loadList(generalId);
    }

private:
    void loadList(int generalId) {
        auto& list = ui<ListView>("list");
        for (const GodGeneralEntry& entry : entries_) {
            // Taken before the append, count() is the index of the row about to be added. An id
            // that matches no god leaves the first row chosen.
            if (entry.cdata->general_original_id == generalId) chosen_ = list.count();
            list.append(std::make_shared<Row>(*entry.cdata));
        }
        list.selected.on(life(), [this](int index) {
            // Choosing the row that is already chosen changes nothing and skips the redraw.
            if (std::exchange(chosen_, index) != index) showPanel();
        });
        ui("detail").setVisible(!entries_.empty());
        // showPanel indexes entries_[chosen_], so it must not run on an empty list.
        if (entries_.empty()) return;
        list.showRow(chosen_);
        showPanel();
    }

    Row& row(int index) const { return dynamic_cast<Row&>(*ui<ListView>("list").row(index)); }

    void showPanel() {
        // Each entry is fetched anew from its fixed data, otherwise the old skill level would stay
        // on show after a raise.
        for (int i = 0; i < std::ssize(entries_); ++i)
            row(i).show(entries_[i] = entryOf(*entries_[i].cdata), i == chosen_);
        const auto& [god, owned] = entries_[chosen_];
        const int level = skillLevel(entries_[chosen_]);
        const Price price = getNeedSkillUpItemCount(level);
        const GodSkill skill = getLevelFormula(*god, owned.get());
        const std::string atTop = g_tr("godGeneralSkillXgStr") + g_tr("godGeneralLvMaxStr");
        setText("level_now", "Lv." + std::to_string(level) + (price.top ? "(MAX)" : ""));
        setText("level_next", price.top ? g_tr("godGeneralSkillLvStr") + g_tr("godGeneralLvMaxStr")
                                        : "Lv." + std::to_string(level + 1));
        effects_[0]->setRichText(skill.rdsc1);
        effects_[1]->setRichText(skill.rddsc1);
        effects_[2]->setRichText(price.top ? atTop : skill.rdsc2);
        effects_[3]->setRichText(price.top ? atTop : skill.rddsc2);

        ui("material").setVisible(!price.top);
        DropItemView* book = showIcon(ui("btn_source"), price.item, {.count = false, .tip = false});
        setText("item", book->getName());
        setText("count", gameTools::groupedCount(price.have) + "/" + gameTools::groupedCount(price.item.num));
        ui<Label>("count").setColor(metColor(price.affordable()));
        ui("btn_raise").setVisible(owned != nullptr);
        // The god's own level must exceed the skill's level. With both at 5 the button is disabled
        // and the text below asks for level 6; a god at 6 may raise the skill.
        ui<Button>("btn_raise").setEnabled(owned && owned->lv > level);
        setText("need", owned && owned->lv <= level ? g_tr("godLvNeedToUpSkillLvStr", {{"lv", level + 1}}) : "");
    }

    void raise() {
        const GodGeneralEntry& entry = entries_[chosen_];
        // Checked against the present stock, so a hopeless request isn't sent.
        if (!getNeedSkillUpItemCount(skillLevel(entry)).affordable()) return toast("godGeneralUseItemError");
        post(
            "Pub/upGodSkill", {{"generalId", entry.cdata->general_original_id}},
            [this](const Reply& reply) {
                if (!reply) return;
                changed_ = true;
                toast("godGeneralQHOK");
                showPanel();
                playOnce(row(chosen_).ui("effect"), "YanJiouSuo_KeJiKaiQi", "Animation1");
            },
            Busy::yes);
    }

    std::vector<GodGeneralEntry> entries_;
    std::array<gameTools::MarkupText*, 4> effects_{};  // march and duel skill: now, at the next level
    int chosen_ = 0;
    bool changed_ = false;
};

}  // namespace

void GodGeneralPlusLayer::open(int generalId, std::function<void(bool)> closed) {
    // This comes before the window is made, because the constructor takes the list of gods at once
    // and later refreshes only the entries it already has.
    g_GeneralMode->GetData();
    openWindow<GodGeneralPlusWindow>(generalId, std::move(closed));
}

void GodGeneralStarLayer::open() { openWindow<BaseLayer>()->loadUI("GodGenerals_RisingStar"); }
