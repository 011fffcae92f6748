/*
 * Builds one row of the chat window from a ChatItem, and one row of the blacklist. The constructor
 * picks the form: a guild announcement becomes a plain notice, another announcement a system
 * bubble, and the rest a heading with a text or voice bubble. Each bubble is measured first and
 * then passed to fitBubble, which also makes the row grow. The row shares its item with the rest
 * of the chat, and the state of a voice message is kept in that item, so showSendState has to look
 * for changes.
 */
#include "game/chat/ChatRow.h"

#include <cstdio>

#include "core/Consts.h"
#include "core/audioRecorderHelper.h"
#include "core/clock.h"
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "game/chat/ChatMode.h"
#include "host/clock.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "kit/icons.h"
#include "kit/playerIcon.h"
#include "kit/richText.h"
#include "state/PlayerMode.h"

namespace {

constexpr double region = 600, margin = 14, leastBubble = 48;  // the text's width at most, and what lies around it
constexpr std::string_view digits = "0123456789";

// Finds the first place where that name stands before a digit, because the name of a place may contain "x=", too.
std::size_t findNumbered(std::string_view text, std::string_view name) {
    // A hit counts only if the first digit after it follows directly. In "Max=:x=12" the "x=" at 2
    // fails, since the first digit stands at 7 and not at 4; the one at 5 fits. Without such a
    // place the result is npos.
    std::size_t at = text.find(name);
    while (at != text.npos && text.find_first_of(digits, at) != at + name.size()) at = text.find(name, at + 1);
    return at;
}

std::string_view digitsAfter(std::string_view text, std::string_view name) {
    const std::size_t at = findNumbered(text, name);
    if (at == text.npos) return {};
    text.remove_prefix(at + name.size());
    // Yields "12" for "x=12,y=34". When the digits reach the end of the text, the search gives
    // npos and substr takes all that is left.
    return text.substr(0, text.find_first_not_of(digits));
}

std::optional<Tile> tileIn(std::string_view text) {
    constexpr int last = 1235;
    const auto x = data::toInteger(digitsAfter(text, "x=")), y = data::toInteger(digitsAfter(text, "y="));
    // Coordinates run from 0 to 1235, both included; digitsAfter lets no sign through, so there is
    // no lower check. A missing number or one like 1236 gives no tile, and a tap on such a message
    // then does nothing.
    if (!x || !y || *x > last || *y > last) return {};
    return Tile{static_cast<int>(*x), static_cast<int>(*y)};
}

std::string timeText(long long time) {
    constexpr long long farthest = 1LL << 36;  // keeps wrong values within the calendar
    time = std::clamp(time, 0LL, farthest);
    // Adds the offset of the local zone at that time and reads the sum as UTC, which gives local
    // fields: an offset of 120 minutes adds 7200 seconds.
    const Clock::Fields at = g_clock->utcFields(time + host::clock::zoneMinutes(time) * 60LL);
    char text[64];
    std::snprintf(text, sizeof text, "%d-%d %02d:%02d", at.month, at.day, at.hour, at.minute);
    return text;
}

std::string tagOf(const ChatItem& item) {
    const auto& me = g_PlayerMode->held();
    // In a city battle the camp comes with the message. On the camp channel the reader's own camp
    // is used, and elsewhere 0, which shows no camp.
    const int camp = item.type == ChatType::CityBattle   ? item.memo.camp_id
                     : item.type == ChatType::Camp && me ? me->camp_id
                                                         : 0;
    // Only camps 1 to 3 have a name; other values are left out rather than looked up.
    std::string tag = camp >= 1 && camp <= 3 ? "【" + g_tr("city_battle_camp" + std::to_string(camp)) + "】" : "";
    if (item.server_id) tag += " S" + std::to_string(*item.server_id) + " ";
    return tag + item.guild_short_name;
}

std::string titleOf(const ChatItem& item) {
    const int title = item.user_title ? data::battleTitle(*item.user_title) : 0;
    return title ? g_tr(title) : "";
}

// The thing that an announcement is about, if the tables know it.
std::optional<data::DropTriple> subjectOf(const Value& it) {
    namespace Drop = Consts::DropType;
    // Turns a table row into a drop of one piece, or into nothing when the table lacks the id.
    const auto known = [](const auto* row, int type) {
        return row ? std::optional(data::DropTriple{type, row->id, 1}) : std::nullopt;
    };
    switch (it["type"].integer()) {
        case ChatNews::recruited:
        case ChatNews::turnedGod:
            // The general's row is found by its id times 100 plus 1, so general 12 is looked up as
            // 1201. The LL keeps the product from overflowing an int.
            return known(g_data->general.find(it["general_id"].as<int>() * 100LL + 1), Drop::General);
        case ChatNews::advanced:
            return known(g_data->equipment.find(it["equipment_id"].integer()), Drop::Equipment);
        case ChatNews::won:
            return known(g_data->item.find(it["item_id"].integer()), Drop::Props);
    }
    return {};
}

}  // namespace

