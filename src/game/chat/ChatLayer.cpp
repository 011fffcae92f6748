/*
 * Runs the chat window, where one list serves the channel pages and the blacklist. A page first
 * shows the messages already held, then the full history is asked for and the list is rebuilt if
 * that brought more; later messages come by push and are appended. Messages pass the blacklist and
 * the sub tab's filter before they become rows, and older ones wait aside until the player scrolls
 * up. Opening takes two steps: the constructor wires the controls, then load() fills the page.
 */
#include "doors/chat.h"

#include <numbers>
#include "core/Consts.h"
#include "core/audioRecorderHelper.h"
#include "core/localization.h"
#include "doors/alliance.h"
#include "doors/frame.h"
#include "doors/mail.h"
#include "doors/warhall.h"
#include "game/chat/ChatMode.h"
#include "game/chat/ChatRow.h"
#include "host/clock.h"
#include "host/fresh.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "stage/picture.h"
#include "stage/text_input.h"
#include "state/ActivityData.h"
#include "state/AllianceMode.h"
#include "state/CityBattleMode.h"
#include "state/PlayerMode.h"

namespace {

// showOlder() stops at maxItemCount rows, and updateChatData() then drops the top row for each new
// one.
constexpr int maxItemCount = 100, firstRows = 5;
constexpr double spacing = 5;  // seconds between two messages

// The order is that of the sub tabs in wireTabs(), because a tab's index is cast straight to
// SubTag.
enum SubTag { all, chat, system_ };
// The sub tabs chosen in the two channels that have them. They stand outside the window, so
// closing it doesn't lose the choice.
struct Kept {
    SubTag world = all, guild = all;
};
constinit host::Fresh<Kept> m;

bool isWar(const std::string& channel) { return channel == ChatType::Battle || channel == ChatType::CityBattle; }

// curType_ decides what the page is: setUpPage() derives the visible controls from it, and the
// other methods read it when they run. Code that waits for an answer must check it again or carry
// its own copy of the channel, as send() does.
class ChatWindow : public BaseLayer {
public:
    // typeOfBattle_ is declared before curType_, so it already holds the running war when the
    // channel is checked against it. Swapping the two fields would read a string that isn't
    // constructed yet.
    explicit ChatWindow(const std::string& channel)
        : typeOfBattle_(g_chatData->runningBattle()),
          curType_(isWar(channel) && channel != typeOfBattle_ ? ChatType::World : channel) {
        loadUI("chat_panel");
        wireTabs();
        wireSending();
        wireOperations();
        closeOn("btn_close");
        // Starting to edit sets inputFlag_ to 2. The first tap outside brings it to 1 and the
        // window stays; the second brings it to 0 and closes. When nothing is being edited, the
        // first tap closes.
        closeOn("mask", [this] {
            if (--inputFlag_ <= 0 || !isAtInput_) close();
        });
        actOn("btn_join", [this] {
            AllianceMainLayer::open();
            close();
        });
        regBtnCallback("unseen", [this] {
            list().setPlace({0, firstNewItemOffset()});
            clearUnseen();
        });
        list().scrolled.on(life(), [this](stage::ScrollEvent event) { scrolled(event); });
        g_chatData->arrived.on(life(), [this](const ChatItemPtr& item) { updateChatData(item); });
        // The player may have blocked somebody, or taken names off the list, although the answer was lost.
        whenCaughtUp([this] {
            if (shows(ChatType::BlackName)) return showBlackList();
            if (curData_ && g_chatData->blackList.has(curData_->player_id)) hideBlocked();
        });
        // The player may join or leave an alliance while the window is open.
        g_AllianceMode->changed.on(life(), [this](auto&, auto&) {
            // The join panel still shows the state the page was set up for, so equal values mean
            // that nothing changed. clearList() is needed because load() returns early outside an
            // alliance and would leave the old rows.
            later(0, [this] {
                if (!shows(ChatType::Guild) || ui("join").visible() == outsideAlliance()) return;
                clearList();
                load();
            });
        });
        listen(Consts::CustomEvent::PoorNetWork, [](const Value& news) {
            news["is_poor"].truth() ? g_poorNetworkTip->show() : g_poorNetworkTip->hide();
        });

        Node& panel = ui("panel");
        const Vec2 place = panel.position();
        panel.setPosition(place - Vec2{0, panel.height()});
        panel.run(stage::eased(stage::moveTo(0.8, place), softElastic));
    }

