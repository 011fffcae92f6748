// The page on which a complete suit of god armour is turned into the token of a random god.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/gods.h"
#include "doors/items.h"
#include "game/observatory/observatoryPages.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"
#include "state/BagMode.h"
#include "state/CorData.h"
#include "state/GeneralMode.h"
#include "state/format.h"

namespace observatory {
namespace {

using Consts::DropType::Props;

// Gods that the player neither owns nor has the token of.
std::vector<const data::General*> godsToGet() {
    constexpr int tokens = 230006;
    std::vector<const data::General*> gods;
    // The outer loop runs over the tokens, so the grid follows the order of the token drop, not
    // that of the general table. The pointers refer to rows of g_data->general and hold only as
    // long as that table stays in place.
    for (const data::DropTriple& token : contentsOf({tokens}))
        for (const data::General& general : g_data->general)
            if (general.piece_item_id == token.id && !g_BagMode->FindItemByID(token.id) &&
                !g_GeneralMode->getGeneralById(general.id / 100))
                gods.push_back(&general);
    return gods;
}

class CorCombineItemView : public BaseWidget {
public:
    // Both buttons capture ids by value, so they do not depend on the god reference after the
    // constructor returns.
    CorCombineItemView(const data::General& god, const std::function<void()>& closeWin) {
        LoadUI("GodGenerals_Smithrecast_Synthesis_list");
        showIcon(ui("btn_head"), {Consts::DropType::General, god.id, 1}, {.count = false, .tip = false});
        setText("Text_name", g_tr(god.general_name));
        actOn("btn_head", [token = god.piece_item_id, closeWin] { itemPath::open(itemPath::Props, token, closeWin); });
        actOn("btn_view", [id = god.general_original_id, closeWin] {
            GodGeneralEnhance::open(id);
            closeWin();
        });
    }
};

// Reveals the token. The second button leads to the shrine instead of repeating the draw.
class CombineRewardView : public CorReward {
public:
    // With drawn false, CorReward leaves out the bonus mark, the glow behind armour and the sound.
    // reCombine goes in as nextOne, which btn_again runs before it closes the window.
    CombineRewardView(std::vector<data::DropTriple> rewards, std::function<void()> reCombine)
        : CorReward({.data = std::move(rewards), .nextOne = std::move(reCombine), .drawn = false}) {
        ui<Button>("btn_again").setCaption(g_tr("continueCom"));
        ui("Panel_price").setVisible(false);
    }
};

class CorCombineView : public Page {
public:
    explicit CorCombineView(std::function<void()> closeWin) : closeWin_(std::move(closeWin)) {
        LoadUI("GodGenerals_Smithrecast_Synthesis");
        playOn(ui("Panel_glow"), "Effect_ShenKuiJiaHeChengXunHuan");
        for (const int piece : armourPieces) actOn(slotOf(piece), [this, piece] { showWhereToGet(piece); });
        actOn("btn_combine", [this] { combine(); });
        g_BagMode->changed.on(life(), [this](auto&&...) { redraw(); });
        redraw();
    }

    bool getInAni() const override { return click_; }

private:
    // Slots are numbered by the distance from the first piece, so the ids in armourPieces must be
    // consecutive: if the first is 51001, piece 51003 takes slot_3.
    Node& slotOf(int piece) const { return ui("slot_" + std::to_string(piece - armourPieces.front() + 1)); }
    void showWhereToGet(int piece) { itemPath::open(itemPath::Props, piece, closeWin_); }

    void redraw() {
        constexpr int columns = 3;
        // Refreshed before the grid is filled, because the cell maker reads gods_ by index.
        // combine tests the same list.
        gods_ = godsToGet();
        fillGrid(ui<ListView>("ListView_1"), static_cast<int>(gods_.size()), columns,
                 [this](int index) { return std::make_shared<CorCombineItemView>(*gods_[index], closeWin_); });
        for (const int piece : armourPieces) {
            DropItemView& icon = *showIcon(slotOf(piece), {Props, piece, 0}, {.tip = false});
            icon.setCount(gameTools::groupedCount(g_BagMode->findItemNumberById(piece)));
            icon.setIconIsGray(!isHeld(piece));
        }
    }

    void combine() {
        // With no god left to get, nothing is sent, even if the suit is complete.
        if (gods_.empty()) return toast("allGodGeneralGeted");
        if (click_) return;
        // Stops at the first piece that is not held and opens its sources instead of sending a
        // request.
        if (const auto missing = std::ranges::find_if_not(armourPieces, isHeld); missing != armourPieces.end())
            return showWhereToGet(*missing);
        // Locks the button for one second, whether or not the answer has come by then; getInAni
        // reports the same flag.
        click_ = true;
        later(1, [this] { click_ = false; });
        g_busyTip->show_1();
        g_corData->CombineGodArmor(
            [show = bound([this](const Value& reply) { this->show(reply); })](const Value* reply) mutable {
                // Hidden before the reply is looked at, so a null reply also takes the busy tip
                // away.
                g_busyTip->hide_1();
                if (reply) show(*reply);
            });
    }

    void show(const Value& reply) {
        playOnce(ui("Panel_effect"), "Effect_ShenKuiJiaHeChengMask", "Animation1");
        playOnce(ui("Panel_effect"), "Effect_ShenKuiJiaHeCheng", "Animation1");
        const auto rewards = reply["itemIds"].as<std::vector<data::DropTriple>>();
        // Past this point there is a first reward, which the delayed step reads with front().
        if (rewards.empty()) return;
        // Kept for the second that the reveal waits, so that onExit can still announce them.
        won_ = rewards;
        later(1, [this, rewards] {
            // Emptied before the window opens; otherwise leaving the page later would announce the
            // same rewards again by toast.
            won_.clear();
            openWindow<CombineRewardView>(rewards, bound([this, token = rewards.front().id] { reCombine(token); }));
        });
    }

    // A player who leaves before the reveal is told by a toast.
    void onExit() override {
        if (!won_.empty()) AwardsToast::show(std::exchange(won_, {}));
    }

    void reCombine(int token) {
        // A token without a matching general opens the window with 0.
        const auto god = std::ranges::find(g_data->general, token, &data::General::piece_item_id);
        GodGeneralEnhance::open(god == g_data->general.end() ? 0 : god->general_original_id);
        closeWin_();
    }

    std::function<void()> closeWin_;
    std::vector<const data::General*> gods_;
    std::vector<data::DropTriple> won_;  // rewards that wait to be revealed
    bool click_ = false;
};

}  // namespace

std::shared_ptr<Page> combinePage(std::function<void()> closeWin) {
    return std::make_shared<CorCombineView>(std::move(closeWin));
}

}  // namespace observatory