// own_ is worked out from item_, because the parameter has been moved from by then; item_ must
// therefore stay declared before own_.
ChatRow::ChatRow(ChatItemPtr item, const Taps& taps)
    : item_(std::move(item)), own_(g_PlayerMode->held() && g_PlayerMode->held()->id == item_->player_id) {
    const auto announced = ChatMode::getSysInfo(*item_);
    // Guild announcements get no bubble, time or heading, so this branch comes before the layout
    // with those parts is loaded.
    if (announced && item_->type == ChatType::Guild) {
        showNotice(*announced);
        return;
    }
    LoadUI(own_ ? "chat_list2" : "chat_list1");
    setText("time", timeText(item_->time));
    if (announced) {
        initSysContent(*announced);
        return;
    }
    showHeading();
    // The head reacts only for other players, and not on the camp channel.
    if (!own_ && item_->type != ChatType::Camp) actOn("head", [this, tapped = taps.sender] { tapped(item_); });
    item_->paraData ? showVoice() : showText(taps);
}

void ChatRow::showNotice(const std::string& text) {
    Node& layout = LoadUI("chat_list3");
    Label& label = ui<Label>("text");
    // The plain text is set first, because the label's lines and size are needed before the rich
    // text is made from it.
    label.setText(gameTools::plainText(text));
    // The layout has room for one line, so only the further lines count: three lines with a height
    // of 60 give 60 * 2 / 3 + 6 = 46.
    const double extra = label.lines() > 1 ? label.textSize().height * (label.lines() - 1) / label.lines() + 6 : 0;
    for (Node* node : {static_cast<Node*>(this), &layout, &ui("ground")})
        node->setSize({node->width(), node->height() + extra});
    label.setPosition(width() / 2, height() / 2);
    gameTools::createRichText(label, text);
}

void ChatRow::showHeading() {
    loadPlayerIcon(ui("head"), item_->avatar_id);
    double x = 0;
    const std::pair<const char*, std::string> parts[] = {
        {"tag", tagOf(*item_)}, {"nick", item_->nick}, {"user_title", titleOf(*item_)}};
    // Sets the parts side by side with a gap of 8. An empty part takes neither width nor gap, so
    // the next one moves up to its place.
    for (const auto& [name, text] : parts) {
        constexpr std::size_t mostBytes = 60;
        Label& label = ui<Label>(name);
        label.setText(ChatMode::oneLine(std::string_view(text).substr(0, mostBytes)));
        label.setPosition(x, label.position().y);
        x += text.empty() ? 0 : label.textSize().width + 8;
    }
    Node& names = ui("names");
    // Own messages are aligned to the right, so the group moves left by its width without the last
    // gap. Parts of 50 and 40 give x = 106 and a shift of 98, which is 50 + 8 + 40.
    if (own_) names.setPosition(names.position().x - x + 8, names.position().y);
}