    // War pages don't wait for data, as there may be none yet. Other channels without data wait
    // for notifyDataReady(), and a failure closes the window.
    void load() {
        setUpPage();
        if (isWar(curType_)) askWhetherWarRuns();
        if (outsideAlliance()) return;
        if (isWar(curType_) || g_chatData->hasData(curType_)) return showAndCatchUp();
        g_busyTip->show_1();
        auto loaded = bound([this](bool ok) { ok ? showAndCatchUp() : close(); });
        g_chatData->notifyDataReady(curType_, [loaded](bool ok) mutable {
            g_busyTip->hide_1();
            loaded(ok);
        });
    }

private:
    // Goes from 0 to 1, swinging past the end and back: t = 0.5 gives 1 - 2^-5 * cos(pi) =
    // 1.03125. At t = 1 the formula would stop at 1 - 2^-10, so the end is set to exactly 1.
    static double softElastic(double t) {
        return t >= 1 ? 1 : 1 - std::pow(2, -10 * t) * std::cos(2 * std::numbers::pi * t);
    }
    void onExit() override { g_poorNetworkTip->hide(); }

    ListView& list() const { return ui<ListView>("list"); }
    bool shows(const char* channel) const { return curType_ == channel; }
    bool outsideAlliance() const { return shows(ChatType::Guild) && !g_AllianceMode->getSelfHaveAlliance(); }
    // Null for channels without sub tabs. Otherwise it points to the kept choice itself, so the
    // tab handler can write through it.
    SubTag* subTag() const { return shows(ChatType::World) ? &m->world : shows(ChatType::Guild) ? &m->guild : nullptr; }

    // ---- pages

    int tabOf(const std::string& channel) const {
        return static_cast<int>(std::ranges::find(channels_, channel) - channels_.begin());
    }

    // A player who went home before the end of a war has not been told of the end.
    void askWhetherWarRuns() {
        BlockModel& war = typeOfBattle_ == ChatType::CityBattle ? static_cast<BlockModel&>(CityBattleMode::round())
                                                                : g_activityData->crossBasicInfo;
        war.RequestData_Async(bound([this] {
            if (g_chatData->runningBattle().empty()) leaveWar();
        }));
    }

    // Clearing typeOfBattle_ first makes wireTabs() hide the battle tab. Tabs after it move up,
    // the camp's from index 3 to 2, so a page that stays must be marked again.
    void leaveWar() {
        typeOfBattle_.clear();
        wireTabs();
        isWar(curType_) ? turnTo(ChatType::World) : tabs_.mark(tabOf(curType_));
    }

    // Can run again when the set of tabs changes. It fills names and channels_ side by side, so
    // that a tab's index finds its channel.
    void wireTabs() {
        const auto& me = g_PlayerMode->held();
        const bool cityBattle = typeOfBattle_ == ChatType::CityBattle;
        ui<Button>("tab_battle").setCaption(g_tr(cityBattle ? "chat_city_battle" : "chat_battle"));
        const std::pair<const char*, std::string> pages[] = {{"tab_world", ChatType::World},
                                                             {"tab_guild", ChatType::Guild},
                                                             {"tab_battle", typeOfBattle_},
                                                             {"tab_camp", me && me->camp_id > 0 ? ChatType::Camp : ""},
                                                             {"tab_black", ChatType::BlackName}};
        std::vector<std::string> names;
        channels_.clear();
        // An empty channel hides its tab and takes no place, so the next one moves up. The column
        // starts at the world tab's own position, which keeps a second call from shifting it.
        for (Vec2 place = ui("tab_world").position(); const auto& [name, channel] : pages) {
            ui(name).setVisible(!channel.empty());
            if (channel.empty()) continue;
            ui(name).setPosition(place);
            place.y -= ui(name).height() + 10;
            names.push_back(name);
            channels_.push_back(channel);
        }
        tabs_.wire(*this, names, [this](int tab) { turnTo(channels_[tab]); });
        // The sub tab handler below writes through subTag() without a check. It relies on
        // setUpPage() showing the sub tabs only where that isn't null.
        subTabs_.wire(*this, {"tab_all", "tab_said", "tab_system"}, [this](int tab) {
            *subTag() = SubTag(tab);
            showChatList();
        });
        for (int tab = 0; tab < subTabs_.count(); ++tab)  // these make no sound
            actOn(
                subTabs_.button(tab), [this, tab] { subTabs_.select(tab); }, Taps::silent);
    }

