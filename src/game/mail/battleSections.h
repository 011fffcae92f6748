#pragma once
#include "game/mail/battleReport.h"
#include "kit/ui.h"
#include "state/MailMode.h"

// A battle report as a list of sections, for the mail window and for shared reports.
namespace battleSections {

// The report of a mail, as its owner sees it.
struct Report : BattleReportData {
    explicit Report(const Mail& mail);

    bool attack, won;
    bool onBattleMap;  // its tiles aren't those of the world map
    bool atDoorOrBase;
    bool againstNpc() const { return type == BattleSubType::King_PVE || type == BattleSubType::King_NPC; }
};

// Fills the list section by section. Stops when the list ends.
void show(ListView& list, const Mail& mail);

// Fills "player_left", "player_right" and the seal with the outcome, in the head of the report or in its row.
void showSides(Node& head, const Report& report, bool inRow);

// A section is empty, or has a head with rows below it. Rows are made when they are needed.
struct Section {
    NodePtr head{};
    std::size_t rows = 0;
    std::function<NodePtr(std::size_t index)> row{};
    double pause = 0;  // seconds before each row; at least one frame
};
Section getHeaderInfoItem(const Report& report);
Section getDurabilityItem(const Report& report);
Section getResourceInfoItem(const Report& report);
Section getDropItem(const Report& report);
Section getPowerLostItem(const Report& report);
Section getGodSkillItem(const Report& report);
Section getTroopInfoItem(const Report& report);
Section getDamageInfoItem(const Report& report);
Section getTroopAttrItem(const Report& report);

}  // namespace battleSections
