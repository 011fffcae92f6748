/*
 * Shows a conversation as a list of bubbles and lets the player write, add members to a group or
 * leave it. Messages are read through MailHelper, newest first: showOlder puts them on top of the
 * list, showNewer at its end. The ids oldest_ and newest_ are the bounds of what is listed, and
 * each fetch starts from one of them, so they must be moved with every bubble added. A message
 * just sent isn't drawn from the input box; send fetches it with showNewer like any other.
 */
#include "game/mail/MailContentChat.h"

#include <ranges>

#include "core/localization.h"
#include "game/mail/reportRows.h"
#include "kit/PullToRefreshControl.h"
#include "kit/SelectGuildPlayerView.h"
#include "kit/airBox.h"
#include "stage/text_input.h"
#include "state/PlayerMode.h"

namespace {

// Letters have no limit. Nobody types more than this by hand, and a longer text would be laid out in a single frame.
std::string readable(const std::string& text) {
    // A text of exactly 12,000 bytes stays whole; one of 12,001 loses its last byte and gets the
    // dots.
    constexpr std::size_t mostBytes = 12'000;
    return text.size() > mostBytes ? text.substr(0, mostBytes) + "..." : text;
}

NodePtr notice(const std::string& text) {
    constexpr double margin = 100;
    const auto line = std::make_shared<Label>(text, "small");
    // The width is set before the row asks for the label's height, because the height depends on
    // how the text wraps.
    line->setSize({reportRows::width - 2 * margin, 0});
    line->setAlign({0.5, 0.5});
    const auto row = std::make_shared<Node>();
    row->setSize({reportRows::width, line->height()});
    stage::putCorner(*row->add(line), {margin, 0});
    return row;
}

bool isOwn(const Mail& message) {
    const auto lord = g_PlayerMode->GetData();
    // While the player's data isn't there, no message counts as the player's own.
    return lord && message.from_player_id == lord->id;
}

NodePtr bubble(const Mail& message) {
    constexpr double widest = 620;
    // Messages without a sender are plain lines in the middle, with no portrait, name or time.
    if (message.from_player_id == 0) return notice(readable(message.msg));
    const NodePtr row = stage::loadLayout(isOwn(message) ? "mail_chat02" : "mail_chat01");
    MailHelper::loadSenderIcon(row->get("pic"), message);
    // Without an avatar the name stays as the layout has it, just as loadSenderIcon leaves the
    // picture.
    if (message.from_player_avatar) reportRows::write(*row, "name", message.from_player_name);
    reportRows::write(*row, "time", MailHelper::timeText(message.create_time));
    row->get<Panel>("line").arrange();

    Label& text = row->get<Label>("text");
    text.setText(readable(message.msg));
    // Only a text wider than the limit gets a fixed width. A short one keeps its own, so that the
    // bubble can fit closely around it.
    if (text.width() > widest) text.setSize({widest, 0});
    auto& box = row->get<Panel>("bubble");
    // Measured before arrange, which fits the box to the new text. If it grows from 60 to 100, the
    // row becomes 40 higher and each part moves up by 40, which keeps its distance from the upper
    // edge. A smaller box gives a growth of 0, so the row doesn't shrink.
    const double before = box.height();
    box.arrange();
    // The parts hang from the upper edge of the row.
    const double growth = std::max(0.0, box.height() - before);
    row->setSize({row->width(), row->height() + growth});
    for (const NodePtr& part : row->children()) part->setPosition(part->position() + Vec2{0, growth});
    return row;
}

}  // namespace

NodePtr mailContent::chat(MailListItem& row) { return std::make_shared<MailContentChat>(row); }

// The title is the partner's name if the mail is a single chat and the name is known, otherwise a
// general one.
MailContentChat::MailContentChat(MailListItem& row)
    : MailContent(row, "mail_chat",
                  row.mail().type == MailType::ChatSingle && !row.mail().connect_nick.empty() ? row.mail().connect_nick
                                                                                              : g_tr("chatInfo")) {
    for (const char* unused : {"img_label", "img_delete", "text_time"}) ui(unused).setVisible(false);
    ui("img_player").setVisible(mail().type == MailType::ChatGroup);
    actOn("img_player", [this] { pickMembers(); });
    actOn("btn_send", [this] { send(); });
    stage::textInput::keys().on(life(), [this](stage::textInput::Key key) {
        // The key is heard wherever the focus is, so it sends only while the input box is being
        // edited.
        if (key == stage::textInput::Key::enter && ui<EditBox>("Panel_input").editing()) send();
    });
    // The player's message may have arrived. The player may also be typing on, and keys are dropped while the game
    // waits.
    whenCaughtUp([this] {
        // The request has just brought everything newer than newest_, so the handler reads without
        // asking the server again.
        const auto fetched = [this](MailMode::Fetched) { showNewer(false); };
        g_MailMode->RequestData_Async(viewType::ChatInfo, MailMode::newer, newest_, bound(fetched), Busy::quiet);
    });
    // Both bounds are still 0 here. This first call fills the list and sets them.
    showOlder();
    list().content().make<PullToRefreshControl>()->addListner(&list(), [this] { showOlder(); }, {});
}

