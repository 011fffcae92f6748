/*
 * Turns the facts in a mail's data into the words and pictures shown for it. A category selects
 * the builder for a row in summary and showPortrait, and the mail's type then selects the text
 * keys and the fields to read. Rows and opened mails share their sources: system mails go through
 * systemNotice, and alliance rows take most of their words from allianceLetter, so a changed case
 * there shows in both places. Names of camps, cities, jobs and ranks come from the tables in
 * g_data, with a fallback for an id that has no row. Nothing is kept between calls.
 */
#include "game/mail/mailWords.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/mail/MailHelper.h"
#include "game/mail/spyReport.h"
#include "state/format.h"

namespace mailWords {
namespace {

using enum MailType;
using MailHelper::withGuild;

std::string named(const char* key, const std::string& name) { return g_tr(key, {{"name", name}}); }
std::string sentBy(const std::string& name) { return g_tr("mailSender") + name; }

// The text whose id is in a column of a table's row.
template <class Table, class Row>
std::string textOf(const Table& table, const Value& id, int Row::*column, const char* otherwise = "") {
    // Row is deduced from the member pointer, and the column it names holds a text id, not a text.
    // An id without a row gives the fallback, so callers needn't check.
    const Row* row = table.find(id.integer());
    return row ? g_tr(row->*column) : otherwise;
}

std::string campName(const Value& id) {
    return textOf(g_data->country_camp_list, id, &data::Country_camp_list::camp_name, "X");
}

// ---- system mails

struct Notice {
    std::string title, text;
    std::string sender{};  // empty for the system
    bool titled = false;   // whether the title stands in the sender's line
};

// The flag matters to systemLetter alone, which then puts the title where the sender would stand.
// summary uses the title either way.
Notice titled(std::string title, std::string text) { return {std::move(title), std::move(text), "", true}; }

// Without a rank the text comes from unranked, or from the title's own key when the caller gives
// none. The best three lords follow in both cases, each on a line of its own.
Notice rankGift(const Value& facts, const char* title, const char* ranked, const char* unranked = nullptr) {
    std::string text =
        facts.has("rank") ? g_tr(ranked, {{"num", facts["rank"].text()}}) : g_tr(unranked ? unranked : title);
    const Value top = facts["top3"];
    // The places arrive as a list counted from 0 or as an object with the keys "1" to "3". So
    // place 2 is read from at(1) or from top["2"]. A place without a lord adds no line.
    for (int place = 1; place <= 3; ++place)
        if (const Value lord = top.isList() ? top.at(place - 1) : top[std::to_string(place)])
            text += "\n" + g_tr("top_" + std::to_string(place)) +
                    withGuild(lord["guild_short"].text(), lord["nick"].text());
    return {g_tr(title), text};
}

// Without a score there is no number to put into the sentence, so the title serves as the text
// too.
Notice scoreGift(const Value& score, const char* title, const char* scored) {
    return {g_tr(title), score ? g_tr(scored, {{"num", gameTools::groupedCount(score.integer())}}) : g_tr(title)};
}

Notice appointment(const Mail& mail) {
    constexpr int office = 1;
    const data::King_appoint* job = g_data->king_appoint.find(mail.data["target_player_job"].integer());
    // A job that isn't in the table gives an empty notice: the row has no title and the letter no
    // text, but the sender's line still names the system.
    if (!job) return {};
    // Type 1 selects the words of a promotion, and every other type those of a demotion.
    const bool raised = job->type == office;
    return {g_tr(raised ? "promoteNotice" : "demotionNotice"),
            g_tr(raised ? "promoteTips" : "demotionTips",
                 {{"name", withGuild(mail.from_guild_short, mail.data["target_player_nick"].text())},
                  {"job", g_tr(job->position_name)}})};
}

Notice activityAhead(const Value& facts) {
    constexpr int timedMatch = 1002, allianceMission = 1003;
    const auto tell = [](const std::string& name, const std::string& kind) {
        return g_tr("activityWillOpen", {{"name", name}, {"subName", kind}});
    };
    const long long activity = facts["activity_id"].integer();
    // Only these two activities have a title and a kind of their own. The rest get the common
    // sentence with both names empty, and no title.
    if (activity != timedMatch && activity != allianceMission) return {"", tell("", "")};
    const bool timed = activity == timedMatch;
    // The key ends in the sub id: activity 1002 with sub id 3 gives "limitedMatchTypeName3". It is
    // looked up with g_tr_original, whose result may be absent, so a kind without a text leaves
    // its place in the sentence empty.
    const std::string kind = (timed ? "limitedMatchTypeName" : "allianceType") + facts["activity_sub_id"].text();
    return titled(g_tr(timed ? "limitActWillOpen" : "allianceActWillOpen"),
                  tell(g_tr(timed ? "limitedMatchTitle" : "allianceTask"), g_tr_original(kind).value_or("")));
}

Notice guardAward(const Value& facts) {
    const auto& titles = g_data->country_battle_title;
    // Searches by the rank column, as the rank in the mail isn't used as a row id here. A rank
    // without a row leaves the title's name empty.
    const auto title = std::ranges::find(titles, facts["rank"].integer(), &data::Country_battle_title::rank);
    return titled(g_tr("mailYinlinjunAwardTitle", {{"country", campName(facts["camp_id"])}}),
                  g_tr("mailYinlinjunAwardDesc", {{"count", gameTools::groupedCount(facts["score"].integer())},
                                                  {"name", title == titles.end() ? "" : g_tr(title->title_name)}}));
}

// The one place where a system mail's type becomes words. summary takes only the title from it and
// systemLetter the rest, so each case has to fill both title and text.
Notice systemNotice(const Mail& mail) {
    const Value& facts = mail.data;
    const bool won = facts["is_win"].integer() > 0;
    // Looked up for every type, though few cases use it. A city without a row gives an empty name.
    const std::string city = textOf(g_data->country_city_map, facts["city_id"], &data::Country_city_map::ctiy_name);
    // Their text keys have a common stem with "Title" and another ending.
    const auto stem = [](const std::string& key, const char* ending, const localization::Params& params = {}) {
        // With the key "mailCityBattleToken" and the ending "Desc" this reads
        // "mailCityBattleTokenTitle" and "mailCityBattleTokenDesc". With an empty ending the
        // text's key is the stem itself. Both texts get the same parameters.
        return titled(g_tr(key + "Title", params), g_tr(key + ending, params));
    };
    switch (mail.type) {
        case KingWarGift:
            // The king is also the sender, so the opened letter names him instead of the system.
            return {g_tr("kingGift"), named("kingGiftDesc", facts["kingName"].text()), facts["kingName"].text()};
        case PowerLostCompensation:
            return {g_tr(facts["text"].text("powerLostCompensition")), g_tr("llimitRankTips6")};
        case LimitRankGift:
            return rankGift(facts, "limitRankGift", "llimitRankTips1");
        case LimitTotalRankGift:
            return rankGift(facts, "limitTotalRankGift", "llimitRankTips2");
        case LimitRankKingFight:
            // Unlike the other rank gifts, this one has a separate text for a player without a
            // rank.
            return rankGift(facts, "kingFightRankGift", "llimitRankTips8", "limitTotalRankGift");
        case GuildMissionRankGift:
            return rankGift(facts, "guildMissionRankGift", "llimitRankTips3");
        case GuildMissionScoreGift:
            return scoreGift(facts["score"], "guildMissionScoreGift", "llimitRankTips4");
        case LimitScoreGift:
            return scoreGift(facts["step_point"], "limitScoreGift", "llimitRankTips5");
        case FirstJointGuild:
            return {g_tr("firstJoinGuildGift"), g_tr("llimitRankTips7")};
        case HuangJinGift:
            return {g_tr("huangjinGiftTitle"), g_tr("huangjinGiftDesc", {{"count", facts["wave"].integer(1)}})};
        case KingAppoint:
            return appointment(mail);
        case BecomeKing:
            return {g_tr("becomeKingNotice"), named("becomeKingTips", facts["king_nick"].text())};
        case PlayerCreateAcountTip: {
            const data::Email_tips* tip = g_data->email_tips.find(facts["mail_tips_id"].integer());
            // One row of the table holds the ids of both texts. Without it a general title stands
            // over an empty text.
            return tip ? Notice{g_tr(tip->title), g_tr(tip->desc)} : Notice{g_tr("newPlayerTips"), ""};
        }
        case GodGeneralExpItem:
            return {g_tr("godGenExpItemTitle"), g_tr("godGenExpItemDesc")};
        case ActivityWillOpen:
            return activityAhead(facts);
        case GuildMissionGift:
            return stem("allianceMissionGift", "Desc",
                        {{"guild", facts["guildName"].text()}, {"name", facts["LeaderName"].text()}});
        case WuDouRoundGift:
            return titled(g_tr("wudouRoundGift"),
                          g_tr("wudouRoundGiftDesc",
                               {{"rank", textOf(g_data->duel_rank, facts["duel_rank_id"], &data::Duel_rank::rank_name)},
                                {"point", gameTools::groupedCount(facts["score"].integer())}}));
        case CrossRewardJoined:
            // The result is a part of the stem: a win reads "crossJoinedAndWinTitle" for the title
            // and "crossJoinedAndWin" for the text.
            return stem(won ? "crossJoinedAndWin" : "crossJoinedAndLost", "");
        case CrossRewardNotJoined:
            return stem(won ? "crossNotJoinedAndWin" : "crossNotJoinedAndLost", "");
        case CrossUnselected:
            return stem("crossUnselectedNotice", "");
        case CrossLeaderJoinNotice:
            return stem("crossLeaderJoinNotice", "", {{"num", facts["round"].integer(1)}});
        case CityBattleAwardYuLinJun:
            return guardAward(facts);
        case CityBattleAward: {
            // This flag is tested first and decides alone. The side and the result are not looked
            // at then.
            if (facts["in_flag"].integer() == 1) return stem("mailCityDoorBattleAward", "Desc", {{"name", city}});
            const std::string key =
                facts["is_attacker"].integer() > 0 ? "mailCityBattleAtkAward" : "mailCityBattleDefAward";
            // The title is the same for both sides and both results, and only the text differs. A
            // victorious attacker reads "mailCityBattleAtkAwardWin", a beaten defender
            // "mailCityBattleDefAwardLost".
            return titled(named("mailCityBattleAwardTitle", city),
                          g_tr(key + (won ? "Win" : "Lost"), {{"name", city}}));
        }
        case CityBattleTokenAward:
            return stem("mailCityBattleToken", "Desc");
        case CityBattleTaskAward:
            return stem("mailCityBattleTaskAward", "Desc");
        case CityBattleSignFail:
            return stem("mailCityBattleSignFail", "Desc", {{"cityName", city}});
        case CityBattleCampWiner:
            return stem("mailCityBattleCampWiner", "Desc");
        case ArcheryLocalRankAward:
            return stem("mailArcheryLocalRankAward", "Desc", {{"num", facts["rank"].integer()}});
        case ArcheryGlobalRakAward:
            return stem("mailArcheryGlobalRankAward", "Desc", {{"num", facts["rank"].integer()}});
        // Types without words of their own show the message as it came, in the row as well as in
        // the letter. If the player's name is empty, systemLetter puts the system in its place.
        default:
            return {mail.msg, mail.msg, mail.from_player_name};
    }
}

// ---- the other categories

Summary ofConversation(const Mail& mail) {
    // Starts with the sender of the message. Then a single chat replaces this by the name in
    // connect_nick, while a group keeps it and adds its creator on a second line. Without a
    // connect_nick the first form stays.
    std::string sender = mail.from_player_name.empty() ? g_tr("systemMail") : sentBy(mail.from_player_name);
    if (!mail.connect_nick.empty() && mail.type == ChatSingle) sender = named("mailChatMember", mail.connect_nick);
    if (!mail.connect_nick.empty() && mail.type == ChatGroup)
        sender += "\n" + named("mailChatCreater", mail.connect_nick);
    return {sender, mail.msg};
}

// Detected is told apart by the mail's type and takes both lines from spyReport. The other mails
// are told apart by the type inside the report, which is a different field.
Summary ofScouting(const Mail& mail) {
    const auto report = mail.data.as<SpyReportData>();
    if (mail.type == Detected) {
        const auto [heading, sentence] = spyReport::detectedWords(report);
        return {heading, sentence};
    }
    const std::string sender = g_tr("detectSuccess"), element = MailHelper::elementName(report.map_element_id);
    if (report.type == SpyType::Normal) return {sender, named("detect%{name}Info", report.target_player.nick)};
    // These two kinds are described by their position as well. A missing coordinate is shown as 0.
    if (report.type == SpyType::Castle || report.type == SpyType::KingFight)
        return {sender,
                g_tr("resDectetInfo", {{"name", element}, {"x", report.x.value_or(0)}, {"y", report.y.value_or(0)}})};
    // An element without a name gives an empty title instead of a sentence with a gap in it.
    return {sender, element.empty() ? "" : named("detect%{name}Info", element)};
}

// Used by the row and by the letter, which adds the position. Any type but AtkWarning gets the
// words for scouting, so call it for the two warnings only.
std::string warning(const Mail& mail) {
    return named(mail.type == AtkWarning ? "playerAtkMyCastle" : "playerDetectMyCastle",
                 mail.data["playerNick"].text());
}

Summary ofAlliance(const Mail& mail) {
    // Made before the switch because most cases reuse one of its lines. The first group shows the
    // letter's text below the sender, the second its heading.
    const Letter letter = allianceLetter(mail);
    const std::string sender = sentBy(mail.data["from_player"]["nick"].text());
    switch (mail.type) {
        case AllianceInvite:
        case AllianceQuit:
        case AllianceMoveInvite:
            return {sender, letter.text};
        case AllianceApproval:
        case AllianceRankChange:
            return {sender, letter.heading};
        case AllianceGather:
            // This type reads the name from from_player_name, not from the from_player object that
            // sentBy used above.
            return {named("%{name}InviteGather", mail.data["from_player_name"].text()), letter.text};
        case AtkWarning:
        case DetectedWarning:
            return {sentBy(g_tr("system")), warning(mail)};
        // Types that allianceLetter doesn't know end here as well, and both lines of their row are
        // empty.
        default:
            return {letter.heading, letter.text};
    }
}

Letter rankChange(const Value& facts) {
    // The clamp keeps the rank within the five names. A to_rank of 7 becomes 5 and is then read
    // from at(4) in a list, or from the key "5" in an object.
    const int rank = static_cast<int>(std::clamp<long long>(facts["to_rank"].integer(1), 1, 5));
    const Value own = facts["from_guild"]["GuildRankName"];
    std::string rankName = (own.isList() ? own.at(rank - 1) : own[std::to_string(rank)]).text();
    // An alliance may have no name of its own for a rank. Then the common one is used, such as
    // "allianceRankName4" for rank 4.
    if (rankName.empty()) rankName = g_tr("allianceRankName" + std::to_string(rank));
    // Compares the ranks as they came, before the clamp. Going from 3 to 4 is a promotion, as a
    // higher number is a higher rank.
    const bool raised = facts["to_rank"].integer() > facts["from_rank"].integer();
    const localization::Params names{{"name", facts["from_guild"]["name"].text()},
                                     {"name1", facts["from_player"]["nick"].text()},
                                     {"name2", rankName}};
    return {g_tr(raised ? "guild%{name}promoteNotice" : "guild%{name}degrateNotice", names),
            g_tr(raised ? "bePromoted" : "beDegrated", names)};
}

// The first match wins: the avatar field of the mail's type, then a camp, then the sending player,
// then the system picture. The first two tests come early because those mails keep the avatar
// outside from_player.
void showAlliancePortrait(Node& place, const Mail& mail) {
    const Value& facts = mail.data;
    if (mail.type == AllianceGather) return loadPlayerIcon(place, facts["from_player_avatar"].as<int>());
    if (mail.type == AtkWarning || mail.type == DetectedWarning)
        return loadPlayerIcon(place, facts["playerAvatar"].as<int>());
    // Tested for all remaining types and before from_player, so a mail with both shows the camp.
    if (const data::Country_camp_list* camp = g_data->country_camp_list.find(facts["new_camp_id"].integer())) {
        // The picture is added as a child, so an earlier one has to go first or both would lie in
        // the same place.
        place.removeChildren();
        return place.make<Image>(resManager::getResPath(camp->camp_pic))->setSize(place.size());
    }
    if (facts.has("from_player")) return loadPlayerIcon(place, facts["from_player"]["avatar_id"].as<int>());
    MailHelper::loadResIcon(place, MailHelper::systemPicture);
}

}  // namespace

Summary summary(const Mail& mail, int category) {
    if (category == viewType::ChatInfo) return ofConversation(mail);
    if (category == viewType::Alliance) return ofAlliance(mail);
    if (category == viewType::SpyReport) return ofScouting(mail);
    // A row always names the system here, even if the notice has a sender. That name appears only
    // in the opened letter.
    return {sentBy(g_tr("systemMail")), systemNotice(mail).title};
}

Letter systemLetter(const Mail& mail) {
    const Notice notice = systemNotice(mail);
    // A titled notice has an empty sender, and its title takes that line, after the same
    // "mailSender" label. If the chosen text is empty, the system's name is used.
    const std::string& sender = notice.titled ? notice.title : notice.sender;
    return {sentBy(sender.empty() ? g_tr("systemMail") : sender), notice.text};
}

// Each type reads its own fields, and only guild and nick are shared. The result also feeds the
// rows through ofAlliance, so a change to a heading or text here can change the list.
Letter allianceLetter(const Mail& mail) {
    const Value& facts = mail.data;
    const std::string guild = facts["from_guild"]["name"].text(), nick = facts["from_player"]["nick"].text();
    switch (mail.type) {
        case AllianceInvite:
            return {g_tr("invitePlayer") + nick, named("guild%{name}inviteYourJoinIn", guild)};
        case AllianceApproval:
            return {named("guild%{name}refuseNotice", guild),
                    g_tr("guild%{name1}%{name2}refuseYourApply", {{"name1", guild}, {"name2", nick}})};
        case AllianceQuit:
            return {named("guildRemovedNotice", guild), g_tr("remvovedFromGuild", {{"guild", guild}, {"name", nick}})};
        case GuildLeaderImpeach:
            return {g_tr("impeachTitle"), named("leaderImpeach", facts["from_nick"].text())};
        case AllianceChangeCamp: {
            const localization::Params camp{{"country", campName(facts["new_camp_id"])}};
            return {g_tr("chat_country_changed_title", camp), g_tr("chat_country_changed", camp)};
        }
        case AllianceRankChange:
            return rankChange(facts);
        case AllianceGather:
            return {g_tr("gatherPlayer"), MailHelper::getGatherInfoStr(mail)};
        case AllianceMoveInvite:
            // The heading is the inviting player with the short name of the guild. The text is
            // joined from two keys, the invitation and then the position.
            return {
                withGuild(facts["from_player"]["guild_short_name"].text(), nick),
                named("inviteToMoveCity", nick) + g_tr("toPos", {{"x", facts["x"].text()}, {"y", facts["y"].text()}})};
        case AtkWarning:
        case DetectedWarning:
            return {withGuild(facts["guildShort"].text(), facts["guildName"].text()) + " " + facts["playerNick"].text(),
                    warning(mail) + placeText(facts)};
        // An empty letter stands for a type without words. ofAlliance relies on getting one back
        // for any type.
        default:
            return {};
    }
}

std::string placeText(const Value& data) { return "(X:" + data["x"].text() + "  Y:" + data["y"].text() + ")"; }

void showPortrait(Node& place, const Mail& mail, int category) {
    if (category == viewType::ChatInfo) return MailHelper::loadSenderIcon(place, mail);
    if (category == viewType::Alliance) return showAlliancePortrait(place, mail);
    // After this line only scouting reports are left, so the fields below are read for them alone.
    if (category != viewType::SpyReport) return MailHelper::loadResIcon(place, MailHelper::systemPicture);
    // Both cases concern a player and show the avatar of target_player. The other reports show the
    // map element that was scouted.
    if (mail.type == Detected || mail.data["type"].integer() == SpyType::Normal)
        return loadPlayerIcon(place, mail.data["target_player"]["avatar_id"].as<int>());
    MailHelper::loadElementIcon(place, mail.data["map_element_id"].integer());
}

void showLock(Node& button, const Mail& mail) {
    Node& sign = button.get("sign");
    // Grey and an opacity of 130 out of 255, about half, mark a status of 0. Both are set on each
    // call, so a button used again for another mail loses its former look.
    MailHelper::setImgGray(sign, mail.status == 0);
    sign.setOpacity(mail.status == 0 ? 130 : 255);
}

}  // namespace mailWords
