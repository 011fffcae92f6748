// Walks the main road by itself against a server that runs beside it, and leaves a picture of each stretch.
// usage: tour FOLDER [STRETCH...]    with stretches, only those are walked after the arrival in the game
#include <gtest/gtest.h>

#include <cstdio>
#include <set>

#include "host/clock.h"
#include "programs/checkout.h"
#include "programs/tour/road.h"
#include "stage/sound.h"
#include "stage/window.h"

namespace {

// A new stretch is a function of a few lines and a row here.
constexpr Step arrival[] = {
    {"update", takeTheUpdate}, {"start", start},           {"register", registerAccount},
    {"server", chooseServer},  {"opening", seeTheOpening}, {"game", load},
};
constexpr Step road[] = {
    {"tutorial", learnTheBasics},
    {"around", lookAround},
    {"four kinds", raiseOtherKinds},
    {"new building", buildOnAnEmptyPlace},
    {"harvest", harvest},
    {"gems", finishForGems},
    {"office", growTheOffice},
    {"bag", lookIntoTheBag},
    {"sign-in", signIn},
    {"world", leaveTheCity},
    {"home", comeHome},
    {"pushes", hearPushes},
    {"alliance", joinAnAlliance},
    {"donation", donate},
    {"chat", greetTheAllies},
    {"another day", closeAndStartAgain},
    {"report", readTheReport},
    {"grown", growUp},
    {"speed-up", speedUpByItems},
    {"duel", fightADuel},
    {"forge", composeAMaterial},
    {"stars", readTheStars},
    {"rankings", seeWhoIsStrongest},
    {"shrine", turnAGeneralGod},
    {"city battle", besiegeACity},
    {"guild war", fightForTheAlliance},
};

double longestWait = 0;

// Walks a stretch. Returns whether its end was reached.
bool go(const Step& step, Walk& walk) {
    std::printf("%-14s", step.name);
    std::fflush(stdout);
    const double begun = host::clock::steady();
    bool arrived = true;
    try {
        step.go(walk);
    } catch (const std::exception& fault) {
        std::printf("The tour ended here, %s\n", fault.what());
        arrived = false;
    }
    arrived = arrived && !testing::Test::HasFailure();
    const double wait = walk.takeLongestWait();
    longestWait = std::max(longestWait, wait);
    if (arrived) std::printf("%5.1f s %5.0f ms\n", host::clock::steady() - begun, wait * 1000);
    walk.picture(step.name);
    return arrived;
}

}  // namespace

void require(bool holds, const char* what) {
    if (!holds) throw std::runtime_error(std::string("not so: ") + what);
}

int main(int count, char** words) {
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window::open();
    bool arrived = true;
    {
        Walk walk(count > 1 ? words[1] : "pictures");
        const std::set<std::string_view> chosen(words + std::min(count, 2), words + count);
        for (const Step& step : arrival) arrived = arrived && go(step, walk);
        for (const Step& step : road)
            if (chosen.empty() || chosen.contains(step.name)) arrived = arrived && go(step, walk);
    }
    stage::sound::close();
    std::printf("longest wait between two frames: %.0f ms\n", longestWait * 1000);
    return arrived ? 0 : 1;
}
