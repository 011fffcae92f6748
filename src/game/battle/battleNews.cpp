/*
 * Turns the war events that the server pushes into tips, lines of the feed, streak banners and
 * fire on the map. News takes the events of its war and sorts them by type and by their row in the
 * news table, and paramsOf supplies the names and numbers for the texts. Streaks wait in two
 * queues that show one at a time, while tips appear at once and push the earlier ones up through a
 * shared list. tipMsg and paramsOf need no News object, so other windows can use them too.
 */
#include "game/battle/battleNews.h"

#include <deque>

#include "core/display.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "game/battle/BattleMap.h"
#include "host/fresh.h"
#include "kit/BaseLayer.h"
#include "kit/gameTools.h"
#include "kit/playOn.h"
#include "kit/richText.h"
#include "stage/layout.h"
#include "state/format.h"
#include "state/war/WarState.h"

using namespace stage;

namespace {

// Weak pointers, so that the list doesn't keep a notice alive after it has removed itself from the
// screen.
constinit host::Fresh<std::vector<std::weak_ptr<Node>>> notices;  // on the screen, oldest first

// Gives an empty text if the tile has no such building or the building has no table row. paramsOf
// relies on this to name a player instead.
std::string buildingOn(War war, Tile tile) {
    const SiegePlace* place = warState(war).getLocalSpBuildDataBy_xy(tile.x, tile.y);
    const data::Map_Element* row = place ? g_data->map_element.find(place->elementId) : nullptr;
    return row ? g_tr(row->name) : "";
}

// A player's name in the colour of the side. Events contain only names, and players of two servers may share one. If
// both sides have a player of that name, it stays without colour.
std::string coloured(War war, const std::string& nick) {
    const BattleMap& map = battleMap(war);
    bool isFriend = false, isFoe = false;
    for (const auto& [id, player] : map.getCurrentAreaDatas().Player)
        if (const long long side = map.sideOf(id); side != 0 && player.nick == nick)
            (side == map.war().sideId() ? isFriend : isFoe) = true;
    // Equal flags mean that the name was found on no side or on both; either way no colour would
    // be certain.
    if (isFriend == isFoe) return gameTools::literal(nick);
    // The name goes through literal(), so that signs in it aren't read as markup of the rich text.
    return std::string("|<#") + (isFriend ? battleNews::friends : battleNews::foes) + "#>" + gameTools::literal(nick) +
           "|";
}

// A line of text on a background that fits its width.
NodePtr strip(std::string_view layout, const std::string& text, double margin) {
    NodePtr line = loadLayout(layout);
    Node& ground = line->get("ground");
    // The text has to be laid out first, because its width decides the size of the ground. A text
    // 200 wide with a margin of 44 gives a ground of 244, and the text starts at 22.
    auto* words = gameTools::createRichText(ground.get<Label>("Text_1"), text);
    ground.setSize({words->getRichSize().width + margin, ground.height()});
    words->setPosition(margin / 2, words->position().y);
    return line;
}

struct Kill {
    std::string nick;
    int avatar{}, num{};
    bool isFirstBlood{};
};

// Numbers from ten to nineteen begin with 十, without 一 before it.
std::string streakText(int kills) {
    const std::string number = gameTools::SectionToChinese(kills);
    constexpr std::string_view one = "一";
    return (number.starts_with("一十") ? number.substr(one.size()) : number) + "连破";
}

NodePtr streakBanner(const Kill& kill) {
    NodePtr banner = loadLayout("guildwar_panel5");
    gameTools::createRichText(banner->get<Label>("Text_1"),
                              g_tr("guild_war_kill_keep", {{"nick", gameTools::literal(kill.nick)}}));
    const data::Res_head* head = g_data->res_head.find(kill.avatar);
    // An unknown avatar falls back to head 1. If that is missing too, the picture of the layout
    // stays.
    if (!head) head = g_data->res_head.find(1);
    if (head) banner->get<Image>("bust").setPath(resManager::getResPath(head->bust_icon));
    banner->get<Label>("count").setText(kill.isFirstBlood ? "首破" : streakText(kill.num));
    banner->setPosition(g_display->right - 395, g_display->cy - banner->height() / 2);
    banner->setOpacity(0);
    // Takes 3.4 seconds in all. Removing itself at the end matters, because the queue waits for
    // that before it shows the next kill.
    banner->run(sequence({fadeIn(0.25), delay(3), fadeOut(0.15), removeSelf()}));
    return banner;
}

NodePtr ownStreak(const Kill& kill) {
    const auto show = gameTools::LoadVelaAni("Effect_KuaFuPoText");
    const auto number = std::make_shared<Label>(std::to_string(kill.num), "outlined");
    // The style is copied, changed and set again, so the label keeps the rest of its look.
    TextStyle large = number->style();
    large.size = 96;
    number->setStyle(large);
    number->setAnchor(0.5, 0.5);
    show->dress("Number", number);
    show->setName("own_streak");
    show->setPosition(g_display->center);
    playAndGo(*show, "Animation1");
    g_musicManager->playEffect("sound/siege_drums.ogg");
    return show;
}

// Shows kills one after another.
class KillQueue : public Node {
public:
    explicit KillQueue(NodePtr (*look)(const Kill&)) : look_(look) {}

