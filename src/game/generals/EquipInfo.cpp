/*
 * Runs the window for one equipment place of one general, with one face for the worn piece and one
 * for a list to choose from. `panel_` points to the property panel of the face in use and must be
 * set before updataAttrInfo, which fills it for either face. `worn_` is what the general wears and
 * `shown_` the piece on display; the buttons compare the two and act on `shown_`. A change goes
 * through equip, which asks the server and closes the window, and onExit then informs the opener.
 */
#include "game/generals/EquipInfo.h"

#include <algorithm>
#include <stdexcept>

#include "core/localization.h"
#include "data/tables.h"
#include "doors/smithy.h"
#include "kit/EquipmentIcon.h"
#include "kit/airBox.h"
#include "state/EquipmentlMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/SmithyData.h"
#include "state/equipText.h"
#include "state/format.h"

namespace {

enum Place { weapon = 1, armour, accessory };
// The list starts with up to 100 pieces and grows by up to 25 at a time.
constexpr int columns = 5, firstRows = 20, moreRows = 5;
constexpr double side = 114;  // width and height of a cell

}  // namespace

// A negative id counts as an empty place. `shown_` is initialised from `worn_`, so `worn_` must
// stay declared before it.
EquipInfo::EquipInfo(int generalId, int equipType, int equipId)
    : generalId_(generalId), equipType_(equipType), worn_(std::max(0, equipId)), shown_(worn_) {
    if (generalId <= 0) throw std::invalid_argument("invalid para: generalId");
    if (equipType <= 0) throw std::invalid_argument("invalid para: equipType");
    loadUI("equip_info_enhance");
    for (const char* face : {"info_box", "info_list"}) {
        Node& window = ui(face);
        regBtnCallback(&window.get("btn_close"), [this](Node&) { close(true); });
        stage::tapByBackKey(window.get("btn_close"));
        wire(window.get("Panel_info"), &window == &ui("info_list"));
    }
    // With nothing worn there is nothing to show on the first face, so the list opens at once.
    if (worn_)
        showWorn();
    else
        showSelectList();
}

void EquipInfo::onExit() {
    // `dirty_` is set only by a successful equip, so merely looking at pieces doesn't run the
    // callback.
    if (dirty_ && changed_) changed_();
}

void EquipInfo::wire(Node& panel, bool list) {
    const auto button = [this, &panel](const char* name, void (EquipInfo::*act)()) {
        // The handler copies `act` and holds no reference to the locals of wire, because it runs
        // long after wire has returned.
        Bound::actOn(panel.get<Button>(name), [this, act] { (this->*act)(); });
    };
    // The same button opens the list on one face and puts the shown piece on in the other.
    button("Button_1", list ? &EquipInfo::onSelect : &EquipInfo::showSelectList);
    button("Button_2", &EquipInfo::onEnhance);
    button("Button_3", &EquipInfo::onUnload);
    panel.get<Button>("Button_1").setCaption(g_tr(list ? "equipLoad" : "equipChange"));
    // A general's weapon can be enhanced, but not changed or taken off.
    for (const char* name : {"Button_1", "Button_3"}) panel.get(name).setVisible(equipType_ != weapon);
}

void EquipInfo::showWorn() {
    ui("info_list").setVisible(false);
    panel_ = &ui("info_box").get("Panel_info");
    updataAttrInfo(worn_);
}

// ---- the list

void EquipInfo::showSelectList() {
    ui("info_box").setVisible(false);
    // Must come before updataAttrInfo, because showButtons tells the faces apart by this
    // visibility.
    ui("info_list").setVisible(true);
    panel_ = &ui("info_list").get("Panel_info");
    pieces_ = getEquipData();
    updataAttrInfo(pieces_.empty() ? 0 : pieces_.front());

    auto& list = ui<ListView>("ListView_1");
    list.scrolled.on(life(), [this, &list](stage::ScrollEvent) {
        constexpr double nearEnd = -5;
        // fillRows counts the pieces that have no cell yet. A second filling during the first
        // would count the same pieces again, hence the check.
        if (!list.filling() && list.place().y > nearEnd) fillRows(moreRows);
    });
    fillRows(firstRows);
}

