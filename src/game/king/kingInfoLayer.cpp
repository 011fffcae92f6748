/*
 * Shows who holds the throne and when it is fought for, and tells the player when a war ends or a
 * king is crowned. Windows, page and background node don't call each other; what they share is
 * g_kingInfo, which each asks for the state of the war. News of a coronation enters through
 * createLayer, which stores the name in m_newKing. From there announce takes it out again as soon
 * as nothing is in the way, and opens the notice.
 */
#include "doors/king.h"

#include "core/autoCallback.h"
#include "core/clock.h"
#include "game/king/kingNoticeLayer.h"
#include "game/king/kingParts.h"
#include "game/king/kingReplies.h"
#include "kit/HelpInfoBox.h"
#include "kit/airBox.h"
#include "kit/openWindows.h"
#include "kit/playOn.h"
#include "kit/playerIcon.h"
#include "kit/richText.h"
#include "stage/action.h"
#include "state/BuffMode.h"
#include "state/format.h"
#include "state/map/mapStatus.h"
#include "state/perPlayer.h"
#include "state/ready.h"

namespace {

using namespace king;

// Shows the king, or the earlier kings while the throne is empty.
class KingInfo : public BaseLayer {
public:
    KingInfo() {
        // A king in the record is shown without a request; only an empty throne has the history
        // fetched. The layout is loaded by build once there is something to show, so a failed
        // answer closes the window before it was laid out.
        if (const King king = record(); king.player_id != 0) {
            showKing(king);
            return;
        }
        const auto answered = [this](const Reply& reply) {
            reply ? showHistory(recordsIn<PastKing>(reply.data)) : close();
        };
        post("King/getHistoryKing", Json::object(), answered, Busy::yes);
    }

private:
    void build() {
        loadUI("KingOfWar_details_main");
        closeOn("btn_close", Taps::silent);
        actOn("Button_wenhao", [] { HelpInfoBox::show(19); });
        update_time();
        every(1, [this] { update_time(); });
    }

    void update_time() {
        const KingInfoData& war = *g_kingInfo;
        setText("Text_c3", g_tr(war.isKingBattleStarted() ? "kwar_nowTimeStr" : "kwar_nextOpenTimeStr"));
        setText("Text_c3_0", gameTools::convertSecondToString(war.isKingBattleStarted() ? war.secondsLeft()
                                                                                        : war.kingBattleSoonTime()));
    }

    void showKing(const King& king) {
        build();
        ui("king").setVisible(true);
        loadPlayerIcon(ui("head"), king.avatar_id);
        setText("nick", king.nick);
        setText("guild", g_tr("allianceName") + " " + king.guild_name);
        ui<Image>("flag").setPath(flagPicture(king.guild_icon_id));
    }

    void showHistory(std::vector<PastKing> kings) {
        build();
        // The latest reign comes first. The rank in each row is taken from the record, not from
        // its place in this order.
        std::ranges::stable_sort(kings, std::greater{}, &PastKing::start_time);
        ui<ListView>("ListView_2").fill(static_cast<int>(kings.size()), [kings](int i) {
            const NodePtr row = stage::loadLayout("KingOfWar_details_list1");
            const auto date = g_clock->localFields(kings[i].start_time);
            loadPlayerIcon(row->get("head"), kings[i].avatar_id);
            write(*row, "Text_6", kings[i].nick);
            write(*row, "Text_7", g_tr("kwar_oldking", {{"rank", kings[i].rank}}));
            write(*row, "Text_7_0", localization::fill("%d-%d-%d", {date.year, date.month, date.day}));
            return row;
        });
    }
};

class Notice : public BaseLayer {
public:
    explicit Notice(const std::string& nick) {
        using namespace stage;
        loadUI("zhuchengjiemian_06");
        setText("Text_2", nick);
        Node& panel = ui("Panel_1");
        panel.setCascade(true, false);
        panel.setScale(0.3);
        // The panel grows from 0.3 to its full size in 0.3 seconds, stands for 4, fades for 0.5
        // and then closes the window: 4.8 seconds in all.
        panel.run(sequence({scaleTo(0.3, 1), delay(4), fadeOut(0.5), call([this] { close(); })}));
        playOn(ui("scale_node"), "Effect_QuanPingYanHua").setScale(2.5);
    }
};

bool isOnBattlefield() {
    const int map = changeMapScene::getCurrentMapStatus();
    return map == m_MapEnum::guildwar || map == m_MapEnum::citybattle;
}

constinit PerPlayer<std::optional<std::string>> m_newKing;  // the name, until the coronation has been shown

// Shows the last coronation. It waits while a window is open or the player is on a battle map.
void announce() {
    // When something is in the way, the function queues itself and returns. The name stays in
    // m_newKing, so a newer one can still replace it.
    if (windowIsOpen() || isOnBattlefield()) return void(g_autoCallback->addVelaList(announce, 1));
    // Needs a name in m_newKing. Taking it out also tells createLayer that no announcement is
    // waiting any more.
    openWindow<Notice>(*std::exchange(*m_newKing, std::nullopt));
}

// Compares the state of the war with that of a second ago and shows the toast when it goes from
// running to not running. As isFought_ starts as false, a node made after the war stays silent.
class EndOfWar : public Bound {
public:
    EndOfWar() {
        every(1, [this] {
            const bool wasFought = std::exchange(isFought_, g_kingInfo->isKingBattleStarted());
            if (wasFought && !isFought_) toast("kwar_close");
        });
    }

private:
    bool isFought_ = false;
};

// The page of the activity window with the countdown to the war for the throne.
class ActivityKingWarLayer : public BaseWidget {
public:
    ActivityKingWarLayer() {
        constexpr int picture = 1030143;
        LoadUI("TheWar_main1");
        setPicture("Panel_renwu", picture);
        setText("Text_3", g_tr("kingWarHeadline"));
        gameTools::createRichText(ui<Label>("Text_3_0"), g_tr("kingWarRules"));
        actOn("Button_1", kingInfoLayer::open);
        every(1, [this] { tick(); });
        // Shows a change at once instead of at the next tick of the timer.
        g_kingInfo->changed.on(life(), [this](const King&, const King&) { tick(); });
        tick();
    }

private:
    void tick() {
        // Until the data is ready the war counts as not running, and isKingBattleStarted isn't
        // asked.
        const bool runs = ready(*g_kingInfo) && g_kingInfo->isKingBattleStarted();
        ui("Text_2_0").setVisible(!runs);
        setText("Text_2",
                runs ? g_tr("kwar_Opening") : gameTools::convertSecondToString(g_kingInfo->kingBattleSoonTime()));
    }
};

}  // namespace

void kingInfoLayer::open() { openWindow<KingInfo>(); }

void kingNoticeLayer::createLayer(const Value& push) {
    // Only the player who was crowned asks for his buffs anew.
    if (isMe(push["king_player_id"].integer())) g_BuffMode->RequestData_Async();
    g_kingInfo->RequestData_Async();
    // Has to be read before the name is replaced. If a name was waiting, announce is already
    // queued and will show the newer one: when B is crowned while A still waits, only B is shown.
    // A second call would queue a second run, which would find no name left.
    const bool waits = m_newKing->has_value();
    *m_newKing = push["king_nick"].text();
    if (!waits) announce();
}

stage::NodePtr kingWarEnd::create() { return std::make_shared<EndOfWar>(); }

stage::NodePtr kingWarPage::create() { return std::make_shared<ActivityKingWarLayer>(); }