    void offer(Kill kill) {
        waiting_.push_back(std::move(kill));
        // While a kill is on the screen the new one just waits, and the end of the shown one calls
        // next().
        if (!showing_) next();
    }

private:
    void next() {
        showing_ = !waiting_.empty();
        if (!showing_) return;
        const NodePtr shown = look_(waiting_.front());
        waiting_.pop_front();
        // The next kill is put off with later(0), so that it isn't built in the middle of the old
        // node's cleanup. The link is made before the node reaches the screen, so its end can't be
        // missed.
        shown->cleaned.on(life(), [this] { later(0, [this] { next(); }); });
        g_sceneManager->addNodeForTopEffect(shown);
    }

    NodePtr (*look_)(const Kill&);
    std::deque<Kill> waiting_;
    bool showing_ = false;
};

// Shows the events of one war. It ends with the panel. Kills that still wait are dropped then, while notices on the
// screen run to their end.
class News : public Bound {
public:
    News(War war, ListView& feed) : war_(warState(war)), feed_(feed) {
        listen(war_.mode.event, [this](const Value& push) {
            // Events are dropped, not kept, while the player is on another map.
            if (changeMapScene::getCurrentMapStatus() == war_.mode.map) tell(push["Data"]);
        });
    }

private:
    // Events name players by nick, so the comparison is by name. A missing nick or missing player
    // data counts as somebody else.
    bool isMe(const Value& nick) const { return nick && war_.player.held() && nick.text() == war_.player.held()->nick; }

    void tell(const Value& event) {
        const std::string type = event["type"].text();
        // First blood and streaks are handled before the table is read, so they need no row there
        // and aren't held back by the check of the map below.
        if (type == "firstblood")
            return streaks_->offer(
                {event["fromNick"].text(), static_cast<int>(event["fromAvatar"].integer()), 1, true});
        if (type == "continuekill") return tellStreak(event);

        const data::War_info* row = data::warNews(type);
        // The fight has moved into the city, but the player still looks at the map of the gates.
        if (!row || battleMap(war_.mode.war).getCurrentMapType() != war_.GetCurrentMapType()) return;
        const localization::Params params = battleNews::paramsOf(war_.mode.war, event);
        const auto notify = [&](int text) {
            // Text 0 means that the row has no text for this case.
            if (text) battleNews::tipMsg(g_tr(text, params));
        };

        // The personal messages from here on come in addition to the general one at the end, so
        // one event can show both.
        if (type == "playerDead" && isMe(event["to_nick"]))
            battleNews::tipMsg(g_tr("guild_war_fh_desc", {{"nick", gameTools::literal(event["from_nick"].text())}}));
        if ((type == "skill_10110" || type == "skill_10105") && strikesMe(event)) notify(row->info_desc2);
        if (type == "skill_10111" && row->info_type == battleNews::toThoseConcerned) {
            if (isMe(event["fromNick"])) notify(row->info_desc1);
            if (isMe(event["toNick"])) notify(row->info_desc2);
        }
        if (type == "skill_10098") throwFire(event);

        // The row's type decides where the general text goes: a tip for everybody, or a line in
        // the feed.
        if (row->info_type == battleNews::toEverybody) notify(row->info_desc1);
        if (row->info_type == battleNews::inFeed && row->info_desc) addLine(g_tr(row->info_desc, params));
    }

    void tellStreak(const Value& event) {
        const Kill kill{event["nick"].text(), static_cast<int>(event["avatar"].integer()),
                        static_cast<int>(event["num"].integer()), false};
        // Has to be dropped here, because 0 would pass the test for multiples of five below.
        if (kill.num <= 0) return;
        if (isMe(event["nick"])) return ownKills_->offer(kill);
        // Other players' streaks appear at 5, 10, 15 and so on, while the player's own are shown
        // at any count.
        if (kill.num % 5 == 0) streaks_->offer(kill);
    }

    bool strikesMe(const Value& event) const {
        bool struck = false;
        event["toPlayerIds"].each([&](auto, const Value& id) { struck |= id.integer() == war_.playerId(); });
        return struck;
    }