// The bubble takes the size of its content, and the row grows with it.
void ChatRow::fitBubble(Size inside) {
    // A content height of 30 gives 30 + 21 = 51 and an `extra` of 3; one of 20 would give 41 and
    // is raised to 48, with no `extra`. The row and "top" are changed relative to their present
    // values, so this may run only once for a row.
    const double height = std::max(inside.height + margin * 1.5, leastBubble), extra = height - leastBubble;
    Node& bubble = ui("bubble");
    bubble.setSize({inside.width + 2 * margin, height});
    ui("inside").setSize(inside);
    ui("inside").setPosition(margin, (height - inside.height) / 2);
    ui("top").setPosition(ui("top").position() + Vec2{0, extra});
    // The sign beside the bubble stands on its free side: left of it for own messages, right of it
    // for others.
    ui("beside").setPosition(own_ ? -28 : bubble.width() + 28, height / 2);
    setSize({width(), this->height() + extra});
}

void ChatRow::initSysContent(const std::string& text) {
    constexpr int systemAvatar = 1020091;
    constexpr double iconSide = 64, iconRoom = 120, iconGap = 15;
    setText("tag", g_tr("chat_sys_info"));
    // Keeps the system tag of an own row aligned to the right, as showHeading does with its parts.
    if (own_) ui("names").setPosition(ui("names").position() - Vec2{ui<Label>("tag").textSize().width, 0});
    auto* avatar = ui("head").make<Image>(resManager::getResPath(systemAvatar));
    avatar->setSize(ui("head").size());

    const auto subject = subjectOf(item_->data);
    const long long kind = item_->data["type"].integer();
    // The text is shown only when its subject is known or its kind is one of these three;
    // otherwise the label stays empty.
    const bool shown =
        subject || kind == ChatNews::bossKilled || kind == ChatNews::treasureDrawn || kind == ChatNews::recruited;
    Label& label = ui<Label>("text");
    // With an icon the text may be 480 wide instead of 600, so that both fit into the bubble.
    label.setSize({region - (subject ? iconRoom : 0), 0});
    label.setText(shown ? gameTools::plainText(text) : "");
    const Size words = label.textSize();
    // Words of 200 by 30 with an icon need 200 + 15 + 64 = 279 by 64; the label then stands at (64
    // - 30) / 2 = 17.
    const Size inside{words.width + (subject ? iconGap + iconSide : 0), std::max(words.height, subject ? iconSide : 0)};
    label.setPosition(0, (inside.height - words.height) / 2);
    if (shown) gameTools::createRichText(label, text);
    fitBubble(inside);
    if (!subject) return;
    auto* place = ui("inside").make<Panel>(Size{iconSide, iconSide});
    place->setPosition(words.width + iconGap, (inside.height - iconSide) / 2);
    showIcon(*place, *subject, {.count = false});
}

// Shows a written message, which can also be a link: to a place if a guild message contains both
// numbered coordinates, or to a shared report. A text with coordinates counts as a place even if
// its data says report.
void ChatRow::showText(const Taps& taps) {
    std::string text = ChatMode::oneLine(item_->content);
    const bool isPosition =
        item_->type == ChatType::Guild && !digitsAfter(text, "x=").empty() && !digitsAfter(text, "y=").empty();
    const bool isReport = !isPosition && item_->data["type"].integer() == ChatNews::sharedReport;
    const Value reference = isReport ? item_->data["userData"] : Value();
    // Puts the coordinates on a line of their own: "Fort:x=12,y=34" breaks before "x=". oneLine
    // has removed all line breaks before, so this is the only one, and the underline below relies
    // on that to find where the link starts.
    if (isPosition) text.insert(findNumbered(text, "x="), "\n");

    Label& label = ui<Label>("text");
    label.setSize({region, 0});
    label.setText(text);
    const Size words = label.textSize();
    fitBubble(words);
    ui("share").setVisible(isPosition || isReport);
    // A report without a proper reference still shows the share sign, but gets neither the link
    // colour nor a tap.
    if (!isPosition && !reference.isObject()) return;

    label.setColor({0, 183, 255});
    // For a place only the second line is underlined, so its width is measured with a separate
    // label of the same style. For a report the whole text counts, and the minimum below limits
    // the line to the width of the words.
    const double underlined =
        isPosition ? Label(text.substr(text.find('\n') + 1), label.style()).textSize().width : region;
    ui("underline").setSize({std::min(underlined, words.width), 2});
    ui("underline").setVisible(true);
    // Holds copies of all it needs, since it runs long after this method has returned.
    const auto follow = [taps, isPosition, reference, tile = tileIn(text)] {
        if (!isPosition) return taps.report(reference);
        if (tile) taps.position(*tile);
    };
    actOn("bubble", follow, ::Taps::silent);
}

