// The page on which pieces gain stars: the equipment of generals, or idle pieces.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "game/smithy/AdvancePanel.h"
#include "game/smithy/EquipmentListLayer.h"
#include "game/smithy/forgePages.h"
#include "kit/EquipmentIcon.h"
#include "kit/airBox.h"
#include "kit/cellRows.h"
#include "kit/icons.h"
#include "kit/playOn.h"
#include "state/BagMode.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"

namespace {

using SmithyData::Entries, SmithyData::Entry, SmithyData::Wearer;

constexpr int slots = 4, mountSlot = 4;

class GeneralCell : public BaseWidget {
public:
    GeneralCell(const Wearer& wearer, std::function<void()> tapped) {
        LoadUI("Blacksmith_Advanced01");
        DropItemView* head = showIcon(ui("head"), {Consts::DropType::General, wearer.general_id * 100 + 1, 1},
                                      {.count = false, .tip = false});
        head->showGeneralServerStarLv(wearer.star_lv);
        setText("name", head->getName());
        showMarks(wearer);
        Bound::actOn(*this, std::move(tapped), Taps::silent);
    }
    void showMarks(const Wearer& wearer) {
        ui("mark_break").setVisible(wearer._canTupo);
        // A cell shows one of the two marks at most: `_canTupo` hides the mark for advancing.
        ui("mark_advance").setVisible(wearer._canAdvanced && !wearer._canTupo);
    }
};

// Shows one side at a time, the worn pieces of generals or a grid of idle ones, beside a panel for
// the chosen piece. `choose` keeps the selected icon, `equipId_` and the panel in step. Advancing
// asks the server, plays an animation while `busy` is visible, and then shows the result through
// `updateIdle` or `updateGenerals`. In the grid, `pieces_` and `cells_` share their index.
class SmithyAdvanceLayer : public BaseWidget {
public:
    explicit SmithyAdvanceLayer(const forge::Para& para) : slot_(std::clamp(para.slot, 1, slots)) {
        LoadUI("Blacksmith_Advanced");
        // Made before the first list is shown, since `showSide` calls `choose(nullptr)`, which
        // already uses the panel.
        panel_ = ui("panel").make<AdvancePanel>([this] { onstartAdvance(); },
                                                [this](auto type, int id) { clickItem(type, id); });
        actOn("btn_toggle", [this] {
            slot_ = 1;
            idle_ ? showGeneralList(0) : showIdleEquipList(0);
        });
        for (int slot = 1; slot <= slots; ++slot) actOn(slotAt(slot), [this, slot] { tapSlot(slot); });
        // An idle piece takes precedence: `generalId` counts only if `id` is 0.
        para.id ? showIdleEquipList(para.id) : showGeneralList(para.generalId);
        g_BagMode->changed.on(life(), [this](auto&, auto&) { recount(); });
        g_EquipmentlMode->changed.on(life(), [this](auto&, auto&) { recount(); });
        whenCaughtUp([this] { catchUp(); });
    }

private:
    void onEnter() override {
        constexpr int advanceButton = 9999991;
        g_guideManager->registComponent(advanceButton, ui("btn_advance"));
        g_guideManager->execute();
    }
    void onExit() override {
        // Told on leaving the page rather than after each piece that was equipped or advanced.
        if (isGenAttrDurty_) g_gameCommon->dispatchEvent(Consts::CustomEvent::UpdateGenAttr);
    }

    void showSide(bool idle) {
        idle_ = idle;
        ui("worn").setVisible(!idle);
        ui("grid").setVisible(idle);
        ui("toggle_on").setVisible(idle);
        ui("nothing").setVisible(false);
        for (const char* list : {"generals", "grid"}) ui<ListView>(list).clear();
        // These are bare pointers to nodes of the grid, so they must go whenever the grid is
        // cleared.
        cells_.clear();
        choose(nullptr);
    }

    void choose(EquipmentIcon* icon) {
        // The former icon may be gone already, because rebuilding a place removes its icon; the
        // weak pointer then yields null and there is nothing to deselect.
        if (const auto former = chosen_.lock()) former->setIsSelected(false);
        chosen_ = icon ? std::static_pointer_cast<EquipmentIcon>(icon->shared_from_this()) : nullptr;
        equipId_ = icon ? icon->getEquipId() : 0;
        if (icon) icon->setIsSelected(true);
        panel_->showEquipInfo(equipId_);
    }

