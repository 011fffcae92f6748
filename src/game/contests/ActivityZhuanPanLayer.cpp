// The board walk: a die, sixteen squares, and the card game to which some of them lead.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/contests.h"
#include "doors/frame.h"
#include "doors/items.h"
#include "game/activity/ActivityPage.h"
#include "game/contests/CardGame.h"
#include "game/contests/boardPath.h"
#include "game/contests/contestParts.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/itemTips.h"
#include "kit/msgBox.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"
#include "kit/rewards.h"
#include "state/PlayerMode.h"
#include "state/ZhuanPanData.h"
#include "state/format.h"
#include "state/ready.h"

namespace {

using contests::middleOf;
using contests::Sound;

// The number of squares also bounds the positions that come from the server: a position of 0 is
// read as 1 and one of 20 as 16, so the lookup of a panel by number stays on the board.
constexpr int TBCost = 1000, squares = 16;

// Either condition is enough: one free throw passes with 0 coins, while without free throws 999
// coins fail and 1000 pass. The throw button and the red point share this test, so they agree.
bool canThrow(const PlayerLotteryInfo& board) { return board.coin_num >= TBCost || board.free_times > 0; }

// Lists the possible rewards of a square.
class DropShowView : public BaseLayer {
public:
    // Expands the drop into its single prizes and lays them out four to a row.
    explicit DropShowView(int dropId) {
        loadUI("turntable_resources_main2");
        closeOn("mask");
        for (const data::DropTriple& prize : contentsOf({dropId}))
            addToRows(ui<ListView>("ListView_1"), std::make_shared<RewardItemView>(prize), 4);
    }
};

// A throw passes through throwDie, roll, jumpMove and arrive. Image_34 is disabled from roll until
// arrive, and resume reads that same state to learn whether a move is under way, so the button
// must not be enabled or disabled for other reasons.
class BoardPage : public ActivityPage {
public:
    BoardPage() : ActivityPage("turntable_main3", data::ActivityId::boardWalk) {
        ui("Panel_all").setVisible(false);
        g_busyTip->show_1();
        // The busy tip goes before the reply is tested, so a failed request does not leave it on
        // the screen. After a failure Panel_all simply stays hidden.
        g_zhuanPanData->RequestAsyData([build = bound([this] { initUI(); })](const Reply& reply) mutable {
            g_busyTip->hide_1();
            if (reply) build();
        });
    }

private:
    // The result of a throw.
    struct Move {
        std::vector<int> path;
        int chestId = 0;  // chest of the card game at the end of the path, 0 for none
    };

    // Tells a player who leaves while the head still moves what the throw has won.
    void onExit() override {
        if (!won_.empty()) AwardsToast::show(std::exchange(won_, {}));
    }

    void initUI() {
        const auto board = g_zhuanPanData->board.held();
        const auto cards = g_zhuanPanData->cards.held();
        const auto lord = g_PlayerMode->GetData();
        // The board, the cards and the player are all needed below. If one is missing, the page
        // stays hidden and no button is wired.
        if (!board || !cards || !lord) return;
        ui("Panel_all").setVisible(true);
        setPicture("Image_renwu", 1030092);
        if (const data::Res_head* head = g_data->res_head.find(lord->avatar_id))
            setPicture("Image_head", head->min_head);
        // Must come before createDaFuWengView, which lights the cell of stopIndex_. The later
        // light() in resume returns at once for an unchanged square and would not light it.
        stopIndex_ = std::clamp(board->current_position, 1, squares);
        createDaFuWengView(lord->level);
        refRes(*board);
        // Later changes of the board update the figures and the price here, but not the head,
        // which is moved by jumpMove and resume.
        g_zhuanPanData->board.changed.on(life(), [this](const auto& now, const auto&) { refRes(now); });
        resume();
        whenCaughtUp([this] {
            g_zhuanPanData->RequestAsyData(bound([this](const Reply& reply) {
                if (reply) resume();
            }));
        });
    }

    // Continues from the server's state, because a throw or a card counts even if its answer was lost.
    void resume() {
        const auto board = g_zhuanPanData->board.held();
        const auto cards = g_zhuanPanData->cards.held();
        if (!board || !cards || !ui<Button>("Image_34").enabled()) return;  // the head still moves
        // The glow goes first because light() updates stopIndex_, from which the next line takes
        // the place of the head.
        light(std::clamp(board->current_position, 1, squares));
        ui("Panel_head").setPosition(placeOf(stopIndex_));
        // Removes a card game that is still on show. If the server has a draw open, playCards
        // builds a new one from the held state.
        ui("Panel_game").removeChildren();
        daFuWengLayerSetVisible(true);
        if (board->draw_card_id != 0) playCards({cards->chest_type_id, cards->is_start != 0, cards->data});
    }

    Node& square(int number) const { return ui(contests::numbered("Panel_", number)); }
    // Goes through world coordinates, because a square's middle is known in its own space while
    // the head is placed in that of Panel_luxian.
    Vec2 placeOf(int number) const {
        return ui("Panel_luxian").toNode(square(number).toWorld(middleOf(square(number))));
    }

