// The page on which spare pieces of god armour are melted down.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "game/observatory/observatoryPages.h"
#include "kit/CountControls.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "kit/rewardStrip.h"
#include "state/BagMode.h"
#include "state/format.h"

namespace observatory {
namespace {

using Consts::DropType::Props;

// One kind of armour within the choice: ownNum is the bag's count from when the choice was last
// made anew, and selectedNum is how many of them are to be melted.
struct Piece {
    int id{};
    long long ownNum{};
    int selectedNum{};

    // At most 99 of a kind go at once: 250 held gives 99. The clamp works on long long before the
    // cast, so a huge count cannot wrap round.
    int most() const { return static_cast<int>(std::clamp(ownNum, 0LL, 99LL)); }
    std::vector<data::DropTriple> gains() const {
        const data::Item* row = g_data->item.find(id);
        auto all = contentsOf({row ? row->decomposition : 0});
        // The drop states the gain of one piece: 3 chosen with a gain of 20 give 60, and none
        // chosen gives 0.
        for (data::DropTriple& gain : all) gain.num *= selectedNum;
        return all;
    }
};
using Selection = std::array<Piece, armourPieces.size()>;

// Reads fresh counts from the bag and leaves selectedNum at 0. The order is that of armourPieces,
// so an index here is also the number of a slot less one.
Selection nothingChosen() {
    Selection selection;
    std::ranges::transform(armourPieces, selection.begin(), [](int id) {
        return Piece{id, g_BagMode->findItemNumberById(id)};
    });
    return selection;
}

std::vector<data::DropTriple> gainsOf(const Selection& selection) {
    std::vector<data::DropTriple> sum;
    for (const Piece& piece : selection) {
        if (piece.selectedNum == 0) continue;
        for (const data::DropTriple& gain : piece.gains()) {
            // Gains with the same id share one line, at the place where it first appeared: 40 from
            // one piece and 30 from another show as 70.
            if (const auto line = std::ranges::find(sum, gain.id, &data::DropTriple::id); line != sum.end())
                line->num += gain.num;
            else
                sum.push_back(gain);
        }
    }
    return sum;
}

// Edits a piece of the window that made it, by reference, so that window's selection has to
// outlive the row.
class PieceRow : public BaseWidget {
public:
    explicit PieceRow(Piece& piece) : piece_(piece) {
        LoadUI("GodGenerals_Smithrecast_Synthesis1_popup_list1");
        setName("piece_" + std::to_string(piece.id));
        showIcon(ui("Panel_icon"), {Props, piece.id, 0}, {.count = false});
        setText("Text_own", "/" + gameTools::groupedCount(piece.ownNum));
        ui<Image>("Image_gain").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::XuanTie));
        controls_.bind(*this, [this](int wanted) { choose(wanted); });
        choose(piece.selectedNum);
    }

private:
    void choose(int wanted) {
        // The wish from the controls is limited to the range from 0 to most(); with 5 held, a wish
        // of 8 becomes 5.
        piece_.selectedNum = std::clamp(wanted, 0, piece_.most());
        controls_.show(piece_.selectedNum, piece_.most(), static_cast<int>(piece_.ownNum));
        // Read after selectedNum is set, since gains() multiplies by it. Just the first gain is
        // shown.
        const auto gains = piece_.gains();
        setText("Text_gain", gameTools::groupedCount(gains.empty() ? 0 : gains.front().num));
    }

    Piece& piece_;
    CountControls controls_;
};

// The window changes a copy of the choice. Closing it without the button keeps the old choice.
class CorDecomposeSelectView : public BaseLayer {
public:
    CorDecomposeSelectView(const Selection& matData, std::function<void(const Selection&)> callback)
        : matData_(matData) {
        loadUI("GodGenerals_Smithrecast_Synthesis1_popup");
        closeOn("btn_close");
        whenCaughtUp([this] { close(); });  // its counts are out of date
        // The rows refer to matData_, not to the selection passed in, so the confirm button finds
        // their edits there.
        for (Piece& piece : matData_) ui<ListView>("ListView_1").append(std::make_shared<PieceRow>(piece));
        actOn("btn_confirm", [this, callback = std::move(callback)] {
            callback(matData_);
            close();
        });
    }

private:
    Selection matData_;
};