    // ---- the equipment of generals

    Node& slotAt(int slot) const { return ui("slot_" + std::to_string(slot)); }
    // Gives 0 on the idle side and for an empty list, which the panel and the requests take as "no
    // general".
    int generalId() const { return !idle_ && general_ < std::ssize(generals_) ? generals_[general_].general_id : 0; }

    void showGeneralList(int focus) {
        showSide(false);
        generals_ = SmithyData::getGeneralWithEquip();
        // If `focus` isn't in the list, `general_` keeps its value, so toggling to the idle pieces
        // and back returns to the same row.
        if (const auto found = std::ranges::find(generals_, focus, &Wearer::general_id); found != generals_.end())
            general_ = static_cast<int>(found - generals_.begin());
        showGenEquipIcons();
        auto& list = ui<ListView>("generals");
        const auto makeCell = [this](int index) {
            const auto cell = std::make_shared<GeneralCell>(generals_[index], [this, index] { tapGeneral(index); });
            cell->ui("highlight").setVisible(index == general_);
            return cell;
        };
        list.fill(static_cast<int>(generals_.size()), makeCell, [this, &list] {
            // Leaves one row visible above the chosen general: for index 5 the list goes to row 4.
            // The first three need no scrolling.
            if (general_ >= 3) list.showRow(general_ - 1);
        });
    }

    void tapGeneral(int index) {
        if (index == general_) return;
        // A row that isn't made yet is skipped here; `makeCell` reads `general_` when it makes the
        // cell and sets the highlight then.
        for (const int row : {general_, index})
            if (Node* cell = ui<ListView>("generals").row(row)) cell->get("highlight").setVisible(row == index);
        general_ = index;
        slot_ = 1;
        showGenEquipIcons();
    }

    void showGenEquipIcons() {
        g_BagMode->GetData();  // fetched first, since the answer would replace the icons while they are made
        const auto general = generalId() ? g_GeneralMode->getGeneralById(generalId()) : nullptr;
        // Without a general no slot is shown, and `wornIn` below is not reached with a null
        // pointer. The fourth slot appears only if `isGod` holds.
        const int shown = !general ? 0 : SmithyData::isGod(general->general_id) ? slots : slots - 1;
        EquipmentIcon* chosen = nullptr;
        for (int slot = 1; slot <= slots; ++slot) {
            Node& place = slotAt(slot);
            place.setVisible(slot <= shown);
            // The effect is added anew below if it still applies; without this removal, each
            // refresh would lay another one on top.
            if (Node* former = place.child("ripe")) former->remove();
            EquipmentIcon* icon = forge::showPiece(place, slot <= shown ? SmithyData::wornIn(*general, slot) : 0);
            // Spreads the shown slots evenly from top to bottom. With a height of 400 and four
            // slots, slot 1 lies at 355 and slot 4 at 55, in steps of 100.
            if (slot <= shown) place.setPosition(place.position().x, ui("worn").height() * (1 - (slot - 0.55) / shown));
            if (!icon) continue;
            icon->setNameVisible(true);
            icon->setNameInRegion(shown == slots);
            icon->setStarVisible(shown < slots);  // the name would cover them
            if (SmithyData::canEquipmentAdvanced(icon->getEquipId()))
                playOn(place, "Effect_ZhuChengZengYiKuang").setName("ripe");
            if (slot == slot_) chosen = icon;
        }
        // If the slot in `slot_` is empty this passes null, which empties the panel.
        choose(chosen);
    }

