/*
 * Draws the icon of a drop from layered sprites, with a count and, on demand, a name or stars.
 * lookOf() translates type and id into a Look from the tables, and updateInfo() rebuilds the
 * pictures from it inside container_, whose origin is the middle of the view. The setters then
 * change the labels that exist at that moment, so most of them belong after updateInfo(). Some
 * settings are kept in members and used again for labels made later.
 */
#include "kit/DropItemView.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "host/log.h"
#include "kit/itemTips.h"
#include "state/format.h"
#include "state/money.h"

namespace {

// Ground and frame are bases: rank 3 uses the sprites 1011003 and 1011203.
enum Sprite {
    ground = 1011000,  // plus the rank
    frame = 1011200,
    soulFrame = 1010137,
    tokenMark = 1018015,
    godTokenMark = 1018043,
    soulMark = 1018051,
    amountMark = 1018016,
};
enum ItemType { generalToken = 4, generalSoul, equipmentFragment };

constexpr double side = 103;  // width of an icon, in points

// A missing row gives null and one warning, and lookOf() turns it into an empty Look. That still
// has rank 1, so the drop appears as a bare ground and frame instead of failing.
template <class Row>
const Row* rowOf(const data::Table<Row>& table, int id) {
    const Row* row = table.find(id);
    if (!row) host::warnOnce("a drop names " + std::to_string(id) + ", which " + std::string(table.name()) + " lacks");
    return row;
}

}  // namespace

// The look of a drop, from the tables.
struct DropItemView::Look {
    int icon = 0, name = 0, desc = 0, rank = 1;
    int mark = 0;       // a sprite in the corner
    int level = 0;      // a sprite on the lower edge
    long long pack{};   // amount that the item contains
    bool soul = false;  // a round frame
};

// The braces fill Look in the order of its fields, so a new field in the middle of Look would
// shift the values here.
DropItemView::Look DropItemView::lookOf(int type, int id) {
    const auto& tables = *g_data;
    const auto item = [&]() -> Look {
        const data::Item* row = rowOf(tables.item, id);
        if (!row) return {};
        Look look{row->res_icon, row->item_name, row->item_introduction, row->rank};
        if (row->item_type == generalToken) look.mark = row->rank == data::godQuality ? godTokenMark : tokenMark;
        if (row->item_type == generalSoul) look.mark = soulMark;
        if (row->item_type == equipmentFragment) look.mark = tokenMark;
        // The soul mark depends on the item alone, but the round frame also needs the type Props.
        // The same item as a Resource keeps the frame of its rank.
        look.soul = type == Consts::DropType::Props && row->item_type == generalSoul;
        // The amount is known only if the item leads to exactly one drop. Otherwise pack stays 0,
        // which leaves out the badge and the number in the description.
        if (row->item_num_show > 0) {
            const auto drops = gameTools::getDropGroupByDropIdArray(row->drop);
            if (drops.size() == 1)
                look.pack = drops[0].num;
            else
                host::warnOnce("found drops > 1: item " + std::to_string(id));
        }
        return look;
    };
    const auto wearable = [](const auto* row) -> Look {
        return row ? Look{row->equip_icon, row->equip_name, row->description, row->quality_id} : Look{};
    };

    using namespace Consts::DropType;
    switch (type) {
        case Resource:
        case Props:
            return item();
        case General:
            if (const data::General* row = rowOf(tables.general, id))
                return {row->general_icon, row->general_name, row->description, row->general_quality};
            return {};
        case Equipment:
            return wearable(rowOf(tables.equipment, id));
        case MasterEquipment:
            return wearable(rowOf(tables.equip_master, id));
        case Soldier:
            // Soldiers and traps have no rank of their own and take 1. The 0 after it skips the
            // mark, so that img_level lands in `level`.
            if (const data::Soldier* row = rowOf(tables.soldier, id))
                return {row->img_head, row->soldier_name, row->soldier_introduction, 1, 0, row->img_level};
            return {};
        case Trap:
            if (const data::Trap* row = rowOf(tables.trap, id))
                return {row->img_head, row->trap_name, row->description, 1, 0, row->img_level};
            return {};
        default:
            host::warnOnce("unknow drop type:" + std::to_string(type));
            return {};
    }
}