    // `channel` may refer to an element of channels_, so the tabs must not be rebuilt before it is
    // copied to curType_. The draft is stored while curType_ still names the page being left.
    void turnTo(const std::string& channel) {
        drafts_[curType_] = ui<EditBox>("input").text();
        ui<EditBox>("input").setText(drafts_[channel]);
        curType_ = channel;
        setUpPage();
        if (shows(ChatType::BlackName)) return showBlackList();
        audioRecorderHelper::stopAudioPlay();
        if (outsideAlliance()) toast("battleHallNoAlliance");
        // After a failed request caughtUp_ is false, so changing the tab asks for the history
        // again.
        caughtUp_ ? showChatList() : showAndCatchUp();
    }

    void setUpPage() {
        g_chatData->setChatView(life(), curType_);
        tabs_.mark(tabOf(curType_));
        ui("sub_tabs").setVisible(subTag() && !outsideAlliance());
        if (subTag()) subTabs_.mark(*subTag());
        ui<Button>("tab_system").setCaption(g_tr(shows(ChatType::Guild) ? "chat_battle_report" : "chat_sys"));
        ui("send_area").setVisible(!shows(ChatType::BlackName) && !outsideAlliance());
        ui("btn_remove").setVisible(shows(ChatType::BlackName));
        ui("join").setVisible(outsideAlliance());
        ui("unseen").setVisible(false);
        ui("nobody").setVisible(false);
        setVoiceMode(false);
        showBadge();
    }

    // The count is that of unseen alliance messages, which is why it shows on the world page and
    // only to members. Showing the alliance page sets it to 0.
    void showBadge() {
        const int count = g_chatData->getNewCount();
        ui("badge").setVisible(shows(ChatType::World) && count > 0 && g_AllianceMode->getSelfHaveAlliance());
        ui("badge").get<Label>("text").setText(std::to_string(count));
        mainSurfaceChat::updateChatComponent();
    }

    // ---- the list

    void showAndCatchUp() {
        showChatList();
        if (isWar(curType_) && !g_chatData->hasData(curType_)) return;  // what is said there comes by pushes alone
        // Set before the answer comes, so that changing tabs meanwhile sends no second request.
        caughtUp_ = true;
        // Must come before the request, because the answer is judged by comparing the new times
        // with these.
        g_chatData->recordLastChatDataTime();
        g_chatData->RequestAllData_Async(bound([this](bool ok) {
            caughtUp_ = ok;
            if (!ok || isWar(curType_) || shows(ChatType::BlackName) || outsideAlliance()) return;
            const bool newer = g_chatData->getCurChatDataTime(curType_) != g_chatData->getLastChatDataTime(curType_);
            // A list that was filled by pushes ends with the right message, but lacks earlier ones.
            const auto all =
                std::ranges::count_if(g_chatData->held(curType_), [this](auto& item) { return passes(*item); });
            // With 3 pushed rows, nothing in older_ and 40 held messages that pass, the last time
            // is the same but 40 > 3, so the list is rebuilt. If nothing is lacking, it keeps its
            // scroll position.
            if (!newer && all <= list().count() + std::ssize(older_)) return;
            // showChatList() takes its count from g_chatData and has already set it to 0, so
            // without this the notice would be lost in the rebuild.
            if (shows(ChatType::Guild)) g_chatData->setNewCount(newChatCount_);  // these are still unseen
            showChatList();
        }));
    }

    // In the alliance channel a message whose type is neither 0 nor sharedReport passes only under
    // `all`; in the world's, each type but 0 counts as system.
    bool passes(const ChatItem& item) const {
        if (g_chatData->blackList.has(item.player_id)) return false;
        const long long kind = item.data["type"].integer();
        if (!subTag() || *subTag() == all) return true;
        return *subTag() == chat ? kind == 0 : shows(ChatType::Guild) ? kind == ChatNews::sharedReport : kind != 0;
    }

    // Also drops a link that was tapped but not yet followed. newChatCount_ is zeroed before the
    // rows go, so a scroll event on the way can't make firstNewItemOffset() look for a missing
    // row.
    void clearList() {
        stop(link_);
        older_.clear();
        clearUnseen();
        list().clear();
    }