    void throwFire(const Value& event) {
        const Tile target = battleNews::tileOf(event, "to_");
        BattleMap& map = battleMap(war_.mode.war);
        // An event without a target gives the tile (-1, -1), and this check stops it here.
        if (!map.grid.has(target)) return;
        // The view jumps to the fire only for the player who threw it; the effect itself is played
        // for the others too.
        if (isMe(event["fromNick"])) changeBattleScene::gotoWorld_BigTileIndex(war_.mode.war, target.x, target.y);
        map.play_fire_attack_effect(event["reduce"].integer(), target);
    }

    void addLine(const std::string& text) {
        Node* line = feed_.insert(0, strip("guildwar_panel2_list1", text, 20));
        Node& ground = line->get("ground");
        // The line starts 200 to the right and slides back to its place within 0.35 seconds.
        ground.setPosition(ground.position() + Vec2{200, 0});
        ground.run(moveBy(0.35, {-200, 0}));
        line->setOpacity(60);
        // A line lasts 12 seconds. Its index is looked up at the end, because newer lines at the
        // top have moved it down by then. The callback holds the feed and not this object, so the
        // line can outlive News.
        line->run(sequence({fadeIn(0.5), delay(10.5), fadeOut(1),
                            callWith([&feed = feed_](Node& row) { feed.removeRow(feed.indexOf(&row)); })}));
        later(0.25, [this] { feed_.showRow(0, 0.5); });
    }

    WarState& war_;
    ListView& feed_;
    KillQueue *streaks_ = make<KillQueue>(streakBanner), *ownKills_ = make<KillQueue>(ownStreak);
};

}  // namespace

NodePtr battleNews::follow(War war, ListView& feed) { return std::make_shared<News>(war, feed); }

void battleNews::tipMsg(const std::string& text) {
    constexpr double unfolds = 0.13;
    const NodePtr notice = strip("guildwar_panel2_list_msg", text, 44);
    // Clearing out the dead entries first ensures that lock() in the loop gives a node.
    std::erase_if(*notices, [](const auto& earlier) { return earlier.expired(); });
    for (const auto& earlier : *notices)
        if (const NodePtr node = earlier.lock(); node->running())
            node->run(moveBy(unfolds, {0, notice->height() + 10}));
    notices->push_back(notice);

    // Anchored at the middle of its lower edge, the notice unfolds upwards from a fixed line.
    notice->setAnchor(0.5, 0);
    notice->setPosition(g_display->cx, noticesPlace().y);
    notice->setScale(1, 0.1);
    notice->run(sequence({scaleTo(unfolds, 1, 1), delay(8.5), scaleTo(unfolds, 1, 0.1), removeSelf()}));
    g_sceneManager->addNodeForTopMsgBox(notice);
}

stage::Rect battleNews::noticesPlace() {
    constexpr double width = 460, height = 40, aboveMiddle = 100;
    // tipMsg takes only the lower edge from here; the width of a notice follows its text.
    return {g_display->cx - width / 2, g_display->cy + aboveMiddle, width, height};
}

// Missing coordinates become -1, which lies on no map, and not 0, which could be a real tile.
Tile battleNews::tileOf(const Value& event, const std::string& prefix) {
    return {static_cast<int>(event[prefix + "x"].integer(-1)), static_cast<int>(event[prefix + "y"].integer(-1))};
}

// Fills in all names for any event, whether or not the text uses them; a field that the event
// lacks has to end as harmless text.
localization::Params battleNews::paramsOf(War war, const Value& event) {
    // Some events write "fromNick", others "from_nick".
    const auto who = [&](const char* field, const char* otherwise) {
        return coloured(war, event[event.has(field) ? field : otherwise].text());
    };
    const auto said = [&](const char* field) { return gameTools::literal(event[field].text()); };
    // A "reduce" that can't be read as a number becomes -1, and its own text is then shown instead
    // of a grouped count.
    const std::int64_t damage = event["reduce"].integer(-1);
    const std::string struck = buildingOn(war, battleNews::tileOf(event, "to_"));
    // Tries three sources in turn: the building on the event's own tile, the building that was
    // struck, and the name of the player who was struck. An event that has "x" stays with the
    // first, even if no building is found there.
    const std::string place = event.has("x")   ? buildingOn(war, battleNews::tileOf(event, ""))
                              : struck.empty() ? who("toNick", "to_nick")
                                               : struck;
    return {{"nick", who("nick", "fromNick")},
            {"fromNick", who("fromNick", "from_nick")},
            {"toNick", who("toNick", "to_nick")},
            {"map_id", place},
            {"from_map_id", buildingOn(war, battleNews::tileOf(event, "from_"))},
            {"to_map_id", struck},
            {"reduce", damage < 0 ? said("reduce") : gameTools::groupedCount(damage)},
            {"rest", said("rest")},
            {"second", said("second")},
            {"toArea", said("toArea")}};
}
