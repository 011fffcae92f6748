/*
 * Builds the content of an alliance mail once, in the constructor: a letter if there is text for
 * it, then details and buttons chosen by the mail type. Questions go through ask, which disables
 * both answers on a tap and runs the chosen action. That action either marks the mail as answered
 * directly or sends the mail's id through answer, which marks it after a successful reply.
 * Warnings and rallies aren't questions: their button leads to a tile or to the battle hall, and
 * the window closes.
 */
#include "core/clock.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/frame.h"
#include "doors/mail.h"
#include "doors/warhall.h"
#include "game/mail/MailContent.h"
#include "game/mail/mailWords.h"
#include "game/mail/reportRows.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"
#include "state/format.h"

namespace {

using reportRows::figure;
using reportRows::write;

std::string count(const Value& fact) { return gameTools::groupedCount(fact.integer()); }

// A notice of an alliance, or a request to the player.
class MailContentAlliance : public MailContent {
public:
    explicit MailContentAlliance(MailListItem& row)
        : MailContent(row, "mail_alliance_content", g_tr("alliance")), facts_(mail().data) {
        const mailWords::Letter letter = mailWords::allianceLetter(mail());
        if (!letter.text.empty()) appendLetter(letter.heading, letter.text, viewType::Alliance);
        switch (mail().type) {
            case MailType::AllianceInvite:
                showInvitation();
                break;
            case MailType::AllianceGather:
                showRally();
                break;
            case MailType::AllianceMoveInvite:
                // The server has no method to refuse. The only method for this mail would move the city.
                ask(
                    "refuse", [this] { markAnswered(); }, "agree", [this] { onAgreeToMoveCity(); });
                break;
            case MailType::AtkWarning:
            case MailType::DetectedWarning:
                offer("btn_accept", "castleAssist", [this] { goThere(); });
                break;
            default:
                break;
        }
        // Comes after the switch, because the cases decide which buttons are visible and what
        // their captions say.
        ui<Panel>("buttons").arrange();
    }

private:
    // Returns the button so that callers can go on with it: ask sets another action, showRally may
    // disable it.
    Button& offer(const char* name, const char* caption, std::function<void()> action) {
        auto& button = ui<Button>(name);
        button.setVisible(true);
        button.setCaption(g_tr(caption));
        actOn(button, std::move(action));
        return button;
    }

    // Offers two answers and takes one. If it fails, the player can answer when the mail is shown again.
    void ask(const char* no, std::function<void()> refuse, const char* yes, std::function<void()> accept) {
        const auto allow = [this](bool open) {
            for (const char* name : {"btn_refuse", "btn_accept"}) ui<Button>(name).setEnabled(open);
        };
        // Captures by value, since the tap comes long after ask has returned and its parameters
        // are gone. The copy of allow holds nothing but the pointer to this object.
        const auto turnDown = [=] {
            g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
            allow(false);
            refuse();
        };
        // No action is passed to offer here. The real one is set with Taps::silent, because
        // turnDown plays its own sound.
        actOn(offer("btn_refuse", no, {}), turnDown, Taps::silent);
        offer("btn_accept", yes, [=] {
            allow(false);
            accept();
        });
        // An answered mail still shows both buttons, but disabled.
        allow(!isAnswered());
    }

    // Returns false and leaves the mail unanswered if the request fails. Marking it earlier would
    // disable the buttons the next time the mail is shown, though the server knows of no answer.
    bool answer(const char* method) {
        if (!g_vhHttp->ask(method, {{"mail_id", mail().id}})) return false;
        markAnswered();
        return true;
    }

    // Leads away from a battle map, too. Links in reports don't.
    void goThere() {
        changeMapScene::gotoWorld_BigTileIndex(facts_["x"].as<int>(), facts_["y"].as<int>());
        window().close();
    }

    void showInvitation() {
        const Value guild = facts_["from_guild"];
        const NodePtr card = stage::loadLayout("mail_alliance_guild");
        // The camp's short name follows the guild's name. With camp_id 2 the key is
        // "city_battle_short_camp2"; if there is no such text, nothing is added.
        write(*card, "name",
              guild["name"].text() + g_tr_original("city_battle_short_camp" + guild["camp_id"].text()).value_or(""));
        write(card->get("leader"), "value", facts_["guild_leader"]["nick"].text());
        write(card->get("members"), "value", guild["num"].text());
        write(card->get("power"), "value", count(guild["guild_power"]));
        // For an unknown icon_id the layout's own picture stays.
        if (const data::Alliance_flag* flag = g_data->alliance_flag.find(guild["icon_id"].integer()))
            card->get<Image>("flag").setPath(resManager::getResPath(flag->res_flag));
        list().append(reportRows::stack({reportRows::title(g_tr("guildInfo")), card}));

        ask(
            "mainAllianceRefuse", [this] { answer("guild/refuseInvite"); }, "mainAllianceJoint",
            [this] { onJoinIn(); });
        // Writing to the sender of the invitation doesn't count as an answer, so this button stays
        // outside ask and can be used at any time.
        offer("btn_reply", "mainAllianceSend",
              [this] { MailContentWritePop::open(facts_["from_player"]["nick"].text()); });
    }

    void onJoinIn() {
        // Checked at the tap, since the player may have joined an alliance after the invitation
        // came. No request is sent then, and the mail stays unanswered.
        if (g_AllianceMode->getSelfHaveAlliance()) return toast("GuildForbitToJoinAgain");
        answer("guild/agreeInvite");
    }

    void onAgreeToMoveCity() {
        // The map is shown only after the server has agreed. After a failure the window stays
        // open.
        if (answer("guild/handleChangeCastleLocation")) goThere();
    }

    void showRally() {
        const auto line = [](const char* key, const std::string& value) { return figure(g_tr(key) + "：", value); };
        std::vector<NodePtr> soldiers;
        // The server numbers the kinds from 1, and the size of the list before each insertion
        // gives the number: infantry reads "1", vehicles "4". Changing the order of the names
        // would mix up the figures.
        for (const char* kind : {"infantry", "cavalry", "archer", "vehicles"})
            soldiers.push_back(line(kind, count(facts_["soldier"][std::to_string(soldiers.size() + 1)])));
        list().append(reportRows::stack(
            {reportRows::title(g_tr("armyProperty"),
                               g_tr("gatherTime", {{"time", MailHelper::timeText(facts_["end_time"].integer())}})),
             reportRows::inTwoColumns(
                 {line("armyHead", battleReport::generalName(facts_["leader_general_id"].as<int>())),
                  line("armyEnter", facts_["general_num"].text()), figure(g_tr("Power"), count(facts_["power"])),
                  line("weight", count(facts_["weight"]))}),
             reportRows::title(g_tr("armyNumber")), reportRows::inTwoColumns(soldiers)}));
        offer("btn_accept", "gotoGatherPos", [this] { onGather(); }).setEnabled(stillGathers());
    }

    // A rally that ends at this very second is already over.
    bool stillGathers() const { return facts_["end_time"].integer() > g_clock->getCurServerTime(); }

    void onGather() {
        // Asked again at the tap, because the button was enabled when the mail was laid out and
        // the time may have run out since.
        if (!stillGathers()) return toast("gatherTimeExceed");
        BattleHallView::open();
        window().close();
    }

    Value facts_;
};

}  // namespace

NodePtr mailContent::alliance(MailListItem& row) { return std::make_shared<MailContentAlliance>(row); }