    void tapSlot(int slot) {
        // Set even for an empty slot, so that after a piece is put on, `updateGenerals` rebuilds
        // the icons and chooses the new one.
        slot_ = slot;
        if (Node* icon = slotAt(slot).child("piece")) return choose(static_cast<EquipmentIcon*>(icon));
        if (const auto former = chosen_.lock()) former->setIsSelected(false);  // the panel still shows that piece
        Entries fitting = SmithyData::getEquipByType(SmithyData::getIdleEquip(), slot);
        if (fitting.empty()) return toast(slot == mountSlot ? "equpResTips2" : "equpResTips");
        const auto wear = [this, slot, general = generalId()](const Entries& ticked) {
            if (ticked.empty()) return;
            if (!g_vhHttp->ask("General/equip",
                               {{"generalId", general}, {"itemId", ticked[0].item_id}, {"type", slot}}))
                return;
            updateGenerals();
            SmithyData::updateGenBuff(general);
            isGenAttrDurty_ = true;
        };
        EquipmentListLayer::open(EquipmentListLayer::Single, std::move(fitting), bound(wear));
    }

    // The contents of the bag have changed.
    void recount() {
        if (ui("busy").visible() || equipId_ == 0) return;  // everything is shown anew after the animation
        panel_->showEquipInfo(equipId_);
        idle_ ? showIdleMarks() : updateGenerals();
    }

    void showIdleMarks() {
        for (int i = 0; i < std::ssize(cells_); ++i)
            if (EquipmentIcon* icon = idleAt(i))
                icon->setAdvancedImgVisible(SmithyData::canEquipmentAdvanced(icon->getEquipId()));
    }

    // The generals keep their places in the list.
    void updateGenerals() {
        // Copies fresh data into the rows already known. A general who isn't in the list yet is
        // passed over, since adding one would shift the indexes held by the cells and by
        // `general_`.
        for (const Wearer& fresh : SmithyData::getGeneralWithEquip()) {
            const auto known = std::ranges::find(generals_, fresh.general_id, &Wearer::general_id);
            if (known == generals_.end()) continue;
            *known = fresh;
            if (Node* cell = ui<ListView>("generals").row(static_cast<int>(known - generals_.begin())))
                static_cast<GeneralCell*>(cell)->showMarks(fresh);
        }
        showGenEquipIcons();
    }

    // ---- idle pieces

    void showIdleEquipList(int first) {
        showSide(true);
        Entries entries = SmithyData::getEquipForAdvanced();
        // Brings the wanted piece to the front, where cell 0 chooses it on creation; the order of
        // the rest is kept. With `first` 0 the first piece of the usual order is chosen.
        std::ranges::stable_partition(entries, [&](const Entry& entry) { return entry.item_id == first; });
        pieces_.clear();
        // One cell for each single piece: an entry with `num` 3 becomes three equal ids in a row.
        for (const Entry& entry : entries) pieces_.insert(pieces_.end(), entry.num, entry.item_id);
        ui("nothing").setVisible(pieces_.empty());
        fillGrid(ui<ListView>("grid"), static_cast<int>(pieces_.size()), 3, [this](int index) {
            const NodePtr cell = stage::loadLayout("Blacksmith_Advanced02");
            // Must precede `showIdle`, which reads `cells_[index]`; this relies on the cells being
            // made in the order of their indexes.
            cells_.push_back(&cell->get("place"));
            EquipmentIcon* icon = showIdle(index);
            const auto tapped = [this, index] {
                // Looks the icon up at the time of the tap, because `updateIdle` replaces it. A
                // gap has none, and the tap does nothing.
                if (EquipmentIcon* icon = idleAt(index)) choose(icon);
            };
            actOn(*cell, tapped, Taps::silent);
            if (index == 0) choose(icon);
            return cell;
        });
    }

    EquipmentIcon* idleAt(int index) const {
        // Cells that aren't made yet count as out of range too, so callers may ask for neighbours
        // without checking.
        if (index < 0 || index >= std::ssize(cells_)) return nullptr;
        return static_cast<EquipmentIcon*>(cells_[index]->child("piece"));
    }

    EquipmentIcon* showIdle(int index) {
        EquipmentIcon* icon = forge::showPiece(*cells_[index], pieces_[index]);
        if (!icon) return nullptr;
        icon->setNameVisible(true);
        icon->setAdvancedImgVisible(SmithyData::canEquipmentAdvanced(pieces_[index]));
        return icon;
    }

