/*
 * Builds one row of the mail list in a form chosen by its category. Collection and monster reports
 * are laid out completely in the constructor and don't change afterwards; they have no tick box,
 * and refresh and setSelected rely on that to leave them alone. Letters and battles load a layout,
 * connect its buttons to the window and then call refresh, which writes what can change. change
 * edits the mail and redraws the row, while catchUp redraws it if the entry has come to hold
 * another mail.
 */
#include "game/mail/MailListItem.h"

#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "doors/advisor.h"
#include "game/mail/MailBaseLayer.h"
#include "game/mail/battleSections.h"
#include "game/mail/mailWords.h"
#include "game/mail/reportRows.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "state/format.h"

namespace {

using reportRows::write;

bool holdsBattles(int category) {
    return category == viewType::BattleReport || category == viewType::CrossFight || category == viewType::CityBattle;
}

// Drops with a type or id of 0 or less name no item. Both lists of gains skip them.
bool isThing(const data::DropTriple& drop) { return drop.type > 0 && drop.id > 0; }

NodePtr gainLine(const std::string& icon, const std::string& name, std::optional<long long> amount = {}) {
    const NodePtr line = stage::loadLayout("mail_collection_content_2");
    line->get<Image>("icon").setPath(icon);
    write(*line, "name", name);
    if (amount) write(*line, "amount", "+" + gameTools::groupedCount(*amount));
    return line;
}

NodePtr resourceLine(const Value& gathered) {
    // The position of the name is also the number of the currency. If the third resource is the
    // first with an amount, say 500, the row gets the icon of currency 3, the text "assets3" and
    // "+500". Later resources aren't looked at.
    for (int currency = 1; const char* name : battleReport::resources) {
        if (const long long amount = gathered[name].integer(); amount > 0)
            return gainLine(gameTools::getCurrencyIcon(currency), g_tr("assets" + std::to_string(currency)), amount);
        ++currency;
    }
    return gainLine("", g_tr("gainNothing"));
}

// Adds up the units of all players on the side, so hunters who fought together appear as one.
void showHunters(Node& row, const BattleSideData& side) {
    double power = 0;
    long long soldiers = 0, wounded = 0, left = 0;
    for (const BattlePlayerData& player : side.players) {
        power += player.power;
        for (const battleReport::Unit& unit : battleReport::unitList(player)) {
            soldiers += unit.soldier_num;
            wounded += unit.injure_num;
            left += unit.live_num;
        }
    }
    // Power is shown in units of ten thousand: 12,500,000 becomes 1,250. It is made whole after
    // the sum, so that the players' fractions aren't lost one by one.
    for (const auto& [name, value] : {std::pair{"power", battleReport::whole(power / 10000)},
                                      {"soldiers", soldiers},
                                      {"wounded", wounded},
                                      {"left", left}})
        write(row.get(name), "value", gameTools::groupedCount(value));
}

NodePtr spoils(const std::vector<data::DropTriple>& rewards, const std::string& heading) {
    constexpr int seen = 6;
    const NodePtr part = stage::loadLayout("mail_monster_rewards");
    write(*part, "heading", heading);
    auto& icons = part->get<ListView>("rewards");
    for (const data::DropTriple& reward : rewards) {
        if (!isThing(reward)) continue;
        Node& slot = *icons.append(stage::loadLayout("mail_gift"));
        // The icon is shown first, because the name is taken from the view that showIcon returns.
        write(slot, "name", showIcon(slot.get("icon"), reward)->getName());
    }
    // Counts the icons added, not the rewards, as some may have been skipped. Six fit; from the
    // seventh on the list scrolls and the arrow appears.
    icons.setScrollable(icons.count() > seen);
    part->get("arrow").setVisible(icons.count() > seen);
    return part;
}

}  // namespace

MailListItem::MailListItem(MailBaseLayer& window, int category, MailEntryPtr entry)
    : window_(window), category_(category), entry_(std::move(entry)), shownId_(mail().id) {
    setName("mail_" + std::to_string(mail().id));
    // This path returns before tick_ is set and before any button is connected.
    if (MailHelper::isShownWhole(category)) {
        category == viewType::CollectionReport ? initCollectionReport() : initMonsterReport();
        // The row takes its size from the report just added as its first child.
        setSize(children().front()->size());
        setText("time", MailHelper::timeText(mail().create_time));
        return;
    }
    LoadUI(holdsBattles(category) ? "mail_battle_list_item" : "mail_list_item");
    tick_ = &ui<CheckBox>("tick");
    tick_->changed.on(life(), [](bool) { g_musicManager->playEffect(g_SOUNDS_SURE_PATH()); });
    actOn("open", [this] { window_.onTouchMailItem(*this); });
    actOn("lock", [this] { window_.doMarkMails({this}); });
    ui("lock").setVisible(category != viewType::ChatInfo);
    // The battle part is filled here and not in refresh, because linkToTile may be called only
    // once for a label.
    if (holdsBattles(category))
        showBattle();
    else
        actOn("delete", [this] { window_.doDeleteMails({this}); });
    refresh();
}

void MailListItem::change(const std::function<void(Mail&)>& how) {
    // The caller's function works on a copy. The entry and the store both get the result before
    // refresh draws it, so the row, the window and the store agree.
    Mail changed = mail();
    how(changed);
    entry_->mail = changed;
    g_MailMode->setMailData(category_, changed, entry_->groupMembers);
    refresh();
}

