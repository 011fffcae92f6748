#include "bench/first_showing.h"
#include "game/mail/MailBaseLayer.h"
#include "game/mail/MailSpyBattleReport.h"
#include "standin/battles.h"

// A full mailbox and a large battle report: how long the slowest frame takes before anything is drawn.
namespace {

Mail reportOf(int playersASide) {
    const auto party = [&](int firstId) {
        standin::Party side;
        for (int id = firstId; id < firstId + playersASide; ++id)
            side.fighters.push_back({id, "领主" + std::to_string(id), 1 + id % 16, standin::madeUpTroops(22, id)});
        return side;
    };
    Mail mail;
    mail.type = MailType::AtkCityWin;
    mail.data =
        *Value::parse(standin::battleReport(standin::fight(party(100), party(200)), BattleSubType::Normal).dump());
    return mail;
}

double listManyMails() {
    constexpr int mails = 500;
    bench::Arrived play;
    // The condition raises the id, so each mail is stored with its own, and the loop ends once the
    // id passes 500.
    for (Mail mail = reportOf(1); ++mail.id <= mails;) g_MailMode->setMailData(viewType::BattleReport, mail);
    const FrameWatch watch;
    MailBaseLayer::openAt(viewType::BattleReport);
    // At 60 frames a second this is 8.5 seconds or 510 frames: one for each mail and ten to spare.
    play.wait((mails + 10) / 60.0).tap("btn_close");
    return watch.slowest();
}
const bench::FirstShowing list{"listManyMails", listManyMails, "500 mails being listed, slowest frame", 20};

double readGreatBattle() {
    bench::Arrived play;
    const Mail mail = reportOf(20);
    const FrameWatch watch;
    MailSpyBattleReport::open(mail);
    play.wait(6).tap("btn_close");
    return watch.slowest();
}
const bench::FirstShowing report{"readGreatBattle", readGreatBattle, "a report of 20 players a side, slowest frame", 8};

}  // namespace
