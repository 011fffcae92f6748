/*
 * Brings alliance windows on the screen for their pictures, seen by a leader or by a player
 * without an alliance. The helpers change the player's standing on the server, fetch the alliance
 * data again so that the client knows of it, and then open the window. They hand the play back, so
 * a screen can tap its way on to the page it wants.
 */
#include "doors/alliance.h"
#include "doors/territory.h"
#include "game/alliance/AllianceCommentLayer.h"
#include "game/alliance/AllianceInviteLayer.h"
#include "game/alliance/AllianceManageLayer.h"
#include "game/alliance/AllianceMemberCleanup.h"
#include "game/alliance/AllianceMissionRewardLayer.h"
#include "game/alliance/AlliancePlayerManageLayer.h"
#include "tests/pictures/gallery.h"
#include "tests/play/alliance_steps.h"

namespace alliance_pictures {

using namespace allianceSteps;

// Open is called without arguments and only after the data have come, so the window is built for a
// leader. An open function that needs arguments comes wrapped in a lambda, like the card of
// alliance 207.
template <class Open>
Play& asLeader(Play& play, Open open) {
    giveRank(play.player(), standin::leader);
    g_clock->ntpServerTime();
    g_AllianceMode->reqAllAllianceData();
    open();
    return play.wait(0.6);
}

Play& asLoner(Play& play) {
    // The player is both the one who asks and the one who is expelled.
    actAs(play, play.player(), "guild/expelPlayer", {{"targetPlayerId", play.player().id}});
    g_AllianceMode->reqAllAllianceData();
    AllianceMainLayer::open();
    return play.wait(0.6);
}

Person& manage(Play& play, int entry) {
    return asLeader(play, [] { AllianceManageLayer::open(); }).tap("entry_" + std::to_string(entry)).wait(0.3);
}

Play& technology(Play& play) {
    return asLeader(play, [] { AllianceTechMainLayer::open(); });
}

SCREEN(alliance_search) { asLoner(play); }
SCREEN(alliance_filter) { asLoner(play).tap("btn_filter"); }
SCREEN(alliance_founding) { asLoner(play).tap("tab_mine").tap("btn_create"); }
// Both taps go to the same name, so the wait gives the first one time to take effect.
SCREEN(alliance_home) { asLeader(play, AllianceMainLayer::open).tap("btn_close").wait(0.3).tap("btn_close"); }
SCREEN(alliance_card) {
    asLeader(play, [] { AllianceInfoLayer::show(207); });
}
SCREEN(alliance_gifts) {
    asLeader(play, [] { AllianceMissionRewardLayer::show(); });
}
SCREEN(alliance_members) {
    asLeader(play, AlliancePlayerManageLayer::open).tap("entry_4").wait(0.2).tap("member_1002107");
}
SCREEN(alliance_applicants) { asLeader(play, AlliancePlayerManageLayer::open).tap("entry_6").wait(0.3); }
SCREEN(alliance_cleanup) {
    asLeader(play, [] { AllianceMemberCleanup::open(); });
}
SCREEN(alliance_invite) {
    asLeader(play, AllianceInviteLayer::open).type("edit_search", "赵").tap("btn_search").wait(0.3);
}
SCREEN(alliance_board) { asLeader(play, AllianceCommentLayer::open); }
SCREEN(alliance_post) { asLeader(play, AllianceCommentLayer::open).tap("slot_2"); }
SCREEN(alliance_post_editor) { asLeader(play, AllianceCommentLayer::open).tap("slot_2").tap("btn_edit"); }
SCREEN(alliance_ranking) { manage(play, 1); }
SCREEN(alliance_notice) { manage(play, 3); }
SCREEN(alliance_recruit) { manage(play, 4); }
SCREEN(alliance_camp) { manage(play, 5); }
SCREEN(alliance_name) { manage(play, 6).tap("btn_save"); }
SCREEN(alliance_flags) { manage(play, 8); }
SCREEN(alliance_rank_names) { manage(play, 9); }
SCREEN(alliance_dissolve) { manage(play, 10); }
SCREEN(alliance_technology) { technology(play).tap("btn_donate_1").wait(3); }
SCREEN(alliance_research) { technology(play).tap("tech_13").wait(0.5); }
SCREEN(alliance_technology_locked) { technology(play).tap("tab_3").wait(3); }
SCREEN(alliance_territory) {
    // The building has to stand before asLeader() fetches the alliance data.
    standing(play, 1, 101);
    asLeader(play, [] { AllianceManorLayer::open(); });
}
SCREEN(alliance_fortress) {
    // Here standing() runs later, inside the lambda, because open() takes its result. Capturing by
    // reference is fine, as asLeader() calls the lambda before it returns.
    asLeader(play, [&] { AllianceManorInfoLayer::open(101, standing(play, 1, 101)); });
}
SCREEN(alliance_warehouse) {
    asLeader(play, [&] { AllianceManorResource::open(AllianceManorResource::store, standing(play, 4, 801)); });
}
// Opened without asLeader(), so the player keeps the rank that the play began with.
SCREEN(alliance_strangers_tower) { AllianceManorDescription::open({.map_element_id = 201, .guild_id = 203}); }

}  // namespace alliance_pictures