void ChatRow::showVoice() {
    ui("Panel_voice").setVisible(true);
    setText("seconds", std::to_string(item_->paraData->voiceTime) + "\"");
    fitBubble(ui("Panel_voice").size());
    const auto sendAgain = [this] {
        // Writes to the item and not to the row, so the answer may come when this row is gone.
        const auto result = [](int flag, const ChatItemPtr& sent) { sent->send_flag = flag; };
        // If there is nothing to send, the flag stays as it was and the sign for failure remains,
        // ready for another tap.
        if (ChatMode::sendVoiceMsg(item_, result)) item_->send_flag = SendFlag::Waiting;
        showSendState();
    };
    actOn(
        "bubble", [this] { playVoice(); }, ::Taps::silent);
    actOn("failed", sendAgain, ::Taps::silent);
    showSendState();
    // Only the item knows its state, because other windows can send messages, too.
    if (own_) every(0.1, [this] { showSendState(); });
}

void ChatRow::showSendState() {
    // Remembers the new flag and compares it with the former one, so the frequent calls change
    // nothing unless the state did. shownFlag_ starts as Success, which means that a delivered
    // message needs no sign at all.
    if (std::exchange(shownFlag_, item_->send_flag) == item_->send_flag) return;
    // Clearing comes first, because each change away from Waiting has to take the animation off.
    ui("waiting").removeChildren();
    ui("failed").setVisible(shownFlag_ == SendFlag::Fail);
    if (shownFlag_ == SendFlag::Waiting)
        ui("waiting").add(gameTools::LoadVelaAni("Effect_YuYinLoading"))->play("Animation1");
}

void ChatRow::playVoice() {
    if (!audioRecorderHelper::isAudioRecordSupport()) return toast("record_not_support");
    const auto waves = gameTools::LoadVelaAni("Effect_YuYinBoFang");
    Node& icon = ui("speaker");
    icon.parent()->add(waves);
    // Puts the row back to rest: the speaker icon returns and the waves go. It serves for the end
    // of the playback and also for a start that fails.
    const std::function<void()> ended = waves->bound([&icon, waves = waves.get()] {
        icon.setVisible(true);
        waves->remove();
    });
    if (!ChatMode::playVoice(item_->paraData->filename, ended)) return ended();
    // If `ended` has already run, the waves have no parent any more, and the icon must stay
    // visible; hiding it without this check would leave the bubble without either.
    icon.setVisible(!waves->parent());  // the playback may have failed already
    waves->setPosition(icon.position());
    waves->play(own_ ? "Animation2" : "Animation1");
}

BlackNameListItem::BlackNameListItem(const BlackListEntry& entry) : playerId(entry.black_player_id) {
    LoadUI("chat_Black_list");
    loadPlayerIcon(ui("head"), entry.black_avatar_id);
    Label& level = ui<Label>("level");
    level.setText("Lv." + std::to_string(entry.black_level));
    setText("nick", entry.black_nick);
    // The nick follows the level, whose width depends on its digits, so the level's text must be
    // set before this.
    ui("nick").setPosition(level.position() + Vec2{level.textSize().width + 5, 0});
}
