#pragma once
#include "game/mail/battleReport.h"
#include "kit/ui.h"
#include "state/MailMode.h"

// A battle report as a list of sections, in the mail window and where it was shared.
namespace battleSections {

// The report of a mail, as its owner sees it.
struct Report : BattleReportData {
    explicit Report(const Mail& mail);

    bool attack, won;
    bool onBattleMap;  // its tiles are not the world's
    bool atDoorOrBase;
    bool againstNpc() const { return type == BattleSubType::King_PVE || type == BattleSubType::King_NPC; }
};

// Fills the list a section at a time; that ends with the list.
void show(ListView& list, const Mail& mail);

// Fills "player_left", "player_right" and the seal of the outcome: in the report's head, or in short for its row.
void showSides(Node& head, const Report& report, bool inRow);

// Nothing at all, or a head and rows below it. Rows are made when their turn comes, while the report is still there.
struct Section {
    NodePtr head{};
    std::size_t rows = 0;
    std::function<NodePtr(std::size_t index)> row{};
    double pause = 0;  // before each row; at least a frame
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