    // The advanced piece takes the place of the old one, or leaves a gap if it can advance no more. All others stay.
    void updateIdle(int index) {
        const data::Equipment* next = g_data->equipment.find(g_data->equipment.find(pieces_[index])->target_equip);
        // A piece stays only if its successor can advance in turn. If piece 11 becomes 12 and 12
        // has a target, the cell now holds 12; if 12 has none, it holds 0 and `showIdle` leaves it
        // empty.
        pieces_[index] = next && next->target_equip > 0 ? next->id : 0;
        // Advancing may have used up materials that other pieces need, so the marks of all cells
        // are worked out again.
        showIdleMarks();
        EquipmentIcon* icon = showIdle(index);
        // For a gap the choice moves to the next cell, else to the one before; if both are empty,
        // nothing is chosen.
        choose(icon ? icon : idleAt(index + 1) ? idleAt(index + 1) : idleAt(index - 1));
    }

    // The chosen piece may have advanced although the answer was lost.
    void catchUp() {
        const auto icon = chosen_.lock();
        if (!idle_ || !icon || ui("busy").visible()) return;
        // The grid still lists the pieces from before the request. If it holds three cells of this
        // id and only two are owned, one has advanced, and the chosen cell is brought up to date
        // without the animation.
        if (SmithyData::getOwnMaterialCount(SmithyData::equipment, equipId_) < std::ranges::count(pieces_, equipId_))
            updateIdle(static_cast<int>(std::ranges::find(cells_, icon->parent()) - cells_.begin()));
    }

    // ---- advancing

    void clickItem(itemPath::Kind dropType, int id) {
        // Remembered before the player is sent off for the material, so that closing the forge on
        // another page leads back to this piece, or to this general and slot.
        forge::setBackView(idle_ ? forge::Para{.id = equipId_} : forge::Para{.generalId = generalId(), .slot = slot_});
        itemPath::open(dropType, id);
    }

    void onstartAdvance() {
        if (ui("busy").visible()) return;
        const int general = generalId();
        if (const char* refusal = panel_->refusal(general)) return toast(refusal);
        // Holds the icon during the request, because its parent is needed afterwards to place the
        // animation.
        const auto icon = chosen_.lock();
        const Json fields = {{"generalId", general}, {"itemId", equipId_}, {"materialItemId", 0}};
        if (!icon) return;
        Node& busy = ui("busy");
        busy.setVisible(true);  // the changes are shown after the animation of the hammer
        if (!g_vhHttp->ask("Smithy/levelUp", g_guideManager->withSteps(fields))) return busy.setVisible(false);
        playStartAdvancingAnim(*icon->parent());
        g_guideManager->execute();
        SmithyData::updateGenBuff(general);
        isGenAttrDurty_ = true;
    }

    // Meanwhile the lists take no taps, since they still show the old piece.
    void playStartAdvancingAnim(Node& place) {
        Node& busy = ui("busy");
        Node& anvil = ui("anvil");
        busy.setVisible(true);
        // The middle of the piece goes through world coordinates, since the piece and `busy` lie
        // in different parents.
        anvil.setPosition(busy.toNode(place.toWorld({place.width() / 2, place.height() / 2})));
        // Matters for idle pieces only; a worn piece isn't in `cells_`, and `ended` then ignores
        // the index.
        const int index = static_cast<int>(std::ranges::find(cells_, &place) - cells_.begin());
        const auto ended = [this, &busy, index] {
            // While `busy` was visible, `recount` skipped changes of the bag; the update below
            // makes up for them.
            busy.setVisible(false);
            idle_ ? updateIdle(index) : updateGenerals();
        };
        // The end of the first effect starts the second, and the end of that one shows the result.
        playOnce(anvil, "TieJiangPu_JinJieChuiZiEffect", forge::clip,
                 [&anvil, ended] { playOnce(anvil, "TieJiangPu_JinJieBaoFaEffect", forge::clip, ended); });
    }

    AdvancePanel* panel_;
    bool idle_ = false, isGenAttrDurty_ = false;
    std::vector<Wearer> generals_;
    int general_ = 0, slot_;
    std::vector<int> pieces_;  // equipment of each cell in the grid; 0 for a gap
    std::vector<Node*> cells_;
    std::weak_ptr<EquipmentIcon> chosen_;
    int equipId_ = 0;
};

}  // namespace

NodePtr forge::advancePage(const Para& para) { return std::make_shared<SmithyAdvanceLayer>(para); }
