#pragma once
#include <string>

#include "kit/ui.h"

namespace data {
struct General;
}
struct PlayerGeneral;
struct PlayerEquipMaster;

// Explains things: a tap on a node that has a tip opens a small panel beside it, and the next touch anywhere closes it.
// A node has one tip; a new one takes the place of the old. What a panel says is looked up when it opens.
class ItemTips {
public:
    void tip(Node& node, int dropType, int configId);              // Consts::DropType
    void tipStr(Node& node, std::string title, std::string text);  // with markup
    void tipMasterEquipmentByServerData(Node& node, const PlayerEquipMaster& treasure);
    void tipGodGeneralData(Node& node, const data::General& general);  // his god skill
    void tipGeneralByServerData(Node& node, const PlayerGeneral& general);
    void tipGeneralBattleSkill(Node& node, const PlayerGeneral& general, int slot);  // 1 to 3; nothing for an empty one
    void clearTip(Node& node);
};

inline ItemTips* g_itemTips = nullptr;
