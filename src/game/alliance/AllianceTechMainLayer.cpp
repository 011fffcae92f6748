/*
 * Shows the alliance's technologies as tabbed list cells beside a panel for the chosen one, with
 * three chests for the day's donations. The constructor requests the technologies; the reply opens
 * a tab, `showGroup` fills its list and `select` passes one type to `panel_`. The panel answers
 * through signals, which redraw the chosen cell, the honour and the chests. `selected_` points
 * into the current list, so it has to be reset when that list is cleared.
 */
#include "doors/alliance.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "doors/frame.h"
#include "game/alliance/AllianceTechContributeLayer.h"
#include "game/alliance/allianceParts.h"
#include "kit/HelpInfoBox.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/gameTools.h"
#include "kit/resourcesInterface.h"
#include "kit/wobble.h"
#include "state/format.h"
#include "state/money.h"

namespace {

using namespace alliance;

// Chest n is reached at n * 10 donations, so the last one needs 30. Its drop is `firstChestDrop` +
// n - 1, which makes 1310003 for chest 3.
constexpr int chests = 3, donationsPerChest = 10, firstChestDrop = 1310001;

// A counter dated on another server day counts as 0, as does missing alliance data.
int donationsToday() {
    const auto guild = g_AllianceMode->getBaseData();
    return guild && g_clock->isSameDay(guild->donate_date, g_clock->getCurServerTime()) ? guild->donate_counter : 0;
}

class Technologies : public Window {
public:
    explicit Technologies(std::function<void()> onCloseCallback)
        : Window("alliance_technology"),
          panel_(*ui("container").make<AllianceTechContributeLayer>()),
          closed_(std::move(onCloseCallback)) {
        constexpr int help = 10, usual = 11;
        g_resourcesInterface->installResources(*children().front());
        const auto guild = g_AllianceMode->getBaseData();
        recommended_ = guild && guild->science_type != 0 ? guild->science_type : usual;
        actOn("btn_help", [] { HelpInfoBox::show(help); });
        for (int chest = 1; chest <= chests; ++chest) actOn(chestOf(chest), [this, chest] { openChest(chest); });
        tabs_.wire(*this, {"tab_1", "tab_2", "tab_3"}, [this](int tab) { showGroup(tab + 1); });

        // `select` sets `selected_` before it calls `panel_.setData`, so the cell is known when
        // the panel draws the technology.
        panel_.redrawn.on([this](const AllianceTech& tech) {
            updateListItem(*selected_, tech);
            showHonour();
        });
        panel_.fetched.on([this](const PlayerGuildDonate& donor) {
            claimed_ = donor.donate_reward;
            updateAwardStatus();
        });
        // `select` has already shown the leader's button before the panel knows the state, so it's
        // hidden again here.
        panel_.locked.on([this] { selected_->get("btn_recommend").setVisible(false); });
        g_AllianceMode->changed.on(life(), [this](auto&, auto&) { updateAwardStatus(); });  // other members donate, too
        showHonour();

        // A failed request closes the window without running `closed_`. Level types count from 1
        // and tabs from 0: type 2 selects index 1, which calls `showGroup(2)`. The clamp keeps a
        // type without a tab of its own inside the range.
        const auto fetched = [this](const Reply& reply) {
            if (!reply) return close();
            const auto found = g_AllianceMode->techs.getAllianceTechListByScienceType(recommended_);
            tabs_.select(found.empty() ? 0 : std::clamp(found.front()->Config.level_type - 1, 0, tabs_.count() - 1));
        };
        g_AllianceMode->techs.request(bound(fetched), Busy::yes);
    }

private:
    void closedByPlayer() override {
        if (closed_) closed_();
    }

    void showHonour() {
        using Consts::AllCurrencyType::PlayerHonor;
        showAmount(ui("own_honour"), PlayerHonor,
                   gameTools::groupedCount(gameTools::getPlayerCurrencyCount(PlayerHonor)));
    }

    // ---- the list

