#pragma once
#include <string>

#include "kit/ui.h"

namespace data {
struct General;
}
struct PlayerGeneral;
struct PlayerEquipMaster;

// Explanations of things. A tap on a node with a tip opens a small panel beside it, and the next touch anywhere closes
// the panel. A node has one tip; a new one replaces it. The content of a panel is looked up when it opens.
class ItemTips {
public:
    void tip(Node& node, int dropType, int configId);              // Consts::DropType
    void tipStr(Node& node, std::string title, std::string text);  // with markup
    void tipMasterEquipmentByServerData(Node& node, const PlayerEquipMaster& treasure);
    void tipGodGeneralData(Node& node, const data::General& general);  // the skill of a god general
    void tipGeneralByServerData(Node& node, const PlayerGeneral& general);
    // Slot 1 to 3; an empty slot gets no tip.
    void tipGeneralBattleSkill(Node& node, const PlayerGeneral& general, int slot);
    void clearTip(Node& node);
};

inline ItemTips* g_itemTips = nullptr;
