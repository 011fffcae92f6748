/*
 * Builds the panels that explain things and opens them on a tap. The functions of ItemTips give
 * attach() a function that makes the panel; attach() lays an empty child over the node, and a tap
 * on it makes the panel and passes it to show(). The panels are filled by textTip(), figureTip()
 * or godSkillTip() and go through setOut(), which fits their size to the content. As the making
 * waits for the tap, whatever such a function captures must still be valid then.
 */
#include "kit/itemTips.h"

#include "core/Consts.h"
#include "core/display.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "host/log.h"
#include "kit/DropItemView.h"
#include "kit/gameTools.h"
#include "kit/richText.h"
#include "stage/window.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/GodGeneralMode.h"
#include "state/MasterMode.h"
#include "state/SmithyData.h"
#include "state/equipText.h"
#include "state/format.h"

namespace {

using Lines = std::vector<std::string>;

// The name by which clearTip() finds the child that takes the taps.
constexpr const char* triggerName = "__tipsNodeName__";
constexpr const char* blankLine = "|<#\n#>| |<#\n#>|";
constexpr const char* newLine = "|<#\n#>|";

// Shows a text with markup in a label's place, as high as necessary.
void fillText(Label& label, std::string_view text) {
    constexpr double widest = 360;
    gameTools::MarkupText* rich = gameTools::createRichText(label, text);
    // The text is measured at the greatest width first. The box then takes the measured size,
    // before setOut() arranges the panels around it.
    rich->setSize({widest, 0});
    const Size needed = rich->textSize();
    rich->setSize(needed);
}

// The recursion reaches the innermost parts first, so a panel is arranged when those inside it
// have their final sizes. Other nodes are only passed through.
void arrange(Node& node) {
    for (const NodePtr& part : node.children()) arrange(*part);
    if (auto* panel = dynamic_cast<Panel*>(&node)) panel->arrange();
}

// Arranges a filled panel, from its parts up to the whole.
NodePtr setOut(NodePtr panel) {
    Node& ground = panel->get("Image_1");
    arrange(ground);
    // placeBeside() reads the height of the outer node to keep it on the screen, so that node must
    // take over the size of the arranged ground.
    panel->setSize(ground.size());
    return panel;
}

// An empty title or text is replaced by a default, so that a thing without a description still
// gets a filled panel.
NodePtr textTip(std::string_view title, std::string_view text) {
    NodePtr panel = stage::loadLayout("ItemName_01");
    panel->get<Label>("Text_1").setText(title.empty() ? g_tr("itemTipsDefaultTitle") : std::string(title));
    fillText(panel->get<Label>("Text_2"), text.empty() ? g_tr("itemTipsDefaultContent") : std::string(text));
    return setOut(panel);
}

// The icon is never shown. It is made only to ask it for the name and the description.
NodePtr dropTextTip(int type, int id) {
    const DropItemView icon(type, id);
    return textTip(icon.getName(), icon.getDesc());
}

// ---- generals and equipment

struct Figure {
    std::string title, heading;
    int stars = 0, places = 0;  // lit stars, and possible stars
    std::optional<GeneralProperty> properties{};
    Lines lines{};
};

// Shared by generals, equipment and treasures. Parts that a figure leaves empty are hidden before
// setOut() measures the panel.
NodePtr figureTip(const Figure& figure) {
    NodePtr panel = stage::loadLayout("ItemName_02");
    Node& head = panel->get("Panel_1");
    head.get<Label>("Text_1").setText(figure.title);
    Node& stars = head.get("stars");
    for (int i = 1; i <= 5; ++i) {
        Node& place = stars.get("Image_" + std::to_string(i) + "_0");
        // Two stars of four places show four places, two of them lit. With neither stars nor
        // places the whole row is hidden below.
        place.setVisible(i <= std::max(figure.stars, figure.places));
        place.get("Image_" + std::to_string(i)).setVisible(i <= figure.stars);
    }
    stars.setVisible(figure.stars + figure.places > 0);

    Node& values = panel->get("Panel_2");
    values.get<Label>("Text_1").setText(figure.heading);
    for (int i = 1; i <= 5; ++i) {
        // Text_1 is the heading, so the attributes start at Text_2: the third one, properties[2],
        // goes to Text_4 with the name attr3.
        auto& label = values.get<Label>("Text_" + std::to_string(i + 1));
        label.setVisible(figure.properties.has_value());
        if (!figure.properties) continue;
        const auto value = static_cast<std::int64_t>((*figure.properties)[i - 1]);
        label.setText(g_tr("attr" + std::to_string(i)) + " +" + gameTools::groupedCount(value));
    }

    Node& lines = panel->get("Panel_3");
    for (const std::string& text : figure.lines) fillText(lines.get<Label>("Text_1"), text);
    lines.setVisible(!figure.lines.empty());
    return setOut(panel);
}

// A skill with an empty text gets no line, so that no gap appears in the panel.
void addSkill(Lines& lines, int skillId, std::optional<double> value = {}) {
    if (std::string text = equipSkillText(skillId, value); !text.empty()) lines.push_back(std::move(text));
}

// The weapon's row is general_item_id * 100, as in generalText::arms(). Without that row the
// general simply has no skill lines.
Lines weaponSkills(const data::General& general) {
    Lines lines;
    if (const data::Equipment* weapon = g_data->equipment.find(general.general_item_id * 100LL))
        for (const int skill : weapon->equip_skill_id) addSkill(lines, skill);
    return lines;
}

// Serves an owned general, a general known only by its row, and a token that stands for one.
// `owned` may be null; the attributes then come straight from the row.
NodePtr generalTip(const data::General& general, const PlayerGeneral* owned, bool token = false) {
    const bool god = general.general_quality == data::godQuality;
    const std::string name = g_tr(general.general_name);
    Figure figure{.title = token ? g_tr("generalItemTitle", {{"name", name}}) : name,
                  .heading = g_tr("generalPropTit")};
    // A token keeps both counts at 0, so its stars are hidden. A god general has four places, lit
    // by its star level if owned and otherwise one; other generals show a single lit star.
    if (!token) {
        figure.stars = god && owned ? data::shownStars(owned->star_lv) : 1;
        figure.places = god ? 4 : 1;
    }
    figure.properties = owned ? g_GeneralMode->getGeneralPropertyByServerData(*owned)
                              : GeneralProperty{static_cast<double>(general.general_force),
                                                static_cast<double>(general.general_intelligence),
                                                static_cast<double>(general.general_governing),
                                                static_cast<double>(general.general_charm),
                                                static_cast<double>(general.general_political)};
    figure.lines = weaponSkills(general);
    if (token) {
        figure.lines.push_back(" ");
        figure.lines.push_back(g_tr(god ? "generalGoldItemDesc" : "generalItemDesc"));
    }
    return figureTip(figure);
}

NodePtr equipmentTip(int id) {
    const data::Equipment* row = g_data->equipment.find(id);
    if (!row) return dropTextTip(Consts::DropType::Equipment, id);
    // Type 0 gets one fixed text; neither the name nor the values of the row are used.
    if (row->equip_type == 0) return textTip(g_tr("equipmentItemName"), g_tr("equipmentItemDesc"));
    Figure figure{.title = g_tr(row->equip_name),
                  .heading = g_tr("equipmentType" + std::to_string(row->equip_type)),
                  .stars = row->star_level,
                  .places = row->max_star_level};
    figure.properties = GeneralProperty{static_cast<double>(row->force), static_cast<double>(row->intelligence),
                                        static_cast<double>(row->governing), static_cast<double>(row->charm),
                                        static_cast<double>(row->political)};
    for (const int skill : row->equip_skill_id) addSkill(figure.lines, skill);
    if (const std::string raised = SmithyData::getRedEquipNewSkillDesc(id); !raised.empty())
        figure.lines.push_back(raised);
    return figureTip(figure);
}

// The skills and their strengths are those of the given treasure; the row supplies only the name.
// No properties are set, so the attribute labels stay hidden.
NodePtr treasureTip(const PlayerEquipMaster& treasure) {
    const data::Equip_master* row = g_data->equip_master.find(treasure.equip_master_id);
    if (!row) return dropTextTip(Consts::DropType::MasterEquipment, treasure.equip_master_id);
    Figure figure{.title = g_tr(row->equip_name), .heading = g_tr("equipmentTypeMaster")};
    for (const auto& [skill, value] : treasure.equip_skill) addSkill(figure.lines, skill, value);
    return figureTip(figure);
}

// The strength of skills is unknown before the general is owned.
NodePtr treasureTip(int id) {
    PlayerEquipMaster treasure{.equip_master_id = id};
    if (const data::Equip_master* row = g_data->equip_master.find(id))
        for (const int skill : row->equip_skill_id) treasure.equip_skill[skill] = -1;
    return treasureTip(treasure);
}

// Adds the player's progress to the description: the stars of the owned general, then the number
// of souls for the next star beside the number in the bag, or a note that there is no next star. A
// player without the general, or a soul that leads to none, gets a hint instead.
NodePtr soulTip(int type, int id) {
    const DropItemView icon(type, id);
    std::string text = icon.getDesc();
    const data::General* general = data::generalBySoul(id);
    const auto owned = general ? g_GeneralMode->getOwnedGeneralByOriginalId(general->general_original_id) : nullptr;
    if (!owned) return textTip(icon.getName(), text + newLine + g_tr("generalSouleTipEmpty"));
    text += blankLine + g_tr("generalSouleTipGeneralStar", {{"num", data::shownStars(owned->star_lv)}}) + newLine;
    const auto cost = data::starUpCost(owned->general_id, owned->star_lv);
    text += cost.next_star ? g_tr("generalSouleTipGeneralStarNext",
                                  {{"num", cost.next_star->num}, {"num1", g_BagMode->findItemNumberById(id)}})
                           : g_tr("generalSouleTipFull");
    return textTip(icon.getName(), text);
}

NodePtr godSkillTip(const data::General& general) {
    const auto owned = g_GeneralMode->getOwnedGeneralByOriginalId(general.general_original_id);
    // `owned` is null for a general that the player doesn't have. Level 0 then or later means that
    // the title shows no level and both texts are the ones without one.
    const auto skill = GodGeneralMode::getLevelFormula(general, owned.get());
    NodePtr panel = stage::loadLayout("ItemName_04");
    const std::string level = skill.level > 0 ? "(Lv." + std::to_string(skill.level) + ")" : "";
    panel->get<Label>("Text_1").setText(skill.title + level);
    panel->get<Label>("Text_2_1").setText(g_tr("godGeneralCZBuffStr"));
    fillText(panel->get<Label>("Text_2"), skill.level > 0 ? skill.rdsc1_org : skill.odesc);
    panel->get<Label>("Text_2_1_0").setText(g_tr("godGeneralWDBuffStr"));
    fillText(panel->get<Label>("Text_2_0"), skill.level > 0 ? skill.rddsc1_org : skill.odesc1);
    return setOut(panel);
}

// Picks the panel by the type and, for items, by the item's own type, since tokens and souls are
// items that lead to a general. A failed lookup ends in a plain text, so a tap opens a panel for
// an unknown id as well.
NodePtr dropTip(int type, int id) {
    using namespace Consts::DropType;
    if (type == MasterEquipment) return treasureTip(id);
    if (type == Equipment) return equipmentTip(id);
    if (type == General) {
        const data::General* general = g_data->general.find(id);
        return general ? generalTip(*general, nullptr) : dropTextTip(type, id);
    }
    // Returning here keeps these ids out of the item table, where an equal number would be taken
    // for an item.
    if (type == Soldier || type == Trap) return dropTextTip(type, id);
    enum { token = 4, soul };
    const data::Item* item = g_data->item.find(id);
    if (item && item->item_type == soul) return soulTip(type, id);
    const data::General* general = item && item->item_type == token ? data::generalByPiece(id) : nullptr;
    return general ? generalTip(*general, nullptr, true) : dropTextTip(type, id);
}

// ---- showing

// Beside the node, on the side with more room, and completely on the screen.
void placeBeside(Node& panel, const stage::Rect& node) {
    // The panel is drawn scaled, so its height and the distances are scaled before they are
    // compared with the screen.
    const double scale = g_display->scale, gap = 15 * scale, edge = 10 * scale, half = panel.height() * scale / 2;
    const Vec2 middle{node.x + node.width / 2, node.y + node.height / 2};
    const bool right = middle.x <= g_display->cx;
    // On a screen 640 high, a panel 400 high at scale 1 keeps its middle between 210 and 430. For
    // a panel higher than the screen these limits cross, and the lower one wins because max comes
    // last; std::clamp doesn't allow crossed limits.
    const double y = std::max(std::min(middle.y, g_display->height - half - edge), half + edge);
    // The anchor is on the edge that faces the node, so the gap is the same for panels of any
    // width.
    panel.setAnchor(right ? 0 : 1, 0.5);
    panel.setPosition(right ? node.right() + gap : node.x - gap, y);
    panel.setScale(scale);
}

void show(const Node& trigger, NodePtr panel) {
    placeBeside(*panel, trigger.worldBox());
    auto layer = std::make_shared<Panel>(stage::designSize);
    layer->add(std::move(panel));
    // The handlers hold a plain pointer to the layer. A shared one, stored in the layer itself,
    // would keep it alive after its removal.
    layer->onTouch({.begin =
                        [layer = layer.get()](const stage::Touch&) {
                            layer->remove();
                            return stage::Answer::refuse;
                        },
                    .watches = true});
    layer->onBackKey([layer = layer.get()] {
        layer->remove();
        return true;
    });
    g_sceneManager->addNodeForUI(layer);
}

// The former tip goes first, so that triggers don't pile up on a node that is filled again. The
// trigger copies the node's size as it is now, so a node should have its final size before it gets
// a tip.
void attach(Node& node, std::function<NodePtr()> makePanel) {
    g_itemTips->clearTip(node);
    auto* trigger = node.make<Node>();
    trigger->setName(triggerName);
    trigger->setSize(node.size());
    stage::onTap(*trigger, [makePanel = std::move(makePanel)](Node& trigger) { show(trigger, makePanel()); });
}

}  // namespace

