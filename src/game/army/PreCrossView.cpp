/*
 * Shows the home armies that can go to the guild war and lets the player mark up to two before
 * entering. The constructor lists them through eligible, and fill draws each entry and passes it
 * to toggle, which keeps chosen_ and the marks in step. With at least one army chosen, enter posts
 * the request and changes to the war's map after a good reply.
 */
#include "game/army/PreCrossView.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/army/ArmySource.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/numerals.h"

namespace {

constexpr std::size_t entries = 6, mostChosen = 2;

class PreGeneralView : public BaseWidget {
public:
    explicit PreGeneralView(const data::General& general) {
        LoadUI("guildwar_junt1_list1");
        setText("name", g_tr(general.general_name));
        ui("frame").setVisible(general.general_quality != data::godQuality);
        showIcon(ui("head"), {Consts::DropType::General, general.id, 1}, {.count = false, .tip = false});
    }
};

// Only armies with a leader can be picked.
std::vector<PlayerArmy> eligible() {
    // Works on copies, so sorting and erasing leave the model untouched. Armies that are away are
    // passed over.
    std::vector<PlayerArmy> armies;
    if (const auto all = g_ArmyMode->GetData())
        for (const auto& [id, army] : *all)
            if (army.status == 0) armies.push_back(army);
    std::ranges::sort(armies, {}, &PlayerArmy::position);
    // The minimum keeps resize from adding blank armies when there are fewer than six.
    armies.resize(std::min(armies.size(), entries));
    std::erase_if(armies, [](const PlayerArmy& army) { return army.leader_general_id <= 0; });
    return armies;
}

class PreCrossWindow : public BaseLayer {
public:
    explicit PreCrossWindow(std::function<void()> closeWin) : closeWin_(std::move(closeWin)) {
        loadUI("guildwar_junt1");
        closeOn("btn_close");
        actOn("btn_ok", [this] { enter(); });
        const std::vector<PlayerArmy> armies = eligible();
        for (std::size_t i = 0; i < entries; ++i) {
            Node& entry = ui("army_" + std::to_string(i + 1));
            // Entries without an army are hidden and get no handler.
            entry.setVisible(i < armies.size());
            if (i < armies.size()) fill(entry, armies[i]);
        }
    }

private:
    void fill(Node& entry, const PlayerArmy& army) {
        entry.get<Label>("label").setText(corpsName(army.position));
        auto& generals = entry.get<Panel>("generals");
        for (const PlayerArmyUnit& unit : ArmySource().unitsOf(army))
            if (const data::General* row = GeneralMode::GetBasicInfo(unit.general_id, 1))
                generals.make<PreGeneralView>(*row);
        generals.arrange();
        actOn(entry.get("btn_army"), [this, &entry, id = army.id] { toggle(entry, id); });
        // Opening counts as one tap on each entry, so the first two armies start out chosen. With
        // 11, 12 and 13, the third finds chosen_ full and stays covered.
        toggle(entry, army.id);
    }

    void toggle(Node& entry, long long army) {
        // Erasing comes first: if it removes the army, the tap was a deselection and nothing is
        // added. An army not yet chosen is added if there is room, so a third tap changes nothing
        // until one of the two is released.
        const bool chosen = std::erase(chosen_, army) == 0 && chosen_.size() < mostChosen;
        if (chosen) chosen_.push_back(army);
        entry.get("chosen").setVisible(chosen);
        entry.get("cover").setVisible(!chosen);
    }

    void enter() {
        if (chosen_.empty()) return toast("gotoDrillView");
        const auto entered = [this](const Reply& reply) {
            // After a failed request the window stays open with its choice, and the player can try
            // again.
            if (!reply) return;
            // Runs before close, while the window still holds the callback.
            if (closeWin_) closeWin_();
            close();
            changeBattleScene::changeToWorld(War::guild);
        };
        post(warMode(War::guild).methods.enterBattlefield, Json::object(), entered, Busy::yes);
    }

    std::function<void()> closeWin_;
    std::vector<long long> chosen_;
};

}  // namespace

void PreCrossView::open(std::function<void()> closeWin) { openWindow<PreCrossWindow>(std::move(closeWin)); }