// The worn piece comes first, then the others from the best quality down.
std::vector<int> EquipInfo::getEquipData() const {
    std::vector<PlayerEquipment> idle = g_EquipmentlMode->getIdleEquipsByType(equipType_);
    // Sorts by three keys: worn or not, falling quality, rising id. With 30 worn, 12 of quality 3
    // and 20 of quality 5, the order is 30, 20, 12. A piece without a table row counts as quality
    // 0.
    std::ranges::sort(idle, {}, [this](const PlayerEquipment& piece) {
        const data::Equipment* row = g_data->equipment.find(piece.item_id);
        return std::tuple(piece.item_id != worn_, row ? -row->quality_id : 0, piece.item_id);
    });
    std::vector<int> pieces;
    // The worn piece is added only when the idle ones don't already begin with its id. The loop
    // then repeats each id as often as cells() says.
    if (worn_ && (idle.empty() || idle.front().item_id != worn_)) pieces.push_back(worn_);
    for (const PlayerEquipment& piece : idle) pieces.insert(pieces.end(), piece.cells(), piece.item_id);
    return pieces;
}

void EquipInfo::fillRows(int rows) {
    const int left = static_cast<int>(pieces_.size() - cells_.size());
    // Rounds up, so that the last row may be partly filled: 23 pieces give 5 rows, the last with
    // 3. With none left the result is 0 and nothing is filled.
    rows = std::min(rows, (left + columns - 1) / columns);
    if (rows > 0) ui<ListView>("ListView_1").fill(rows, [this](int) { return makeRow(); });
}

NodePtr EquipInfo::makeRow() {
    auto row = std::make_shared<Node>();
    row->setSize({columns * side, side});
    for (int column = 0; column < columns && cells_.size() < pieces_.size(); ++column) {
        // The index is the number of cells so far, so rows must be made in the order in which they
        // are shown.
        const int index = static_cast<int>(cells_.size()), id = pieces_[index];
        auto* icon = row->make<EquipmentIcon>(id);
        icon->setScale(side / icon->width());
        // The centre of the cell: column 2 lies at 2.5 * 114 = 285.
        icon->setPosition((column + 0.5) * side, side / 2);
        icon->setNameVisible(false);
        icon->setIdx(index);
        // Further pieces with the same id may follow, so the id alone doesn't prove that a cell
        // holds the worn one.
        icon->setIsWearing(index == 0 && id == worn_);
        icon->setIsSelected(index == 0);
        icon->setTouchCallback([this](int index, int equipId) { select(index, equipId); });
        cells_.push_back(icon);
    }
    return row;
}

void EquipInfo::select(int index, int equipId) {
    // Compares positions rather than ids, since several cells may hold the same id.
    for (EquipmentIcon* cell : cells_) cell->setIsSelected(cell->getIdx() == index);
    updataAttrInfo(equipId);
}

// ---- the properties of a piece

void EquipInfo::updataAttrInfo(int equipId) {
    // Set first, because showButtons reads it. An id without a table row, as for an empty list,
    // leaves the panel blank with Image_9 shown.
    shown_ = equipId;
    const data::Equipment* piece = g_data->equipment.find(equipId);
    Node& place = panel_->get("Panel_equip");
    place.removeChildren();
    panel_->get("Image_9").setVisible(!piece);
    showButtons(piece);

    const int values[] = {piece ? piece->force : 0, piece ? piece->intelligence : 0, piece ? piece->political : 0,
                          piece ? piece->governing : 0, piece ? piece->charm : 0};
    for (int i = 0; i < 5; ++i)
        panel_->get("Panel_0" + std::to_string(i + 1))
            .get<Label>("value")
            .setText(piece ? gameTools::groupedCount(values[i]) : "");
    panel_->get<Label>("name").setText(piece ? g_tr(piece->equip_name) : "");
    // Cleared before the return below, or the texts of the previous piece would remain.
    panel_->get<Label>("skill_desc").setText("");
    panel_->get<Label>("skill_prefer").setText("");
    if (!piece) return;
    auto* icon = place.make<EquipmentIcon>(equipId);
    icon->setNameVisible(false);
    icon->setPosition(place.width() / 2, place.height() / 2);
    showSkills(*piece);
}