DropItemView::DropItemView(int type, int configId, long long count) : container_(make<Node>()) {
    setAnchor(0.5, 0.5);
    updateInfo(type, configId, count);
}

void DropItemView::updateInfo(int type, int configId, long long count) {
    // This destroys the labels and the icon, so the pointers to them must be cleared before
    // anything else uses them. The name label comes back only with the next setNameVisible(true).
    container_->removeChildren();
    icon_ = nullptr;
    nameLabel_ = countLabel_ = nullptr;
    type_ = type;
    configId_ = configId;
    count_ = count;

    const Look look = lookOf(type, configId);
    // The frame needs a rank of at least 1. The ground below tests the rank from the table
    // instead, so a rank of 0 gives the first frame and no ground.
    rank_ = std::max(1, look.rank);
    name_ = look.name ? g_tr(look.name) : "";
    originalName_ = look.name ? g_tr_original(look.name).value_or("") : "";
    desc_ = !look.desc  ? ""
            : look.pack ? g_tr(look.desc, {{"num", gameTools::groupedCount(look.pack)}})
                        : g_tr(look.desc);
    iconPath_ = look.icon ? resManager::getResPath(look.icon) : "";
    // For a general the number is a level, shown only at the god quality and above 0. This
    // overrides an earlier setCountEnabled(); other types keep what was set there.
    if (type == Consts::DropType::General) countEnabled_ = rank_ == data::godQuality && count > 0;

    if (look.rank > 0) addPicture(ground + rank_);
    if (look.icon) icon_ = addPicture(look.icon);
    if (look.mark) addPicture(look.mark, {33, 33});
    if (look.pack) addAmount(gameTools::shortCount(look.pack));
    // The view takes its size from this frame, and the count is placed inside it.
    Image* border = addPicture(look.soul ? soulFrame : frame + rank_);
    addCount(*border);
    if (look.level) {
        Image* level = addPicture(look.level, {-side / 2, -side / 2});
        // Replaces the centred anchor from addPicture(), so that the sprite's lower left corner
        // sits in the corner of the icon, at -51.5, -51.5.
        level->setAnchor(0, 0);
        level->setZ(999);
    }
    updateContentSize(border->size());
}

// `place` counts from the middle of the icon. A picture wider than 103 points is forced to 103 by
// 103, and a smaller one, such as a mark, keeps its size.
Image* DropItemView::addPicture(int sprite, Vec2 place) {
    auto* picture = container_->make<Image>(resManager::getResPath(sprite));
    if (picture->width() > side) picture->setSize({side, side});
    picture->setAnchor(0.5, 0.5);
    picture->setPosition(place);
    return picture;
}

void DropItemView::addAmount(const std::string& text) {
    Image* badge = addPicture(amountMark, {0, 33});
    auto* label = badge->make<Label>(text, "drop-amount");
    label->setAnchor(0.5, 0.5);
    label->setPosition(badge->width() / 2, badge->height() / 2);
}

// A general of the god quality shows its level in the middle, as "Lv.30"; other counts are
// shortened and stand at the right.
void DropItemView::addCount(Node& frame) {
    constexpr double edge = 9;
    const bool level = rank_ == data::godQuality && type_ == Consts::DropType::General;
    countLabel_ =
        frame.make<Label>(level ? "Lv." + std::to_string(count_) : gameTools::shortCount(count_), "drop-count");
    countLabel_->setAlign({level ? 0.5 : 1, 0.5});
    // Leaves 9 points free on both sides: a frame 103 wide gives 85 for the text, and a longer
    // text shrinks to fit.
    countLabel_->setSize({frame.width() - 2 * edge, countLabel_->height()});
    countLabel_->setShrink(true);
    countLabel_->setPosition(edge, 6);
    countLabel_->setVisible(countEnabled_);
}

