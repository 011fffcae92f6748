#include <benchmark/benchmark.h>

#include "bench/limits.h"
#include "bench/measure.h"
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

// Glyphs and pictures are there after a first showing, as they are for a player who has been about.
void dearestFrame(benchmark::State& state, Play& play, const std::function<void()>& open, int frames) {
    double worst = 0;
    const auto show = [&] {
        worst = 0;
        for (int frame = 0; frame < frames; ++frame) {
            const double before = bench::milliseconds(CLOCK_THREAD_CPUTIME_ID);
            frame == 0 ? open() : void(play.wait(1.0 / 60));
            worst = std::max(worst, bench::milliseconds(CLOCK_THREAD_CPUTIME_ID) - before);
        }
        play.tap("btn_close").wait(0.1);
    };
    show();
    for (auto _ : state) show();
    state.counters["dearest_ms"] = worst;
}

void listManyMails(benchmark::State& state) {
    constexpr int mails = 500;
    Play play(aGrownPlayer());
    for (Mail mail = reportOf(1); ++mail.id <= mails;) g_MailMode->setMailData(viewType::BattleReport, mail);
    dearestFrame(
        state, play, [] { MailBaseLayer::openAt(viewType::BattleReport); }, mails + 10);
}
BENCHMARK(listManyMails)->Unit(benchmark::kMillisecond)->Iterations(1);

void readGreatBattle(benchmark::State& state) {
    Play play(aGrownPlayer());
    dearestFrame(
        state, play, [mail = reportOf(20)] { MailSpyBattleReport::open(mail); }, 6 * 60);
}
BENCHMARK(readGreatBattle)->Unit(benchmark::kMillisecond)->Iterations(1);

const bench::Limits limits{
    {"500 mails being listed, dearest frame", "listManyMails", "dearest_ms", 8},
    {"a report of 20 players a side, dearest frame", "readGreatBattle", "dearest_ms", 8},
};

}  // namespace
