#pragma once
#include "programs/tour/walk.h"

// The stretches of the road, in the files of the places they lead through.

void require(bool holds, const char* what);

constexpr const char* mainMenu = "zhuchengjiemian_02";  // others bear the names of its buttons too

// ---- arrival.cpp
void takeTheUpdate(Walk& walk);  // the sample of tools/manifest.py
void start(Walk& walk);
void registerAccount(Walk& walk);
void chooseServer(Walk& walk);
void seeTheOpening(Walk& walk);
void load(Walk& walk);
void comeBack(Walk& walk);            // closes the game and logs in again
void closeAndStartAgain(Walk& walk);  // everything is as it was
void growUp(Walk& walk);              // the account becomes a mid-game one
void control(const char* wish);       // to the server beside the tour, about the account that plays

// ---- tutorial.cpp
void learnTheBasics(Walk& walk);
void heedTheAdviser(Walk& walk);  // follows the guides whose time has come

// ---- activities.cpp
void signIn(Walk& walk);

// ---- city.cpp
void tapBuilding(Walk& walk, int place);
void choose(Walk& walk, int place, int menu);  // taps the building, and then that button of the ring around it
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
void readTheReport(Walk& walk);  // of the army that the tutorial sent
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