    void showGroup(int levelType) {
        const auto techs = g_AllianceMode->techs.getTechDataByLevelType(levelType);
        if (techs.empty()) return;
        ListView& list = ui<ListView>("ListView_1");
        list.clear();
        // The old cells are gone after `clear`. Without this reset, `select` would call `mark` on
        // a dead cell.
        selected_ = nullptr;
        int first = 0;
        for (const auto& tech : techs) {
            const int type = tech->Config.science_type;
            // The count before `append` is the index of the row about to be added. If the
            // recommended type is in another group, row 0 stays the choice.
            if (type == recommended_) first = list.count();
            Node& cell = *list.append(stage::loadLayout("alliance_tech_list_item"));
            cell.setName("tech_" + std::to_string(type));
            updateListItem(cell, *tech);
            actOn(cell, [this, &cell, type] { select(cell, type); });
            actOn(cell.get("btn_recommend"), [this, type] { recommend(type); });
        }
        if (first >= 3) list.showRow(first, 0.5);
        select(*list.row(first), techs[first]->Config.science_type);
    }

    // "top" has to be set before `mark`, which reads its visibility to decide about the button.
    void updateListItem(Node& cell, const AllianceTech& tech) {
        showAllianceTech(cell, tech, "Lv.");
        cell.get("top").setVisible(isAtTop(tech));
        mark(cell);
    }

    void mark(Node& cell) {
        const bool chosen = &cell == selected_;
        cell.get("chosen").setVisible(chosen);
        cell.get("btn_recommend").setVisible(chosen && rank() == leader && !cell.get("top").visible());
    }

    // Choosing the same cell again doesn't reload the panel. The exchange comes before both calls
    // of `mark`, so the old cell already counts as not chosen and loses its frame and button.
    void select(Node& cell, int type) {
        if (&cell == selected_) return;
        if (Node* before = std::exchange(selected_, &cell)) mark(*before);
        mark(cell);
        panel_.setData(type);
    }

    void recommend(int type) {
        if (!g_vhHttp->ask("Guild/donateRecommend", {{"scienceType", type}})) return;
        recommended_ = type;
        toast("guildTechFirstSetSuccess");
    }

    // ---- the chests of the day

    Node& chestOf(int chest) const { return ui("chest_" + std::to_string(chest)); }
    bool isClaimed(int chest) const { return std::ranges::count(claimed_, chest) > 0; }

    // With 12 donations the ladder stands at 40 percent, chest 1 is reached and chests 2 and 3 are
    // not. This runs after every change, so each picture is first stopped and set upright and its
    // glow emptied; otherwise effects would pile up.
    void updateAwardStatus() {
        const int count = donationsToday();
        // A claimed chest that isn't reached was claimed the day before.
        std::erase_if(claimed_, [count](int chest) { return count < chest * donationsPerChest; });
        setText("donations", gameTools::groupedCount(count));
        ui<LoadingBar>("ladder").setPercent(100.0 * count / (chests * donationsPerChest));
        for (int chest = 1; chest <= chests; ++chest) {
            const bool reached = count >= chest * donationsPerChest;
            auto& picture = chestOf(chest).get<Image>("picture");
            picture.setPath(reached && isClaimed(chest) ? "alliance/chest_open.png" : "alliance/chest.png");
            picture.stopAll();
            picture.setRotation(0);
            Node& glow = chestOf(chest).get("glow");
            glow.removeChildren();
            if (!reached || isClaimed(chest)) continue;
            glow.add(gameTools::LoadVelaAni("Effect_ChengZhangJiJingBaoXiang"))->play("Animation1");
            picture.run(wobble());  // the glow alone is hardly visible on the pale sheet
        }
    }

    void openChest(int chest) {
        const auto rewards = gameTools::getDropGroupByDropIdArray({firstChestDrop + chest - 1});
        const bool reached = donationsToday() >= chest * donationsPerChest;
        const auto claim = [this, chest, rewards] {
            if (!g_vhHttp->ask("Guild/donateReward", {{"id", chest}})) return;
            AwardsToast::show(rewards);
            // Noted here at once, so the chest shows as open without waiting for the panel to
            // fetch the donor's state again.
            claimed_.push_back(chest);
            updateAwardStatus();
        };
        openWindow<TaskAwardAlertLayer>(
            rewards,
            TaskAwardAlertLayer::Options{bound(claim), reached && !isClaimed(chest),
                                         g_tr(reached && isClaimed(chest) ? "commonAwardGeted" : "commonAwardGet")});
    }

    AllianceTechContributeLayer& panel_;
    std::function<void()> closed_;
    Tabs tabs_;
    Node* selected_ = nullptr;
    int recommended_ = 0;
    std::vector<int> claimed_;
};

}  // namespace

void AllianceTechMainLayer::open(std::function<void()> onCloseCallback) {
    openWindow<Technologies>(std::move(onCloseCallback));
}
