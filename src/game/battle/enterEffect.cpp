/*
 * Hides the change to a battle map behind an animated curtain, and announces the rounds of the
 * guild war. The curtain brings the battle's info up to date, dresses its animation with the flags
 * of a city's camps or a scroll of the guilds' fighters, and plays it. When the clip ends, the
 * curtain calls `covered`, waits until the new map has been seen, fades out and removes itself,
 * after which the round's banner may follow. Names and announced rounds are kept for one battle at
 * a time.
 */
#include "game/battle/enterEffect.h"

#include <algorithm>

#include "core/display.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/wars.h"
#include "game/battle/BattleMap.h"
#include "host/clock.h"
#include "kit/BaseLayer.h"
#include "kit/changeCloudEffect.h"
#include "kit/gameTools.h"
#include "stage/director.h"
#include "state/perPlayer.h"
#include "state/war/WarState.h"

using stage::Armature, stage::Movement;

namespace {

struct Fighter {
    std::string nick;
    long long guild;
    int avatar, level;
};

// The parts of one battle of the guild war that were fetched and shown.
struct State {
    long long battle = 0;
    // Empty until a reply has arrived. A reply without fighters is stored as an empty list, so it
    // isn't asked for again, whereas a failed request leaves this unset and the next curtain tries
    // once more.
    std::optional<std::vector<Fighter>> nameList;
    int announced = 0;  // number of rounds that were announced
};
constinit PerPlayer<State> m;
constinit host::Fresh<host::Life> m_isLoading;  // the curtain that is on the screen

State& stateOf(const BattleInfo& battle) {
    // Another battle's id throws away the names and the count of rounds. Go through this function
    // before touching `m` directly, or the data may belong to an earlier battle.
    if (m->battle != battle.id) *m = {battle.id, {}, 0};
    return *m;
}

std::vector<Fighter> fightersIn(const Value& lists) {
    // The reply holds lists within a list or an object. They are joined into one, and the guild_id
    // of each fighter tells the guilds apart later.
    std::vector<Fighter> fighters;
    lists.each([&](auto, const Value& list) {
        list.each([&](auto, const Value& entry) {
            if (!entry.isObject()) return;
            fighters.push_back({entry["nick"].text(), entry["guild_id"].integer(),
                                static_cast<int>(entry["avatar_id"].integer()),
                                static_cast<int>(entry["level"].integer())});
        });
    });
    return fighters;
}

void showFighter(Node& cell, const Fighter& fighter, bool ours) {
    cell.setVisible(true);
    if (const data::Res_head* head = g_data->res_head.find(fighter.avatar))
        cell.get<Image>("Image_9_0").setPath(resManager::getResPath(head->head_icon));
    cell.get<Label>("Text_1").setText(fighter.nick);
    cell.get<Label>("Text_5").setText(ours ? "Lv." + std::to_string(fighter.level) : "");
}

void showGuild(Node& half, long long guild, const std::string& name, int avatar, const std::vector<Fighter>& fighters) {
    half.get<Label>("Text_mc2").setText(getServerPreName(guild) + name);
    if (const data::Alliance_flag* flag = g_data->alliance_flag.find(avatar))
        half.get<Image>("Image_lianmtb").setPath(resManager::getResPath(flag->res_flag));
    NodePtr row;
    int count = 0;
    for (const Fighter& fighter : fighters) {
        if (fighter.guild != guild) continue;
        // Two fighters share a row, so a new row is loaded for the first, third, fifth and so on,
        // and `row` is set before its first use. Three fighters of a guild fill one row and the
        // left half of the next. Fighters of the other guild are skipped before they are counted.
        const bool first = count++ % 2 == 0;
        if (first) half.get<ListView>("ListView_1").append(row = stage::loadLayout("guildwar_main2_list1"));
        showFighter(row->get(first ? "Panel_1" : "Panel_2"), fighter, guild == warState(War::guild).sideId());
    }
}

class Effect : public Bound {
public:
    // `covered` must not be empty: the end of the clip leads on to end() only while it is set, and
    // nothing else takes the curtain away.
    Effect(War war, std::function<void()> covered) : war_(warState(war)), covered_(std::move(covered)) {
        setPosition(g_display->center);
        onTouch({.begin = [](const stage::Touch&) { return stage::Answer::swallow; }});
        // The curtain swallows touches that begin on it, but those already under way when it
        // appears have to be cancelled.
        entered.on([this] { stage::director().cancelTouches(this); });
        *m_isLoading = life();
        show_ = add(gameTools::LoadVelaAni(war_.mode.isCity() ? "Effect_NewZhanChangChengMenZhanGuoDu"
                                                              : "Effect_KuaFuZhanChangKaiChangXunHuan"));
        show_->showFrame(0);
        show_->onMovement([this](Movement movement, const std::string&) {
            if (movement != Movement::start && covered_) end();
        });
        war_.info.isStale() ? askWhoFights() : showSides();
    }

private:
    void askWhoFights() {
        const auto told = [this](const Reply& reply) {
            // A failed reply doesn't stop the curtain. It goes on with the info that is held, and
            // without any it plays with no flags or names.
            if (reply) war_.info.accept(reply.data);
            showSides();
        };
        post(war_.mode.methods.battleInfo, Json::object(), told, Busy::yes);
    }

    void showSides() {
        const auto battle = war_.info.held();
        war_.mode.isCity() ? hoistFlags(battle.get()) : unrollScroll(battle.get());
    }