    void showChatList() {
        clearList();
        g_chatData->setChatType(curType_);
        if (outsideAlliance()) return;
        // Read before the count is zeroed, and cut to maxItemCount because showOlder() adds no
        // rows beyond that.
        const int unseen = shows(ChatType::Guild) ? std::min(g_chatData->getNewCount(), maxItemCount) : 0;
        if (shows(ChatType::Guild)) g_chatData->setNewCount(0);
        g_chatData->blackList.GetData();
        older_ = g_chatData->GetData(curType_);
        std::erase_if(older_, [this](const ChatItemPtr& item) { return !passes(*item); });
        // 12 unseen messages give 12 rows and none give 5, or fewer if older_ runs out. The rest
        // stay in older_ until the player scrolls up.
        while (list().count() < std::max(unseen, firstRows) && showOlder()) {
        }
        list().setPlace(list().bottomPlace());
        showUnseen(unseen);
        showBadge();
    }

    // Moves the newest message of older_ to the top of the list. It leaves older_ before its row
    // is made, so one whose row fails isn't tried again.
    bool showOlder() {
        if (older_.empty() || list().count() >= maxItemCount) return false;
        const ChatItemPtr item = older_.back();
        older_.pop_back();
        host::guarded("a chat message", [&] { list().insert(0, makeRow(item)); });
        return true;
    }

    NodePtr makeRow(const ChatItemPtr& item) {
        const ChatRow::Taps taps{.sender = [this](const ChatItemPtr& from) { showOperations(from); },
                                 .position = [this](Tile tile) { follow([this, tile] { jumpTo(tile); }); },
                                 .report = [this](const Value& it) { follow([it] { openReport(it); }); }};
        return std::make_shared<ChatRow>(item, taps);
    }

    void updateChatData(const ChatItemPtr& item) {
        // Comes before the return, since messages of other channels can change the badge too.
        showBadge();
        if (item->type != curType_ || outsideAlliance() || !passes(*item)) return;
        // Measured before the row is added, because that moves bottomPlace(). The list follows the
        // new message only if it stood within 10 of its end.
        const bool atTheEnd = list().place().y >= list().bottomPlace().y - 10;
        if (list().count() >= maxItemCount) list().removeRow(0);
        // Keeps the first unseen row the same: 20 rows with 8 unseen give row 12, and 21 with 9
        // give row 12 again.
        if (newChatCount_ > 0) ++newChatCount_;
        list().append(makeRow(item));
        if (atTheEnd) list().setPlace(list().bottomPlace());
    }

    void scrolled(stage::ScrollEvent event) {
        // Positive when the list is pulled beyond its top, as y grows towards the end. Each drag
        // event past 20 brings one older row.
        const double pull = list().topPlace().y - list().place().y;
        if (event == stage::ScrollEvent::drag && pull > 20) showOlder();
        if (event == stage::ScrollEvent::bounceTop)  // the mouse wheel causes no drag event
            for (int rows = 0; rows < 5; ++rows) showOlder();
        if (newChatCount_ > 0 && list().place().y <= firstNewItemOffset()) clearUnseen();
    }

    // ---- unseen messages of the alliance

    void showUnseen(int count) {
        // If filtering left fewer rows than unseen messages, the first unseen row can't be told,
        // so no notice appears.
        if (count <= 0 || count > list().count()) return;
        newChatCount_ = count;
        // The list stands at its end here, so an offset of 0 or more means that the unseen rows
        // already fit into the view.
        if (firstNewItemOffset() >= 0) return clearUnseen();
        ui<Button>("unseen").setCaption(g_tr("chat_newCount", {{"count", count}}));
        ui("unseen").setVisible(true);
    }

    // Scroll position at which the first unseen message stands at the top. It moves with every later message.
    double firstNewItemOffset() const {
        // Needs a list with at least one row, since row 0 is the fallback.
        const Node& first = *list().row(std::max(list().count() - newChatCount_, 0));
        // A view 400 high with the row's top at 900 in the content gives -500; a top at 300 gives
        // 100.
        return list().height() - list().content().toNode(first.toWorld({0, first.height()})).y;
    }

    void clearUnseen() {
        newChatCount_ = 0;
        ui("unseen").setVisible(false);
    }

    // ---- links in messages