void EquipInfo::showSkills(const data::Equipment& piece) {
    std::string lines;
    for (const int skill : piece.equip_skill_id) lines += equipSkillText(skill) + "\n";
    lines += SmithyData::getRedEquipNewSkillDesc(piece.id);
    // Each skill ends with a line break, so without a further description the text would end in an
    // empty line.
    if (lines.ends_with('\n')) lines.pop_back();
    panel_->get<Label>("skill_desc").setText(lines);
    panel_->get<Label>("skill_prefer").setText(noteFor(piece));
}

// Says whom the piece suits. Armour suits generals whose weapon helps the same soldiers.
std::string EquipInfo::noteFor(const data::Equipment& piece) const {
    // A piece without skills, or whose last skill isn't in the table, gets no note.
    if (piece.equip_skill_id.empty() || !g_data->equip_skill.find(piece.equip_skill_id.back())) return {};
    if (piece.equip_type == accessory) return g_tr("equipPerfer_2");
    const auto general = g_GeneralMode->getGeneralById(generalId_);
    if (piece.equip_type != armour || !general) return {};
    const data::Equipment* weapon = g_data->equipment.find(general->weapon_id);
    if (!weapon || weapon->equip_skill_id.empty()) return {};
    // For armour the soldiers come from the first skill of the general's weapon, not from the
    // armour itself.
    const data::Equip_skill* skill = g_data->equip_skill.find(weapon->equip_skill_id.front());
    return skill && skill->equip_arm_description > 0 ? g_tr("equipPerfer") + g_tr(skill->equip_arm_description) : "";
}

void EquipInfo::showButtons(const data::Equipment* piece) {
    // The test of `worn_` matters: with nothing worn and nothing shown both are 0, which must not
    // count as a worn piece.
    const bool isWorn = worn_ && shown_ == worn_, list = ui("info_list").visible();
    panel_->get<Button>("Button_1").setEnabled(!list || !isWorn);
    panel_->get<Button>("Button_3").setEnabled(isWorn);

    auto& advance = panel_->get<Button>("Button_2");
    const bool hasSmithy = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::smithy) != nullptr;
    advance.setEnabled(hasSmithy && piece && piece->target_unlock && piece->target_equip > 0);
    // Changes only the caption. Whether the button works is decided by the smithy and the piece's
    // target.
    const bool breaksThrough = piece && piece->quality_id == 5 && piece->star_level == 5;
    advance.setCaption(g_tr(breaksThrough ? "officeTuPo" : "equipEnhance"));
}

// ---- changes by the player

void EquipInfo::onSelect() {
    const data::Equipment* piece = g_data->equipment.find(shown_);
    if (!piece) return toast("equipNotSelected");
    equip(shown_, piece->equip_type);
}

// Id 0 empties the place. The type comes from the window, as there is no piece to take it from.
void EquipInfo::onUnload() { equip(0, equipType_); }

void EquipInfo::equip(int equipId, int equipType) {
    const Json fields = {{"generalId", generalId_}, {"itemId", equipId}, {"type", equipType}};
    // After a refusal the window stays open and its state is unchanged.
    if (!carriedOut(g_vhHttp->ask("General/equip", fields))) return;
    worn_ = equipId;
    // Must be set before close, because onExit tests it.
    dirty_ = true;
    SmithyData::updateGenBuff(generalId_);
    close();
}

void EquipInfo::onEnhance() {
    // A worn piece is advanced by general and place, an idle one by its id.
    if (worn_ && shown_ == worn_)
        SmithyBaseLayer::advanceWorn(generalId_, equipType_);
    else
        SmithyBaseLayer::advance(shown_);
    close();
}