void ItemTips::tip(Node& node, int dropType, int configId) {
    attach(node, [=] { return dropTip(dropType, configId); });
}

void ItemTips::tipStr(Node& node, std::string title, std::string text) {
    attach(node, [title = std::move(title), text = std::move(text)] { return textTip(title, text); });
}

// Captures a copy, because the caller's treasure may be gone by the time of the tap.
void ItemTips::tipMasterEquipmentByServerData(Node& node, const PlayerEquipMaster& treasure) {
    attach(node, [treasure] { return treasureTip(treasure); });
}

// Captures a reference, unlike the functions for server data, so `general` must outlive the tip.
void ItemTips::tipGodGeneralData(Node& node, const data::General& general) {
    attach(node, [&general] { return godSkillTip(general); });
}

void ItemTips::tipGeneralByServerData(Node& node, const PlayerGeneral& general) {
    const data::General* row = GeneralMode::getGeneralByOriginalId(general.general_id);
    // An earlier tip of the node stays, because attach() isn't reached.
    if (!row) return host::warnOnce("no general has the id " + std::to_string(general.general_id));
    attach(node, [row, general] { return generalTip(*row, &general); });
}

// The skill is worked out now and not at the tap, so the text doesn't follow later changes of the
// general. Without a skill nothing is attached and a former tip stays; a node that is used again
// needs clearTip() first.
void ItemTips::tipGeneralBattleSkill(Node& node, const PlayerGeneral& general, int slot) {
    const data::General* row = GeneralMode::getGeneralByOriginalId(general.general_id);
    const auto skill = row ? GodGeneralMode::getBattleSkillFormula(*row, general, slot) : std::nullopt;
    if (skill) tipStr(node, skill->title, skill->skill_desc_org);
}

// Does nothing on a node without a tip, which lets attach() call it every time.
void ItemTips::clearTip(Node& node) {
    if (Node* trigger = node.child(triggerName)) trigger->remove();
}