    void follow(std::function<void()> link) {
        // A second tap within 0.2 seconds replaces the first, so one link at most is followed.
        stop(link_);
        link_ = later(0.2, std::move(link));
    }

    void jumpTo(Tile tile) {
        if (changeMapScene::getCurrentMapStatus() > m_MapEnum::world) return toast("cannotQuickJumpWhenBattle");
        changeMapScene::gotoWorld_BigTileIndex(tile.x, tile.y);
        close();
    }

    static void openReport(const Value& reference) {
        enum { scoutReport = 3, battleReport };
        const long long id = reference["mail_id"].integer(), type = reference["mail_type"].integer();
        if (reference["histroy"].truth()) return BattleRecordInfoView::open(id);
        // battleReport is 4, one after scoutReport. Other types open nothing.
        if (type == scoutReport || type == battleReport) MailSpyBattleReport::openShared(id);
    }

    // ---- sending

    void wireSending() {
        actOn("btn_send", [this] { send(); });
        stage::textInput::keys().on(life(), [this](stage::textInput::Key key) {
            if (key == stage::textInput::Key::enter && ui<EditBox>("input").editing()) send();
        });
        ui<EditBox>("input").edited.on(life(), [this](stage::EditEvent event) {
            // A release pending from the last edit is stopped, or it would clear isAtInput_ during
            // the new one. After an edit ends the flag stays set for 0.2 seconds, so the tap on
            // the mask that ended it still finds it.
            if (event == stage::EditEvent::began) stop(release_), inputFlag_ = 2, isAtInput_ = true;
            if (event == stage::EditEvent::ended) release_ = later(0.2, [this] { isAtInput_ = false; });
        });
        regBtnCallback("btn_switch", [this] {
            if (!isWar(curType_)) return;
            if (!audioRecorderHelper::isAudioRecordSupport()) return toast("record_not_support");
            setVoiceMode(!ui("talk").visible());
        });
        const auto told = [this](int flag, const ChatItemPtr& item) {
            if (flag != SendFlag::PreSend || item->type != curType_) return;
            list().append(makeRow(item));
            list().setPlace(list().bottomPlace());
        };
        ChatMode::registePressSpeeking(
            ui("talk"), ui("talk_sign"), [this] { return ui("send_area").visible(); }, bound(told));
    }

    // In a war the button's picture is the mode it would switch to, so the microphone shows while
    // writing. Elsewhere it is a dimmed keyboard and the button does nothing.
    void setVoiceMode(bool voice) {
        ui("talk").setVisible(voice);
        ui("write").setVisible(!voice);
        ui("microphone").setVisible(!voice && isWar(curType_));
        ui("keyboard").setVisible(voice || !isWar(curType_));
        ui<Button>("btn_switch").setBright(isWar(curType_));
    }

    void send() {
        constexpr int leastLevel = 10;
        const auto me = g_PlayerMode->held();
        if (!me) return;
        if (me->level < leastLevel && (shows(ChatType::World) || shows(ChatType::Camp)))
            return toast(shows(ChatType::World) ? "chat_low_level" : "chat_low_level2", {{"lv", leastLevel}});
        const double now = host::clock::steady();
        // While an answer is outstanding, further tries are dropped silently, but only for 5
        // seconds, so a lost answer doesn't block sending for good. The limit with a toast counts
        // from the last answer.
        if (preSendTime_ && now - *preSendTime_ < spacing) return;
        std::string text = written();
        // For a text of spaces alone the search gives npos, and erase(0, npos) empties it.
        text.erase(0, text.find_first_not_of(' '));
        if (text.empty()) return toast("noContent");
        if (preTime_ && now - *preTime_ < spacing) return toast("chat_too_frequent");

        preSendTime_ = now;
        // The text goes out without leading spaces, but `said` keeps the field as typed, because
        // forgetSaid() compares it with the field's beginning.
        ChatMode::sendChatMsg(curType_, {{"player_id", me->id}, {"content", text}},
                              bound([this, channel = curType_, said = written()](const Value& reply) {
                                  forgetSaid(channel, said);
                                  preTime_ = host::clock::steady();
                                  preSendTime_.reset();
                                  if (const std::string why = ChatMode::refusalText(reply); !why.empty())
                                      g_airBox->show(why);
                              }));
        list().setPlace(list().bottomPlace());
    }

