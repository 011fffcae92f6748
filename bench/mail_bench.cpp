#include <benchmark/benchmark.h>

#include "bench/dearest_frame.h"
#include "bench/limits.h"
#include "game/mail/MailBaseLayer.h"
#include "game/mail/MailSpyBattleReport.h"
#include "standin/battles.h"
#include "tests/play/play.h"
#include "tests/play/worlds.h"

// A full mailbox and a great battle: what the dearest frame costs before anything is drawn.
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

void listManyMails(benchmark::State& state) {
    constexpr int mails = 500;
    Play play(aGrownPlayer());
    for (Mail mail = reportOf(1); ++mail.id <= mails;) g_MailMode->setMailData(viewType::BattleReport, mail);
    bench::dearestFrame(
        state, play, [] { MailBaseLayer::openAt(viewType::BattleReport); }, mails + 10, "btn_close");
}
BENCHMARK(listManyMails)->Unit(benchmark::kMillisecond)->Iterations(1);

void readGreatBattle(benchmark::State& state) {
    Play play(aGrownPlayer());
    bench::dearestFrame(
        state, play, [mail = reportOf(20)] { MailSpyBattleReport::open(mail); }, 6 * 60, "btn_close");
}
BENCHMARK(readGreatBattle)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits limits{
    {"500 mails being listed, dearest frame", "listManyMails", "dearest_ms", 8},
    {"a report of 20 players a side, dearest frame", "readGreatBattle", "dearest_ms", 8},
};

}  // namespace