void MailContentChat::appendNewChat() {
    showNewer(false);
    window().setMailIsRead(&row_);
}

void MailContentChat::showOlder() {
    const std::vector<Mail> messages = MailHelper::GetChatDataByMinId(mail().type, mail().connect_id, oldest_);
    // Each message goes to the top, so 9, 8, 7 end up as 7, 8, 9 from top to bottom. After that
    // oldest_ is 7 and newest_ is 9; on later pages the maximum keeps newest_ where it was.
    for (const Mail& message : messages) {
        list().insert(0, bubble(message));
        oldest_ = message.id;
        newest_ = std::max(newest_, message.id);
    }
    if (!messages.empty()) list().setPlace(list().bottomPlace());
}

void MailContentChat::showNewer(bool askServer) {
    const std::vector<Mail> messages =
        MailHelper::getNewestChatDataByMaxId(mail().type, mail().connect_id, newest_, askServer);
    // Reversed, because these go to the end: 12, 11 are appended as 11, 12, and the last step
    // leaves newest_ at 12.
    for (const Mail& message : messages | std::views::reverse) {
        list().append(bubble(message));
        newest_ = message.id;
        if (isOwn(message)) forgetSaid(message.msg);
    }
    if (!messages.empty()) list().setPlace(list().bottomPlace());
}

// The text stays in the box until it is certain that it has arrived.
void MailContentChat::forgetSaid(const std::string& said) {
    auto& input = ui<EditBox>("Panel_input");
    // Cuts off the part that has arrived and keeps what was typed since: with "Hello" arrived and
    // "Hello all" in the box, " all" remains. If the beginning was changed meanwhile, the box is
    // left alone.
    if (const std::string text = input.text(); text.starts_with(said)) input.setText(text.substr(said.size()));
}

void MailContentChat::send() {
    auto& input = ui<EditBox>("Panel_input");
    if (input.text().empty()) return toast("noContent");
    const int type = mail().type == MailType::ChatGroup ? MailRecipient::group : MailRecipient::partner;
    // On failure the text stays in the box. If the message did arrive, showNewer removes it later
    // through forgetSaid.
    if (!g_vhHttp->ask("Mail/chat", {{"type", type}, {"toPlayer", mail().connect_id}, {"msg", input.text()}})) return;
    input.setText("");
    showNewer(true);
}

void MailContentChat::pickMembers() {
    std::vector<std::string> names;
    for (const GroupMember& member : row_.getData()->groupMembers) names.push_back(member.nick);
    if (names.empty()) return;
    auto* picker = openWindow<SelectGuildPlayerView>();
    picker->initSelectedState(names, false);
    picker->setSaveCallback(bound([this](const std::vector<GuildMember>& chosen) { addMembers(chosen); }));
    picker->setQuitCallback(
        bound([this] { g_msgBox->confirm(g_tr("makeSureQuitMulityChat"), bound([this] { quit(); })); }));
}

void MailContentChat::quit() {
    // The row is deleted only after the server has accepted, or the player would still be in a
    // group that is no longer listed.
    if (g_vhHttp->ask("Mail/groupQuit", {{"groupId", mail().connect_id}})) window().doDeleteMails({&row_});
}

void MailContentChat::addMembers(const std::vector<GuildMember>& chosen) {
    // A reference into the row's entry, so the assignment below also updates what pickMembers
    // reads next time.
    std::vector<GroupMember>& members = row_.getData()->groupMembers;
    std::vector<long long> ids;
    for (const GuildMember& member : chosen)
        if (!std::ranges::count(members, member.Player.nick, &GroupMember::nick)) ids.push_back(member.player_id);
    if (ids.empty()) return;
    const Reply reply = g_vhHttp->ask("Mail/groupAddPlayer", {{"groupId", mail().connect_id}, {"playerIds", ids}});
    if (!reply) return;
    members = reply.data["groupMember"].as<std::vector<GroupMember>>();
    showNewer(true);
}