// The container has to move with each change of size, or the pictures would no longer be centred.
void DropItemView::updateContentSize(Size size) {
    setSize(size);
    container_->setPosition(size.width / 2, size.height / 2);
}

void DropItemView::enableTip() { g_itemTips->tip(*this, type_, configId_); }

void DropItemView::setName(std::string_view name) {
    name_ = name;
    if (nameLabel_) nameLabel_->setText(name);
}

// The label is made when it is first shown, and hiding it keeps it for the next time.
void DropItemView::setNameVisible(bool visible) {
    nameVisible_ = visible;
    if (visible) {
        if (!nameLabel_) {
            nameLabel_ = container_->make<Label>("", nameColor_ ? "outlined" : "drop-name");
            nameLabel_->setAnchor(0.5, 0.5);
            // Below the icon: at a height of 103 the middle of the name is at -68.5.
            nameLabel_->setPosition(0, -height() / 2 - 17);
            if (nameColor_) nameLabel_->setColor(*nameColor_);
        }
        nameLabel_->setText(name_);
        // Only the width grows, so the name hangs below the view's own box. A name 140 wide widens
        // a view of 103 to 140 and puts the container at 70. Hiding the name doesn't narrow the
        // view again.
        updateContentSize({std::max(width(), nameLabel_->width()), height()});
    }
    if (nameLabel_) nameLabel_->setVisible(visible);
}

// The colour is remembered, so it may be set before the name is shown; setNameVisible() then makes
// the label in it.
void DropItemView::setNameColor(Color color) {
    nameColor_ = color;
    if (!nameLabel_) return;
    nameLabel_->setStyle("outlined");  // readable in front of a glow
    nameLabel_->setColor(color);
}

// Writes the number in full with separators, unlike the short form that addCount() starts with.
void DropItemView::setCount(long long count) {
    count_ = count;
    setCount(gameTools::groupedCount(count));
}

// Changes only the text. count_ stays, and the next updateInfo() replaces the text.
void DropItemView::setCount(std::string_view text) {
    if (countLabel_) countLabel_->setText(text);
}

void DropItemView::setCountEnabled(bool enabled) {
    countEnabled_ = enabled;
    if (countLabel_) countLabel_->setVisible(enabled);
}

// Not remembered, so it has to be set again after updateInfo().
void DropItemView::setCountColor(Color color) {
    if (countLabel_) countLabel_->setColor(color);
}

void DropItemView::showGeneralStarLv(int stars) {
    constexpr const char* rowName = "staruiname";
    // The old stars go first, even if the drop gets no new ones, so repeated calls don't pile up
    // rows.
    if (Node* old = container_->child(rowName)) old->remove();
    if (type_ != Consts::DropType::General || rank_ != data::godQuality) return;
    Node* row = container_->add(stage::loadLayout("wujiang_xingxing"));
    row->setName(rowName);
    row->setAnchor(0.5, 0.5);
    for (int i = 1; i <= 4; ++i) {
        Node& star = row->get("Panel_xi" + std::to_string(i));
        // Of each pair one picture is visible: with 2 stars, places 1 and 2 show Image_2, and
        // places 3 and 4 show Image_1.
        star.get("Image_1").setVisible(i > stars);
        star.get("Image_2").setVisible(i <= stars);
    }
}

void DropItemView::setIconIsGray(bool grey) {
    // A lambda can't name itself, so it is passed to itself to walk down the whole tree. Pictures
    // added afterwards are not grey until the next call.
    const auto visit = [grey](const auto& self, Node& node) -> void {
        if (auto* image = dynamic_cast<Image*>(&node)) image->setGrey(grey);
        for (const NodePtr& child : node.children()) self(self, *child);
    };
    visit(visit, *this);
}
