// The two pages on which pieces are melted: one is recast for gems, or several are decomposed.
#include "core/Consts.h"
#include "core/autoCallback.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/smithy/EquipmentListLayer.h"
#include "game/smithy/forgePages.h"
#include "kit/EquipmentIcon.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/playOn.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

using SmithyData::Entries, SmithyData::Entry;

constexpr const char *embers = "TieJiangPuChongZhu_MoRenXunHuanDi", *suckIn = "TieJiangPuChongZhu_XiRu",
                     *burn = "TieJiangPuChongZhu_RanJin";

// Shows the gains after the animation of the fire, also if the player has left the page.
void tellOfGains(std::vector<data::DropTriple> gained) {
    constexpr double burnt = 1.5;
    // The callback owns the list and captures nothing of the page, so it still works when the page
    // is destroyed before the delay is over.
    g_autoCallback->addVelaList([gained = std::move(gained)] { AwardsToast::show(gained); }, burnt);
}

// A page with one frame. choose() is the one way to set or clear the piece; it keeps choice_, the
// icon, the price and the yields in step. burning_ holds from the server's answer to the end of
// the second animation and keeps the list and the catch-up from changing the frame in between.
class SmithyRecastLayer : public BaseWidget {
public:
    SmithyRecastLayer() {
        LoadUI("Smithrecast_Recast");
        playOn(ui("plate"), embers);
        ui<Image>("gem").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gem));
        actOn("frame", [this] { onSelectEquip(); });
        // This button needs no check of burning_: onRecast() sets choice_ to null when the fire
        // starts, so a tap during the fire ends at the first test with a toast.
        actOn("btn_recast", [this] { onRecast(); });
        // The chosen piece may be gone although the answer was lost. Another tap would take the next piece of its kind.
        whenCaughtUp([this] {
            // During the fire the frame still shows the old piece for the animation, and the end
            // of the fire calls choose(0) anyway.
            if (!burning_) choose(0);
        });
        choose(0);
    }

private:
    void onSelectEquip() {
        if (burning_) return;
        Entries entries = SmithyData::getEquipForRecast();
        // The comparison gives 1 for the current choice and 0 for the rest, so the list opens with
        // that piece ticked.
        for (Entry& entry : entries) entry._selNum = choice_ && entry.item_id == choice_->id;
        const auto chosen = [this](const Entries& ticked) { choose(ticked.empty() ? 0 : ticked.front().item_id); };
        EquipmentListLayer::open(EquipmentListLayer::Single, std::move(entries), bound(chosen));
    }

    // 0 stands for no piece. An id without a row in the table leaves choice_ null, which hides the
    // price and empties the cost.
    void choose(int equipId) {
        choice_ = g_data->equipment.find(equipId);
        forge::showPiece(ui("frame"), equipId);
        ui("price").setVisible(choice_);
        setText("cost", choice_ ? gameTools::groupedCount(choice_->recast_cost) : "");
        forge::showYields(ui<ListView>("yields"), SmithyData::getEquipRecastMat(equipId));
    }

    void onRecast() {
        if (!choice_) return toast("pls_select_equip2");
        if (choice_->recast_cost > g_PlayerMode->getDiamonds()) return toast("no_enough_money");
        // The gains are worked out while choice_ is still set. If the request fails, the method
        // returns here and the piece stays chosen.
        auto gained = SmithyData::getEquipRecastMat(choice_->id);
        if (!g_vhHttp->ask("Smithy/rebuild", {{"itemId", choice_->id}})) return;
        tellOfGains(std::move(gained));
        // Set directly and not through choose(0), which would take the icon out of the frame
        // before the plate has sucked it in.
        choice_ = nullptr;
        burning_ = true;
        // The two animations run one after the other: the plate first, then the icon vanishes and
        // the frame burns. burning_ must fall in the inner callback, or the page would stay
        // locked.
        playOnce(ui("plate"), suckIn, forge::clip, [this] {
            forge::showPiece(ui("frame"), 0);
            playOnce(ui("frame"), burn, forge::clip, [this] {
                burning_ = false;
                choose(0);
            });
        });
    }

    const data::Equipment* choice_ = nullptr;
    bool burning_ = false;
};

// A page with five slots. selected_ says what will be sent, with the number of units in _selNum;
// shown_ says which id each slot displays. showSelectedEquips() replaces the whole selection and
// lays out the slots anew, while a tap on a filled slot changes both in place.
class SmithyDecomposeLayer : public BaseWidget {
public:
    SmithyDecomposeLayer() {
        LoadUI("Smithrecast_Decomposition");
        playOn(ui("plate"), embers);
        // The test runs at the time of the tap, so one wrapper locks the slots and both buttons
        // for as long as the fire burns.
        const auto whenIdle = [this](Node& control, std::function<void()> act) {
            actOn(control, [this, act = std::move(act)] {
                if (!burning_) act();
            });
        };
        for (int i = 0; i < slots; ++i) whenIdle(slot(i), [this, i] { onManualAdd(i); });
        whenIdle(ui("btn_batch"), [this] { onBatchAdd(); });
        whenIdle(ui("btn_decompose"), [this] { onDecompose(); });
        whenCaughtUp([this] {
            if (!burning_) showSelectedEquips({});
        });
        showSelectedEquips({});
    }

private:
    static constexpr int slots = 5;
    Node& slot(int index) const { return ui("slot_" + std::to_string(index + 1)); }