void MailListItem::refresh() {
    if (!tick_) return;
    shownId_ = mail().id;
    // The fields of a battle were filled by the constructor and stay as they are.
    if (!holdsBattles(category_)) showLetter();
    setText("time", MailHelper::timeText(mail().create_time));
    ui("new").setVisible(mail().read_flag == ReadFlag::unread);
    mailWords::showLock(ui("lock"), mail());
}

bool MailListItem::catchUp() {
    // Compares ids alone: an entry may receive a later mail, as a conversation does with each new
    // message. Changes under the same id come through change, which redraws by itself. The result
    // tells whether the row was redrawn.
    if (shownId_ == mail().id) return false;
    refresh();
    return true;
}

void MailListItem::setSelected(bool selected) {
    if (tick_) tick_->setChecked(selected);
}

void MailListItem::showLetter() {
    const mailWords::Summary words = mailWords::summary(mail(), category_);
    Label& title = ui<Label>("subject");
    const double letter = title.style().size;
    // Leaves 1.6 letters free for the dots, which getTrimedTitle doesn't count. A box of 300 with
    // size 20 gives a limit of 268.
    title.setText(MailHelper::getTrimedTitle(words.title, letter, title.box().width - 1.6 * letter));
    setText("sender", words.sender);
    mailWords::showPortrait(ui("pic"), mail(), category_);
    ui("attachment").setVisible(MailHelper::hasUnclaimedItems(mail()));
}

void MailListItem::showBattle() {
    const battleSections::Report report(mail());
    const int x = report.x.value_or(0), y = report.y.value_or(0);
    // On a battle map the place is plain text, since its coordinates aren't tiles of the world
    // map.
    MailHelper::linkToTile(ui<Label>("place"), g_tr("battlePos", {{"X", x}, {"Y", y}}), x, y, report.onBattleMap);

    // A report of a lost army counts as an attack, whatever the report says otherwise. It shows
    // its own panel in place of the two sides.
    setText("side", g_tr(report.attack || report.all_dead ? "attack" : "defense"));
    ui("detail").setVisible(!report.all_dead);
    ui("all_dead").setVisible(report.all_dead);
    ui("king_war").setVisible(report.type == BattleSubType::King_PVP || report.againstNpc());
    if (!report.all_dead) battleSections::showSides(*this, report, true);
}

void MailListItem::initCollectionReport() {
    constexpr int stronghold = 2001;
    const Value report = mail().data;
    const long long element = report["element_id"].integer();
    const auto drops = report["drop"].as<std::vector<data::DropTriple>>();

    const NodePtr head = stage::loadLayout("mail_collection_content_1");
    write(*head, "name", MailHelper::elementName(element));
    MailHelper::linkToTile(head->get<Label>("place"), mailWords::placeText(report), report["x"].as<int>(),
                           report["y"].as<int>());
    head->get<Panel>("line").arrange();

    std::vector<NodePtr> parts{head};
    // Other elements get a resource line even if nothing was gathered, followed by any drops. A
    // stronghold yields drops alone, so the line about an empty result appears when there are
    // none.
    if (element != stronghold)
        parts.push_back(resourceLine(report["resource"]));
    else if (drops.empty())
        parts.push_back(gainLine("", g_tr("gainNoJinNang")));
    for (const data::DropTriple& drop : drops) {
        if (!isThing(drop)) continue;
        const DropItemView thing(drop);
        parts.push_back(gainLine(thing.getIconPath(), thing.getName(), drop.num));
    }
    add(reportRows::stack(parts, 2));
}

void MailListItem::initMonsterReport() {
    const battleSections::Report report(mail());
    const bool boss = report.type == BattleSubType::Boss;
    const NodePtr head = stage::loadLayout("mail_monster_content_1");
    head->get("pic_win").setVisible(report.won);
    head->get("pic_lose").setVisible(!report.won);
    MailHelper::addUnderLineForLabel(head->get<Label>("place"), report.x, report.y);
    showHunters(*head, report.player1);
    // The hit points are written only for a boss and only if the report has the loss.
    if (boss && report.boss_lost_hp) {
        write(*head, "lost_hp", g_tr("lostHp") + " " + reportRows::number(*report.boss_lost_hp));
        write(*head, "left_hp", g_tr("leftHp") + " " + reportRows::number(report.boss_left_hp));
    }

    std::vector<NodePtr> parts{head};
    // For a monster, the avatar of the second side is its id among the map elements. If it is
    // unknown, picture, name and hint stay as the layouts have them.
    const data::Map_Element* monster = g_data->map_element.find(report.player2.avatar);
    if (monster) {
        MailHelper::loadResIcon(head->get("pic"), monster->img_mail);
        write(*head, "name", g_tr(monster->name) + " Lv." + std::to_string(monster->level));
    }
    // Items attached to the mail take precedence; those in the report are used when the mail has
    // none. No part is added if both are empty.
    if (const auto& rewards = mail().item.empty() ? report.item : mail().item; !rewards.empty())
        parts.push_back(spoils(rewards, g_tr(boss && report.won ? "killBossAward" : "battleAward")));
    // Advice is for a lost fight with an ordinary monster, not with a boss.
    if (!report.won && !boss) {
        Node& advice = *parts.emplace_back(stage::loadLayout("mail_monster_advice"));
        if (monster)
            write(advice, "hint", g_tr("monsterFailTips", {{"lv", monster->level}, {"name", g_tr(monster->name)}}));
        actOn(advice.get("btn_power"), [this] {
            PowerView::open();
            window_.close();
        });
    }
    add(reportRows::stack(parts, 2));
}