    std::string written() const { return ui<EditBox>("input").text(); }

    // The player may have typed on, or changed the channel, before the answer came.
    void forgetSaid(const std::string& channel, const std::string& said) {
        std::string text = channel == curType_ ? written() : drafts_[channel];
        // If "hi" was sent and the field now says "hi all", " all" stays. A text whose beginning
        // was changed is left alone.
        if (!text.starts_with(said)) return;
        text.erase(0, said.size());
        if (channel == curType_) ui<EditBox>("input").setText(text);
        drafts_[channel] = std::move(text);
    }

    // ---- the blacklist

    void wireOperations() {
        closeOn("btn_hide", [this] { showOperations(nullptr); });
        actOn("btn_mail", [this] {
            // Must come before showOperations(nullptr), which clears curData_.
            MailContentWritePop::open(curData_->nick);
            showOperations(nullptr);
        });
        actOn("btn_block", [this] {
            if (!askBlackList("Common/addChatBlack", {{"black_player_id", curData_->player_id}})) return;
            toast("chat_add_to_black_success");
            hideBlocked();
        });
        actOn("btn_remove", [this] { unblock(); });
    }

    void hideBlocked() {
        showOperations(nullptr);
        showChatList();
    }

    void showOperations(ChatItemPtr item) {
        curData_ = std::move(item);
        ui("operations").setVisible(curData_ != nullptr);
        if (curData_) setText("whom", curData_->nick);
    }

    // The blacklist is updated before this returns, because hideBlocked() then filters by it
    // through passes().
    static bool askBlackList(std::string_view method, Json fields) {
        const Reply reply = g_vhHttp->ask(method, std::move(fields));
        g_chatData->blackList.SetData(reply.data["ChatBlackList"]);
        mainSurfaceChat::updateChatComponent();
        return reply.ok;
    }

    void showBlackList() {
        clearList();
        const auto entries = g_chatData->blackList.GetData();
        if (!entries) return;
        offerToUnblock(!entries->empty());
        list().fill(static_cast<int>(entries->size()),
                    [entries](int index) { return std::make_shared<BlackNameListItem>((*entries)[index]); });
    }

    void offerToUnblock(bool anyone) {
        ui("nobody").setVisible(!anyone);
        ui<Button>("btn_remove").setEnabled(anyone);
    }

    // The cast needs a list of BlackNameListItem rows, so btn_remove must stay hidden on the other
    // pages. Rows go only after the request succeeded, and each index is looked up anew because
    // every removal shifts the rows below.
    void unblock() {
        std::vector<long long> ids;
        std::vector<NodePtr> selected;
        for (const NodePtr& row : list().rows()) {
            const auto& item = static_cast<const BlackNameListItem&>(*row);
            if (!item.getIsSelected()) continue;
            ids.push_back(item.playerId);
            selected.push_back(row);
        }
        if (ids.empty() || !askBlackList("Common/removeChatBlack", {{"black_player_ids", ids}})) return;
        for (const NodePtr& row : selected) list().removeRow(list().indexOf(row.get()));
        offerToUnblock(list().count() > 0);
    }

    std::string typeOfBattle_;  // "" while no war runs
    std::string curType_;
    std::vector<std::string> channels_;          // by tab
    std::map<std::string, std::string> drafts_;  // unsent text by channel
    Tabs tabs_, subTabs_;
    ChatData::Items older_;  // messages older than the top row, oldest first
    // Rows from the first unseen one on, while the player is being told about them.
    int newChatCount_ = 0;
    std::optional<double> preSendTime_, preTime_;  // time of a message without an answer; time of the last answer
    // link_ and release_ hold what later() returned, for stop(); inputFlag_ is counted down by
    // taps on the mask.
    int link_ = 0, release_ = 0, inputFlag_ = 0;
    bool isAtInput_ = false;
    bool caughtUp_ = false;  // the history of all channels is here or on its way
    ChatItemPtr curData_;    // the message whose sender the operations are for
};

}  // namespace

// showChatList() stores this channel and showBlackList() doesn't, so leaving the window on the
// blacklist doesn't make it open there again.
void ChatLayer::open() { openOn(g_chatData->getChatType()); }

void ChatLayer::openOn(const std::string& channel) {
    stage::dropUnusedPictures();
    openWindow<ChatWindow>(channel)->load();
}