    void hoistFlags(const BattleInfo* battle) {
        static constexpr const char* attackers[] = {"QiZhi03", "QiZhi02", "QiZhi01"};
        const auto hoist = [this](const char* pole, int camp) {
            const data::Country_camp_list* row = g_data->country_camp_list.find(camp);
            if (!row) return;
            auto flag = std::make_shared<Image>(resManager::getResPath(row->camp_pic));
            flag->setSize({150, 150});
            flag->setAnchor(0.5, 0.5);
            show_->dress(pole, std::move(flag));
        };
        if (battle) {
            const bool atGates = war_.IsDoorMap();
            // At the gates, the camps other than camp_id take the poles in turn: with camp_id 2,
            // camp 1 goes to QiZhi03 and camp 3 to QiZhi02. Inside the city only attack_camp gets
            // one, QiZhi03. Three camps can't use more than the three poles.
            const auto* pole = attackers;
            for (int camp = 1; camp <= std::ssize(attackers); ++camp)
                if (atGates ? camp != battle->camp_id : camp == battle->attack_camp) hoist(*pole++, camp);
            hoist("QiZhi04", atGates ? battle->camp_id : battle->defend_camp);
        }
        begin(war_.IsDoorMap() ? "Animation1" : "Animation2");
    }

    void unrollScroll(const BattleInfo* battle) {
        if (battle && stateOf(*battle).nameList) return showNames();
        post(
            war_.mode.methods.getAllPlayerList, Json::object(),
            [this](const Reply& reply) {
                // The info is read again, because it may have changed during the request and the
                // pointer passed in isn't kept. The names are stored only if a battle is still
                // known.
                if (const auto battle = war_.info.held(); reply && battle)
                    stateOf(*battle).nameList = fightersIn(reply.data);
                showNames();
            },
            Busy::yes);
    }

    void showNames() {
        const NodePtr scroll = stage::loadLayout("guildwar_main2");
        scroll->setScale(g_display->scale);
        if (const auto battle = war_.info.held()) {
            // After a failed request the scroll still shows both guilds, with empty lists of
            // fighters.
            const auto fighters = stateOf(*battle).nameList.value_or(std::vector<Fighter>{});
            showGuild(scroll->get("Panel_1"), battle->guild_1_id, battle->guild_1_name, battle->guild_1_avatar,
                      fighters);
            showGuild(scroll->get("Panel_2"), battle->guild_2_id, battle->guild_2_name, battle->guild_2_avatar,
                      fighters);
        }
        show_->dress("JuanZhou", scroll);
        begin("Animation1");
    }

    void begin(const char* clip) {
        show_->play(clip, Armature::once);
        g_musicManager->playEffect("sound/siege_drums.ogg");
        stage::director().countNoTimeForNextStep();
    }

    // The curtain stays for a second, including the time to build the map, and until the map is drawn.
    void end() {
        constexpr double hold = 1;
        const double began = host::clock::steady();
        // `covered_` is emptied before the call, so a further movement of the animation can't
        // start the end a second time.
        std::exchange(covered_, nullptr)();
        // The fade is part of the second. If the call took 0.2 seconds, 0.5 remain before the fade
        // of 0.3. If it took 0.9, nothing remains and the check for the map comes at once.
        const double left = std::max(0.0, hold - fade - (host::clock::steady() - began));
        later(left, [this] { uncover(); });
    }

    void uncover() {
        // Repeats until the map is seen, with no limit on the time, so a slow map stays hidden.
        if (changeCloudEffect::isNewMapSeen())
            run(stage::sequence({stage::fadeOut(fade), stage::call([this] { leave(); })}));
        else
            later(0, [this] { uncover(); });
    }

    void leave() {
        remove();
        if (war_.mode.roundBanner && battleMap(war_.mode.war).shown()) enterEffect::playBattleRondAnimation();
    }

    static constexpr double fade = 0.3;

    WarState& war_;
    std::function<void()> covered_;
    Armature* show_;
};

}  // namespace

NodePtr enterEffect::create(War war, std::function<void()> covered) {
    return std::make_shared<Effect>(war, std::move(covered));
}

void enterEffect::playBattleRondAnimation() {
    const auto battle = warState(War::guild).info.held();
    const bool covered = !m_isLoading->expired() || GuildWarRoundChangeView::isOpen();
    if (covered || !battle || battle->status == StatusType::STATUS_FINISH) return;
    // Any status that isn't the first round counts as round 2 here, since a finished battle has
    // already been turned away.
    const int round = isFirstRound(battle->status) ? 1 : 2;
    // Compares with >=, so round 1 isn't announced after round 2. This call also makes sure that
    // `m` belongs to this battle before the next line writes to it.
    if (stateOf(*battle).announced >= round) return;
    m->announced = round;

    const auto banner = gameTools::LoadVelaAni("Effect_KuaFuZhanChangHuiHe");
    banner->setName("roundBanner");
    banner->setPosition(g_display->center);
    // Two clips follow each other: the number of the round, then whether the player's side attacks
    // or defends. The second name doesn't start with HuiHe, so its end removes the banner. The
    // callback holds a plain pointer, because an owning one would keep the banner alive through
    // its own callback.
    banner->onMovement([banner = banner.get()](Movement movement, const std::string& clip) {
        if (movement != Movement::complete) return;
        if (!clip.starts_with("HuiHe")) return banner->remove();
        banner->play(warState(War::guild).IsAttacker() ? "JingGong" : "FangShou", Armature::once);
    });
    banner->play("HuiHe_" + std::to_string(round), Armature::once);
    g_musicManager->playEffect("sound/horn.ogg");
    g_sceneManager->addNodeForTopEffect(banner);
}