    // Adds a cell to each square that has an entry in the list, so a second call would stack a
    // second set of cells on the first.
    void createDaFuWengView(int level) {
        for (int number = 1; const data::Wheel* row : data::wheelBoard(level)) {
            BaseWidget& cell = *square(number).add(contests::cell("turntable_parts1"));
            cell.setAnchor(0, 0);
            // The number is raised here, ahead of the test for a missing row. A square without a
            // row therefore still uses up its number, and the following rows land on their own
            // squares.
            cell.ui("Image_faguang").setVisible(number++ == stopIndex_);
            if (!row) continue;
            cell.setPicture("Image_1", row->res_icon);
            if (row->drop != 0)
                regBtnCallback(&cell, [drop = row->drop](Node&) { openWindow<DropShowView>(drop); });
            else
                g_itemTips->tipStr(cell, g_tr("zhuanpanFanTitle"), g_tr("zhuanpanBaoXiangDsc"));
        }
        actOn("Image_34", [this] { throwDie(); });
    }

    void refRes(const PlayerLotteryInfo& board) {
        setText("Text_1", gameTools::groupedCount(board.coin_num));
        setText("Text_3", gameTools::groupedCount(board.jade_num));
        ui("Image_price").setVisible(board.free_times <= 0);
        setText("Text_34", board.free_times > 0 ? g_tr("battleMoveFree") : gameTools::groupedCount(TBCost));
    }

    void throwDie() {
        if (const auto board = g_zhuanPanData->board.held(); !board || !canThrow(*board))
            return g_msgBox->confirm(g_tr("zhuanpanItemNoEnoughTQ"),
                                     [] { UseResourceView::show(Consts::AllCurrencyType::Coin); });
        const auto answered = [this](const Reply& reply) {
            if (reply) roll(reply.data);
        };
        post("Lottery/playerGo", Json::object(), answered, Busy::yes);
    }

    void roll(const Value& result) {
        // If the answer has no end position, the current square stands in for it and the head
        // stays where it is.
        const int end = std::clamp(static_cast<int>(result["endPosition"].integer(stopIndex_)), 1, squares);
        Move move{boardPath(stopIndex_, end)};
        move.chestId = static_cast<int>(result["drop"]["drawCardTypeId"].integer());
        // The drop is either a list of rewards or an object that names a chest. The rewards are
        // stored before the animation starts, so that onExit can still report them if the player
        // leaves early.
        if (result["drop"].isList()) won_ = result["drop"].as<std::vector<data::DropTriple>>();

        ui<Button>("Image_34").setEnabled(false);
        contests::sound(Sound::die);
        Node& table = ui("Panel_die");
        table.removeChildren();
        // The number is the name of the animation to play, so it is held to the six faces of the
        // die.
        const std::string pips = std::to_string(std::clamp<std::int64_t>(result["randP"].integer(), 1, 6));
        const double rolls = playOn(table, "anim_ssz_001", pips).seconds(pips);
        later(rolls, [this, move = std::move(move)] { jumpMove(move); });
    }

    // Queues the whole walk as one sequence. Each hop takes 0.15 seconds, growing to 1.25 in the
    // first half and shrinking back in the second, so four hops last 0.6 seconds.
    void jumpMove(const Move& move) {
        constexpr double step = 0.15;
        std::vector<stage::Action> steps;
        for (const int number : move.path) {
            steps.push_back(stage::call([this, number] { light(number); }));
            // The queued calls of light() have not run yet, so stopIndex_ is still the square
            // where the walk begins. If the path contains it, no hop is added for it.
            if (number == stopIndex_) continue;
            steps.push_back(
                stage::together({stage::eased(stage::moveTo(step, placeOf(number)), stage::sineInOut),
                                 stage::sequence({stage::scaleTo(step / 2, 1.25), stage::scaleTo(step / 2, 1)})}));
            steps.push_back(stage::call([] { contests::sound(Sound::step); }));
        }
        steps.push_back(stage::call([this, move] { arrive(move); }));
        ui("Panel_head").run(stage::sequence(std::move(steps)));
    }

    // Moves the glow to a square.
    void light(int number) {
        if (number == stopIndex_) return;
        square(stopIndex_).get("Image_faguang").run(stage::sequence({stage::fadeOut(0.15), stage::hide()}));
        Node& glow = square(number).get("Image_faguang");
        // A fade-out from an earlier visit may still be running on this glow, and its hide() would
        // put the light out again. The opacity is reset because a finished fade-out leaves the
        // glow transparent.
        glow.stopAll();
        glow.setVisible(true);
        glow.setOpacity(255);
        stopIndex_ = number;
    }

    void arrive(const Move& move) {
        ui<Button>("Image_34").setEnabled(true);
        // Emptying won_ here keeps onExit from announcing the same rewards a second time.
        if (const auto won = std::exchange(won_, {}); !won.empty()) {
            contests::sound(Sound::prize);
            dropFlyEffect::show(won, square(stopIndex_).toWorld({}), true);
        }
        // Only the chest is given, so this game begins unshuffled with no open cards, unlike one
        // continued by resume.
        if (move.chestId != 0) playCards({.chestId = move.chestId});
    }

    void daFuWengLayerSetVisible(bool show) {
        ui("Panel_luxian").setVisible(show);
        ui("Panel_touzi").setVisible(show);
    }

    void playCards(CardGame::State state) {
        daFuWengLayerSetVisible(false);
        ui("Panel_game").make<CardGame>(std::move(state), [this] {
            ui("Panel_game").removeChildren();
            daFuWengLayerSetVisible(true);
        });
    }

    int stopIndex_ = 1;                  // square of the head, from 1
    std::vector<data::DropTriple> won_;  // rewards of the throw that is being shown
};

}  // namespace

NodePtr ActivityZhuanPanLayer::create(const PageContext&) { return std::make_shared<BoardPage>(); }

// The order matters: the held board is dereferenced only after ready() has agreed.
bool ActivityZhuanPanLayer::redPointShow() {
    return ready(g_zhuanPanData->board) && canThrow(*g_zhuanPanData->board.held());
}