    // Keeps shown_, the remove mark and the icon of a slot in step. The icon is returned so that
    // the caller can set its count; calls that empty a slot ignore it.
    EquipmentIcon* fill(int index, int equipId) {
        shown_[index] = equipId;
        slot(index).get("remove").setVisible(equipId != 0);
        return forge::showPiece(slot(index), equipId);
    }

    void showSelectedEquips(Entries chosen) {
        selected_ = std::move(chosen);
        int next = 0;
        for (const Entry& entry : selected_) {
            // Entries of type 0 share one slot with a count, others take a slot per unit. A heap
            // of 7 and a piece chosen twice fill three slots with the counts 7, 1 and 1, and the
            // last two slots are emptied below.
            const bool heap = entry.equip_type == 0;
            for (int unit = 0; unit < (heap ? 1 : entry._selNum) && next < slots; ++unit)
                fill(next++, entry.item_id)->setCount(heap ? entry._selNum : 1);
        }
        while (next < slots) fill(next++, 0);
        showYields();
    }
    // Counts the whole selection, including units that found no slot.
    void showYields() { forge::showYields(ui<ListView>("yields"), SmithyData::getMatAfterDecomposed(selected_)); }

    // An empty slot holds 0, which matches no entry, so the tap opens the list. A filled slot
    // gives back its content: a heap goes as a whole, another piece loses one unit. With two units
    // in two slots, the first tap leaves _selNum at 1 and the second erases the entry. The other
    // slots keep their places.
    void onManualAdd(int index) {
        const auto entry = std::ranges::find(selected_, shown_[index], &Entry::item_id);
        if (entry == selected_.end()) return pick();
        if (entry->equip_type == 0 || --entry->_selNum == 0) selected_.erase(entry);
        fill(index, 0);
        showYields();
    }

    void pick() {
        Entries entries = SmithyData::getEquipForDecompose();
        for (Entry& entry : entries)
            if (const auto had = std::ranges::find(selected_, entry.item_id, &Entry::item_id); had != selected_.end())
                entry._selNum = std::min(had->_selNum, entry.num);
        // The ticks replace the selection; they aren't added to it. That is why the loop above
        // first carries the old numbers over, cut to what the player has now.
        const auto chosen = [this](const Entries& ticked) { showSelectedEquips(ticked); };
        EquipmentListLayer::open(EquipmentListLayer::Mulitiple, std::move(entries), bound(chosen), slots);
    }

    void onBatchAdd() {
        Entries taken;
        int room = slots;
        for (Entry entry : SmithyData::getEquipForDecompose()) {
            // The limit of quality is 1 for heaps and 2 for other pieces. room counts units, not
            // slots: with stocks of 3 and 4, the first gives 3, the second gives 2, and everything
            // after that is skipped.
            if (room == 0 || entry.quality_id > (entry.equip_type == 0 ? 1 : 2)) continue;
            entry._selNum = std::min(entry.num, room);
            room -= entry._selNum;
            taken.push_back(entry);
        }
        showSelectedEquips(std::move(taken));
    }

    void onDecompose() {
        constexpr int precious = 4;
        if (selected_.empty()) return toast("pls_select_equip3");
        // The test for an empty selection must come first, because max needs at least one element.
        // From quality 4 upwards the player has to confirm.
        if (std::ranges::max(selected_, {}, &Entry::quality_id).quality_id < precious) return send();
        const auto answered = bound([this](int event) {
            if (event == MsgBox::ok) send();
        });
        g_msgBox->show(g_tr("sureToDecompose"), {g_tr("titleTip"), Ctp::warning, answered, true});
    }

    void send() {
        std::vector<int> ids;
        // The server gets an id once per unit: two units of 7 and one of 9 become 7, 7, 9.
        for (const Entry& entry : selected_) ids.insert(ids.end(), entry._selNum, entry.item_id);
        auto gained = SmithyData::getMatAfterDecomposed(selected_);
        if (!g_vhHttp->ask("Smithy/split", {{"itemId", ids}})) return;
        tellOfGains(std::move(gained));
        burning_ = true;
        playOnce(ui("plate"), suckIn, forge::clip, [this] {
            const auto reset = [this] {
                // Several slots may burn at once, and each calls this at its end. The exchange
                // lets the first one clear the page and turns the others into no-ops.
                if (std::exchange(burning_, false)) showSelectedEquips({});
            };
            // The slots can all be empty while selected_ still holds entries that found no slot.
            // Then nothing burns, and without this call burning_ would stay set.
            if (std::ranges::max(shown_) == 0) return reset();
            for (int i = 0; i < slots; ++i) {
                // The animation has to start before fill(), which sets shown_[i] to 0 and would
                // make this test fail.
                if (shown_[i]) playOnce(slot(i), burn, forge::clip, reset);
                fill(i, 0);
            }
        });
    }

    Entries selected_;  // may hold more kinds than there are slots
    // The id in each slot, 0 for an empty one.
    std::array<int, slots> shown_{};
    bool burning_ = false;
};

}  // namespace

NodePtr forge::recastPage(const Para&) { return std::make_shared<SmithyRecastLayer>(); }
NodePtr forge::decomposePage(const Para&) { return std::make_shared<SmithyDecomposeLayer>(); }
