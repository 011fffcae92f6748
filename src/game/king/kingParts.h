#pragma once
#include "core/localization.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "state/AllianceMode.h"
#include "state/PlayerMode.h"
#include "state/kingInfoData.h"

// Helpers that the windows of the king share.
namespace king {

inline void write(Node& below, std::string_view label, std::string_view text) { below.get<Label>(label).setText(text); }

inline bool isMe(long long player) {
    const auto me = g_PlayerMode->held();
    return me && me->id == player;
}

// The king's record, or an empty record if the server sent none.
inline King record() {
    const auto king = g_kingInfo->GetData();
    return king ? *king : King{};
}

inline std::string flagPicture(int iconId) {
    const auto* flag = g_data->alliance_flag.find(g_AllianceMode->getAllianceIconId(iconId));
    return flag ? resManager::getResPath(flag->res_flag) : "";
}

}  // namespace king
