/*
 * Shows the mail windows for the picture run: the lists by category, single mails, a talk, the
 * compose window, a shared report and the notice of attacks while offline. Each screen gets a
 * fresh Play and only brings the window to the wanted state, since the caller draws and saves it
 * afterwards. Lists and short mails go straight through the shared mail steps, while long reports
 * go through readOn, which also scrolls.
 */
#include "doors/mail.h"
#include "stage/text_input.h"
#include "tests/pictures/gallery.h"
#include "tests/play/mail_steps.h"

namespace mail_pictures {

using namespace mailSteps;

// Opens a mail and scrolls its list to a row. The list is looked up only after the patience has
// passed, because it must exist by then, and the cast throws std::bad_cast if ListView_1 is
// another kind of node.
void readOn(Play& play, int category, MailType type, int section, double patience = 2) {
    read(play, category, type);
    play.wait(patience);
    dynamic_cast<ListView&>(*play.find("ListView_1")).showRow(section);
    play.wait(0.1);
}

SCREEN(mail_list_system) { open(play, viewType::System); }
SCREEN(mail_list_battles) { open(play, viewType::BattleReport); }
SCREEN(mail_list_cross) { open(play, viewType::CrossFight); }
SCREEN(mail_list_gathering) { open(play, viewType::CollectionReport); }
SCREEN(mail_list_hunting) { open(play, viewType::MonsterReport); }
SCREEN(mail_list_alliance) { open(play, viewType::Alliance); }
SCREEN(mail_list_talks) { open(play, viewType::ChatInfo); }
SCREEN(mail_read_gift) { read(play, viewType::System, MailType::LimitRankGift); }
SCREEN(mail_read_invitation) { read(play, viewType::Alliance, MailType::AllianceInvite); }
SCREEN(mail_read_rally) { read(play, viewType::Alliance, MailType::AllianceGather); }
SCREEN(mail_read_talk) { read(play, viewType::ChatInfo, MailType::ChatSingle); }
SCREEN(mail_read_group) { read(play, viewType::ChatInfo, MailType::ChatGroup); }
SCREEN(mail_scouts) { readOn(play, viewType::SpyReport, MailType::Detect, 0, 0); }
SCREEN(mail_scouts_troops) { readOn(play, viewType::SpyReport, MailType::Detect, 3, 0); }
SCREEN(mail_scouts_more) { readOn(play, viewType::SpyReport, MailType::Detect, 4, 0); }
SCREEN(mail_battle) { readOn(play, viewType::BattleReport, MailType::AtkCityWin, 0, 0.5); }
SCREEN(mail_battle_spoils) { readOn(play, viewType::BattleReport, MailType::AtkCityWin, 2); }
SCREEN(mail_battle_players) { readOn(play, viewType::BattleReport, MailType::AtkCityWin, 9); }
SCREEN(mail_battle_generals) { readOn(play, viewType::BattleReport, MailType::AtkArmyWin, 4); }
SCREEN(mail_battle_gate) { readOn(play, viewType::CrossFight, MailType::CrossAtkDoor, 0, 0.5); }

SCREEN(mail_battle_player) {
    readOn(play, viewType::BattleReport, MailType::AtkCityWin, 8);
    // Row 8 is the one readOn has just scrolled to, and its last child is the entry whose Button_1
    // gets tapped.
    tapIn(play, *dynamic_cast<ListView&>(*play.find("ListView_1")).row(8)->children().back(), "Button_1");
}

SCREEN(mail_write) {
    MailContentWritePop::open("渭水老翁");
    play.wait(0.1).tap("content_node");
    stage::textInput::typed()(
        "河西盟近日屡屡犯境，我愿领本部兵马为先锋，请盟主定下集结的时辰，再告知各位盟友。\n\n燕云骑 顿首");
}

SCREEN(mail_shared) {
    // Loads the reports first, because the newest id is read from the data held by g_MailMode.
    g_MailMode->RequestData(viewType::BattleReport, MailMode::older, 0);
    MailSpyBattleReport::openShared(g_MailMode->getDataMaxMinId(viewType::BattleReport).max);
    play.wait(0.5);
}

SCREEN(mail_attacked) {
    g_MailMode->RequestData(viewType::BattleReport, MailMode::older, 0);
    // Puts the loaded reports back to unread before the check for attacks runs.
    for (const MailEntryPtr& entry : g_MailMode->getListData(viewType::BattleReport))
        entry->mail.read_flag = ReadFlag::unread;
    MailHelper::isAttackedWhenOffline();
    AttackedNotice::show();
}

}  // namespace mail_pictures
