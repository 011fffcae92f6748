#pragma once
#include "programs/tour/walk.h"

// The stretches of the tour. Each file holds those of one place.

void require(bool holds, const char* what);

// The menu is named, because other nodes have buttons of the same names.
constexpr const char* mainMenu = "zhuchengjiemian_02";

// ---- arrival.cpp
void takeTheUpdate(Walk& walk);  // the server offers the sample of tools/manifest.py
void start(Walk& walk);
void registerAccount(Walk& walk);
void chooseServer(Walk& walk);
void seeTheOpening(Walk& walk);
void load(Walk& walk);
void comeBack(Walk& walk);            // closes the game and logs in again
void closeAndStartAgain(Walk& walk);  // checks that everything is as it was
void growUp(Walk& walk);              // turns the account into a mid-game one
// Sends a request to the server beside the tour, about the account that plays.
void control(const char* wish);

// ---- tutorial.cpp
void learnTheBasics(Walk& walk);
void heedTheAdviser(Walk& walk);  // follows the tutorial's guides that are due

// ---- activities.cpp
void signIn(Walk& walk);

// ---- city.cpp
void tapBuilding(Walk& walk, int place);
// Taps the building, and then that button of its ring.
void choose(Walk& walk, int place, int menu);
void lookAround(Walk& walk);
void raiseOtherKinds(Walk& walk);
void buildOnAnEmptyPlace(Walk& walk);
void harvest(Walk& walk);
void finishForGems(Walk& walk);
void growTheOffice(Walk& walk);
void speedUpByItems(Walk& walk);
void lookIntoTheBag(Walk& walk);

// ---- world.cpp
void leaveTheCity(Walk& walk);
void comeHome(Walk& walk);
void readTheReport(Walk& walk);  // the report of the army that the tutorial has sent
void hearPushes(Walk& walk);

// ---- wars.cpp
void besiegeACity(Walk& walk);
void fightForTheAlliance(Walk& walk);

// ---- alliance.cpp
void joinAnAlliance(Walk& walk);
void donate(Walk& walk);
void greetTheAllies(Walk& walk);

// ---- forge.cpp
void composeAMaterial(Walk& walk);

// ---- observatory.cpp
void readTheStars(Walk& walk);
void seeWhoIsStrongest(Walk& walk);

// ---- gods.cpp
void turnAGeneralGod(Walk& walk);

// ---- arena.cpp
void fightADuel(Walk& walk);
