/*
 * Checks how the research model reads the PlayerScience block: which levels are learned, which one
 * is running, and when its end is reported to the server. The tests take rows from the loaded
 * tables instead of writing their own, so they rely on relations between ids rather than on fixed
 * content.
 */
#include "state/Science.h"

#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "tests/play/worlds.h"
#include "tests/state/state.h"

namespace science_test {

// The institute has level 18.
struct Research : Play {
    Research() : Play(aGrownPlayer()) { give("PlayerScience", Json::array()); }
    // Initialised before the constructor's body runs, so the instance exists when the empty block
    // is given.
    Science& all = Science::instance();
    // `science` is the level already learned, 0 for none. `next` is the level that follows or is
    // being learned, and `status` 1 means that it is running.
    static Json entry(int science, int next, int status = 0, std::int64_t end = 0) {
        return {{"science_id", science}, {"next_id", next}, {"status", status}, {"end_time", end}};
    }
};

// A kind of research whose first level requires another research.
const data::Science& aLaterOne() {
    // The limit of 18 keeps the institute from being the obstacle, which leaves the required
    // research as the reason for `unmet`. The tables must hold such a row.
    return *std::ranges::find_if(g_data->science, [](const data::Science& row) {
        return row.level_id == 1 && row.build_level <= 18 && !data::conditionsOf(row).empty();
    });
}

TEST(ScienceState, FollowsWhatTheServerSays) {
    Research play;
    const data::Science& later = aLaterOne();
    const int type = later.science_type_id, wanted = later.condition_science.front();
    EXPECT_EQ(play.all.getStateByType(type), Science::unmet);
    EXPECT_EQ(play.all.getLearningScience().name, "");

    give("PlayerScience", list({Research::entry(wanted, wanted + 1), Research::entry(0, later.id, 1, now() + 600)}));
    EXPECT_TRUE(play.all.isLearned(wanted));
    EXPECT_FALSE(play.all.isLearned(wanted + 1));
    EXPECT_FALSE(play.all.isLearned(later.id));
    EXPECT_EQ(play.all.getStateByType(type), Science::learning);
    EXPECT_EQ(play.all.getLearningScience().name, g_tr(later.name));
    EXPECT_EQ(play.all.getNeedTimeMoney(play.all.item(type)).gems, 290);

    // The levels of a kind have consecutive ids: if level 1 were 101 with five levels, the top
    // would be 105.
    const int top = later.id + later.max_level - 1;
    // A kind that the tables don't have.
    give("PlayerScience", list({Research::entry(top, 0), Research::entry(987654, 0, 1)}));
    EXPECT_EQ(play.all.getStateByType(type), Science::atTop);
    EXPECT_EQ(play.all.getLearningScience().item, nullptr);
}

TEST(ScienceState, ReportsWhatHasEndedUntilTheServerAgrees) {
    Research play;
    const data::Science& first = *data::scienceAt(1, 1);
    give("PlayerScience", list({Research::entry(0, first.id, 1, now() + 10)}));
    play.all.checkSciIsFinishAsync();
    EXPECT_EQ(play.server.count("science/finish"), 0);
    // Goes past the end, 10 seconds ahead. The short wait after the check lets the report go out.
    play.wait(11);
    play.all.checkSciIsFinishAsync();
    play.wait(0.1);
    EXPECT_EQ(play.server.count("science/finish"), 1);
}

TEST(ScienceState, ReportsAgainWhenTheLoginCameBeforeTheAnswer) {
    Research play;
    const Json ended = list({Research::entry(0, data::scienceAt(1, 1)->id, 1, now() - 1)});
    // The number is the running total of reports. Going to the login scene makes the model report
    // the same ended research again.
    for (const int reports : {1, 2}) {
        give("PlayerScience", ended);
        play.all.checkSciIsFinishAsync();
        EXPECT_EQ(play.server.count("science/finish"), reports);
        g_sceneManager->setScene(sceneMode::login);
    }
}

}  // namespace science_test
