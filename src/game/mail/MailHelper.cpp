/*
 * Answers questions about mails and prepares their texts, icons, map links and sharing for the
 * mail windows. Most functions work from their arguments and the game's tables alone; what must be
 * remembered lies in m, separately for each player. isAttackedWhenOffline fills the list that
 * getOfflineAttackedMails returns, so it has to be called first. share asks canMailShared and
 * later records the time through setMailSharedTime, and that record is what holds back the next
 * attempt.
 */
#include "game/mail/MailHelper.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/chat.h"
#include "doors/frame.h"
#include "game/mail/MailBaseLayer.h"
#include "game/mail/battleReport.h"
#include "host/clock.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"
#include "state/perPlayer.h"

namespace MailHelper {
namespace {

struct State {
    std::vector<Mail> offlineAttacked;
    // From the id of a mail to the server time, in seconds, when it was last shared.
    std::map<long long, long long> sharedAt;
};
constinit PerPlayer<State> m;

// The type comes from the first argument alone; type_identity_t keeps the list out of the
// deduction. Its elements are converted, so a long long can be compared with constants of another
// integer type.
template <class T>
bool among(T value, std::initializer_list<std::type_identity_t<T>> values) {
    return std::ranges::count(values, value) > 0;
}

}  // namespace

// ---- what kind of mail it is

bool isKindOfAtk(MailType mailType) {
    using enum MailType;
    return among(mailType, {AtkCityWin, AtkCityLost, AtkArmyWin, AtkArmyLost, AtkNpcWin, AtkNpcLost, CrossAtkCityWin,
                            CrossAtkCityLost, CrossAtkArmyWin, CrossAtkArmyLost, CrossAtkDoor, CrossAtkBase,
                            CityBattleAtkCityWin, CityBattleAtkCityLost, CityBattleAtkArmyWin, CityBattleAtkArmyLost,
                            CityBattleAtkDoor, CityBattleAtkBase});
}

bool isWin(const Mail& mail) {
    using enum MailType;
    // A result in the data outranks the type of the mail. A missing value or an empty text says
    // nothing, and then the type decides.
    if (const Value win = mail.data["win"]; win && !(win.isText() && win.text().empty())) return win.truth();
    return among(mail.type, {AtkCityWin, DefenceCityWin, AtkArmyWin, DefenceArmyWin, AtkNpcWin, AtkBossWin,
                             CrossAtkCityWin, CrossDefCityWin, CrossAtkArmyWin, CrossDefArmyWin, CrossAtkDoor,
                             CrossAtkBase, CityBattleAtkCityWin, CityBattleDefCityWin, CityBattleAtkArmyWin,
                             CityBattleDefArmyWin, CityBattleAtkDoor, CityBattleAtkBase});
}

bool isCrossFight(const Mail& mail) {
    // Uses the battle's type from the data, not the mail's own type.
    return among(mail.data["type"].integer(), {BattleSubType::AtkCity, BattleSubType::AtkArmy}) ||
           isAtkDoorAndBase(mail);
}

bool isAtkDoorAndBase(const Mail& mail) {
    return among(mail.data["type"].integer(), {BattleSubType::AtkDoor, BattleSubType::AtkBase});
}

// Unread mails count as well as read ones, because the flag rises to taken once the items are
// collected.
bool hasUnclaimedItems(const Mail& mail) { return !mail.item.empty() && mail.read_flag < ReadFlag::taken; }

bool isShownWhole(int category) { return among(category, {viewType::CollectionReport, viewType::MonsterReport}); }

Entries getDataByBatKind(Entries data, BattleFilter kindType) {
    if (kindType != BattleFilter::all)
        std::erase_if(data, [&](const MailEntryPtr& entry) {
            // Removes entries whose kind differs from the wanted one. Whatever isKindOfAtk doesn't
            // list counts as defence. The entries came by value, so the caller's list keeps its
            // length.
            return isKindOfAtk(entry->mail.type) != (kindType == BattleFilter::attack);
        });
    return data;
}

bool isAttackedWhenOffline() {
    // Starts afresh, so repeated calls don't collect the same mails twice. References from
    // getOfflineAttackedMails see the new content.
    m->offlineAttacked.clear();
    for (const MailEntryPtr& entry : g_MailMode->getListData(viewType::BattleReport))
        if (entry->mail.read_flag == ReadFlag::unread &&
            among(entry->mail.type, {MailType::DefenceCityWin, MailType::DefenceCityLost}))
            m->offlineAttacked.push_back(entry->mail);
    return !m->offlineAttacked.empty();
}

const std::vector<Mail>& getOfflineAttackedMails() { return m->offlineAttacked; }

// ---- texts

std::string getTrimedTitle(std::string_view text, double fontSize, double maxWidth, std::string_view suffix) {
    std::u32string kept;
    double width = 0;
    // Only the first line of the text is considered.
    for (const char32_t letter : stage::decode(text.substr(0, text.find('\n')))) {
        // An estimate without measuring: ASCII letters are half as wide as the font size, all
        // others as wide as it. With size 20 and a limit of 50, "abcdef" reaches 50 at the fifth
        // letter and becomes "abcd...". The suffix isn't counted, so callers must leave room for
        // it.
        width += letter < 0x80 ? fontSize / 2 : fontSize;
        if (width >= maxWidth) return stage::encode(kept).append(suffix);
        kept += letter;
    }
    return stage::encode(kept);
}

std::string getTrimedSpace(std::string_view text) {
    // For a text of nothing but blanks the search gives npos. The minimum turns it into the
    // length, where substr returns an empty text instead of throwing.
    return std::string(text.substr(std::min(text.find_first_not_of(' '), text.size())));
}

std::optional<std::vector<std::string>> getRecvNames(std::string_view text) {
    std::vector<std::string> names;
    // The loop runs at least once, so an empty text yields one empty name and is refused. "a; b;"
    // gives "a", leaves " b;", gives "b" and ends, as the last semicolon leaves nothing behind.
    do {
        const std::size_t end = std::min(text.find(';'), text.size());
        const std::string& name = names.emplace_back(getTrimedSpace(text.substr(0, end)));
        // One bad name spoils the whole list. "a;;b" has an empty name, and "a ;b" has a blank
        // after the first, since only leading blanks are removed.
        if (name.empty() || name.find_first_of(" \n") != name.npos) return {};
        text.remove_prefix(std::min(end + 1, text.size()));
    } while (!text.empty());
    return names;
}

std::string getGatherInfoStr(const Mail& mail) {
    if (mail.type != MailType::AllianceGather) return {};
    const std::string leader = mail.data["from_player_name"].text();
    const Value target = mail.data["target_info"];
    const std::string type = target["type"].text(), guild = target["guild_name"].text();
    const data::Map_Element* element = g_data->map_element.find(target["element_id"].as<int>());

    // The cases are tried in order, and all that need the element check it first. A player N of
    // guild G at 12, 34 gives "(G)N(X:12,Y:34)". For an unknown kind of target or a missing
    // element, the leader's name is returned alone.
    std::string info;
    if (type == "attackPlayer")
        info = withGuild(guild, target["nick"].text());
    else if (element && type == "attackBoss")
        info = g_tr("levelNum", {{"lv", element->level}}) + g_tr(element->name);
    else if (element && type == "attackBase")
        info = withGuild(guild, g_tr(element->name));
    else if (element && type == "attackTown")
        info = g_tr(element->name);
    else
        return leader;
    info += "(X:" + target["to_x"].text() + ",Y:" + target["to_y"].text() + ")";
    return g_tr("mailGatherInfo", {{"name", leader}, {"info", info}});
}

std::string timeText(long long time) {
    // About 68.7 billion seconds, which ends in the year 4147. Negative times become 0.
    constexpr long long farthest = 1LL << 36;  // keeps wrong values within the calendar
    time = std::clamp(time, 0LL, farthest);
    // The zone is asked for the time of the mail, not for now, so a date in summer keeps its
    // summer offset when read in winter. Adding the offset first makes the UTC fields show local
    // time: 0 with 60 minutes gives 1970-1-1 01:00:00.
    const Clock::Fields at = g_clock->utcFields(time + host::clock::zoneMinutes(time) * 60LL);
    return localization::fill("%d-%d-%d %02d:%02d:%02d", {at.year, at.month, at.day, at.hour, at.minute, at.second});
}

std::string withGuild(const std::string& shortName, const std::string& name) {
    return shortName.empty() ? name : "(" + shortName + ")" + name;
}

std::string elementName(long long elementId) {
    const data::Map_Element* element = g_data->map_element.find(elementId);
    return element ? g_tr(element->name) : "";
}

// ---- looks

void setImgGray(Node& image, bool isGray) { image.setShader(isGray ? stage::greyShader : "", true); }

void loadGeneralSoldierIcon(Node& target, int dropType, int configId, std::optional<int> starLevel) {
    constexpr int noGeneral = 1020112;
    const bool general = dropType == Consts::DropType::General;
    target.removeChildren();
    // Ids up to 1 stand for an empty place. A general's place then gets a picture of its own, a
    // soldier's stays empty.
    if (configId <= 1) {
        if (general) loadResIcon(target, noGeneral);
        return;
    }
    DropItemView* icon = showIcon(target, {dropType, configId, 1}, {.count = false, .tip = false});
    if (general && starLevel) icon->showGeneralServerStarLv(*starLevel);
}

void loadResIcon(Node& target, int sprite) {
    constexpr int frame = 1010007;
    target.removeChildren();
    // The frame is added second so that it lies over the picture. A sprite of 0 leaves just the
    // frame.
    for (const int picture : {sprite, frame})
        if (picture) target.make<Image>(resManager::getResPath(picture))->setSize(target.size());
}

void loadElementIcon(Node& target, long long elementId) {
    if (const data::Map_Element* element = g_data->map_element.find(elementId)) loadResIcon(target, element->img_mail);
}

void loadSenderIcon(Node& target, const Mail& message) {
    constexpr int nobody = 1020143;
    // Three cases: no avatar leaves the target as it is, an avatar of 0 shows the picture for
    // nobody, and any other number is loaded.
    if (const auto avatar = message.from_player_avatar) loadPlayerIcon(target, *avatar ? *avatar : nobody);
}

void showSoldierAttrTips(Node& button, int soldierId, std::optional<double> attack, std::optional<double> defence,
                         std::optional<double> life) {
    const data::Soldier* soldier = g_data->soldier.find(soldierId);
    // All three values are needed; otherwise the button gets no tip at all.
    if (!soldier || !attack || !defence || !life) return;
    const auto line = [](const char* key, int base, double value) {
        // The tip shows the table's base value and what the report has above it: a base of 100 and
        // a value of 125 give 100 and +25. A bonus of 0 or less isn't shown.
        const long long bonus = battleReport::whole(value - base);
        return g_tr(key) + "：" + gameTools::groupedCount(base) +
               (bonus > 0 ? "|<#22,155,209#> +" + gameTools::groupedCount(bonus) + "|" : "");
    };
    const std::string lineBreak = "|<#\n#>|";
    g_itemTips->tipStr(button, g_tr(soldier->soldier_name) + g_tr("attribute"),
                       line("armyattack", soldier->attack, *attack) + lineBreak +
                           line("armydefense", soldier->defense, *defence) + lineBreak +
                           line("armylife", soldier->life, *life));
}

// ---- places

void jumpTo(int x, int y) {
    if (among(changeMapScene::getCurrentMapStatus(), {m_MapEnum::guildwar, m_MapEnum::citybattle}))
        return toast("cannotQuickJumpWhenBattle");
    changeMapScene::gotoWorld_BigTileIndex(x, y);
    MailBaseLayer::closeIfOpen();
}

void addUnderLineForLabel(Label& label, std::optional<int> x, std::optional<int> y, bool disableJump) {
    // Without both coordinates the label is emptied and gets no link.
    if (!x || !y) return label.setText("");
    linkToTile(label, localization::fill("(x:%d y:%d)", {*x, *y}), *x, *y, disableJump);
}

void linkToTile(Label& label, const std::string& text, int x, int y, bool disableJump) {
    stage::TextStyle style = label.style();
    style.underline = !disableJump;
    label.setStyle(style);
    label.setText(text);
    // Keeps copies of the coordinates, since the tap comes after this call has ended.
    if (!disableJump) Bound::actOn(label, [x, y] { jumpTo(x, y); });
}

int getTowerLevel() {
    constexpr int watchtower = 12;
    const auto tower = g_PlayerBuildMode->FindBuild_OriginID(watchtower);
    // Level 0 means that the player has no such building.
    return tower ? tower->build_level : 0;
}

// ---- sharing

void setMailSharedTime(long long mailId, long long time) { m->sharedAt[mailId] = time; }

bool canMailShared(long long mailId) {
    constexpr int pause = 60;
    // A mail not shared before gets a time of 0 from the map, which is long enough ago. One shared
    // at 1000 is held back until 1059 and allowed from 1060 on.
    if (g_clock->getCurServerTime() - m->sharedAt[mailId] >= pause) return true;
    toast("chat_share_frequent");
    return false;
}

void share(const Mail& report) {
    if (!canMailShared(report.id)) return;
    // The time is recorded when the callback runs, not at the tap. The id is copied, because the
    // report may be gone by then.
    ChatMode::shareMailToGuild(report, false, [id = report.id] { setMailSharedTime(id, g_clock->getCurServerTime()); });
}

}  // namespace MailHelper