class CorDecomposeView : public Page {
public:
    explicit CorDecomposeView(std::function<void()> updateTopRes) : updateTopRes_(std::move(updateTopRes)) {
        LoadUI("GodGenerals_Smithrecast_Synthesis1");
        playOn(ui("Panel_glow"), "Effect_NewRongLianBeiJing");
        for (std::size_t i = 0; i < matInfo_.size(); ++i) whenIdle(slot(i), [this, i] { tapSlot(matInfo_[i]); });
        whenIdle(ui("btn_batch"), [this] {
            for (Piece& piece : matInfo_) piece.selectedNum = piece.most();
            refresh();
        });
        whenIdle(ui("btn_smelt"), [this] { askBeforeSmelting(); });
        whenCaughtUp([this] {
            // While the animation plays the choice is kept; melt makes the new one at its end.
            if (!isPlayingAnim_) chooseAnew();
        });
        refresh();
    }

    bool getInAni() const override { return isPlayingAnim_; }

private:
    Node& slot(std::size_t index) const { return ui("slot_" + std::to_string(index + 1)); }

    void whenIdle(Node& control, std::function<void()> work) {
        actOn(control, [this, work = std::move(work)] {
            if (!isPlayingAnim_) work();
        });
    }

    void refresh() {
        for (std::size_t i = 0; i < matInfo_.size(); ++i) {
            const Piece& piece = matInfo_[i];
            const bool chosen = piece.selectedNum > 0;
            DropItemView& icon = *showIcon(slot(i).get("Panel_icon"), {Props, piece.id, 0}, {.tip = false});
            icon.setCount(gameTools::groupedCount(piece.selectedNum) + "/" + gameTools::groupedCount(piece.ownNum));
            icon.setCountEnabled(chosen);
            icon.setIconIsGray(!chosen);
            slot(i).get("mark_add").setVisible(!chosen);
            slot(i).get("mark_remove").setVisible(chosen);
        }
        showGains();
    }

    void chooseAnew() {
        matInfo_ = nothingChosen();
        refresh();
    }

    void showGains() {
        constexpr int columns = 3;
        ListView& list = ui<ListView>("ListView_1");
        // Without this, each refresh would add its lines to the old ones.
        list.clear();
        for (const data::DropTriple& gain : gainsOf(matInfo_)) {
            const NodePtr cell = stage::loadLayout("TheObservatory_gain");
            showIcon(cell->get("Panel_icon"), gain);
            addToRows(list, cell, columns);
        }
    }

    void tapSlot(Piece& piece) {
        // A tap on a chosen piece takes it out at once; a tap on an unchosen one opens the window
        // for all the pieces.
        if (std::exchange(piece.selectedNum, 0) > 0) return refresh();
        openWindow<CorDecomposeSelectView>(matInfo_, bound([this](const Selection& chosen) {
                                               matInfo_ = chosen;
                                               refresh();
                                           }));
    }

    // The pieces for head and shoulders are rare.
    void askBeforeSmelting() {
        // Indexes 0 and 1 are those two pieces, so the order of armourPieces matters here. If
        // neither is chosen, no question is asked.
        if (matInfo_[0].selectedNum == 0 && matInfo_[1].selectedNum == 0) return smelt();
        const auto answered = [this](int event) {
            if (event == MsgBox::ok) smelt();
        };
        g_msgBox->show(g_tr("corDecomposePopDesc"),
                       {.title = g_tr("corDecomposePopTitle"), .callback = bound(answered), .cancellable = true});
    }

    void smelt() {
        // selectedNum serves as the test itself: a number other than 0 counts as true.
        if (std::ranges::none_of(matInfo_, &Piece::selectedNum)) return toast("corDecomposeSelectTips");
        Json itemList = Json::object();
        // Pieces that are not chosen are left out. Two of a piece 51003 are sent as the key
        // "51003" with the value 2.
        for (const Piece& piece : matInfo_)
            if (piece.selectedNum > 0) itemList[std::to_string(piece.id)] = piece.selectedNum;
        const auto melted = [this](const Reply& reply) {
            // A failed reply leaves the choice as it was, so the player can try again.
            if (reply) melt();
        };
        post("pub/smeltingGodArmor", {{"itemList", itemList}}, melted, Busy::yes);
    }

    void melt() {
        isPlayingAnim_ = true;
        playOnce(ui("Panel_effect"), "TieJiangPuChongZhu_XiRu", "Animation1", [this] {
            playOnce(ui("Panel_effect"), "Effect_NewRongLian", "Animation1", [this] {
                // Both effects have ended here. chooseAnew then replaces the counts from before
                // the smelting, which also makes up for an update that was skipped meanwhile.
                isPlayingAnim_ = false;
                chooseAnew();
                updateTopRes_();
            });
        });
    }

    std::function<void()> updateTopRes_;
    Selection matInfo_ = nothingChosen();
    bool isPlayingAnim_ = false;
};

}  // namespace

std::shared_ptr<Page> decomposePage(std::function<void()> updateTopRes) {
    return std::make_shared<CorDecomposeView>(std::move(updateTopRes));
}

}  // namespace observatory
