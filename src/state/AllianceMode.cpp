/*
 * Keeps the player's alliance with its members and applicants, and sends the requests that change
 * it. Full loads go through accept() and SetAllAllianceData(), which empty the parts that a reply
 * lacks, while partial replies go straight to apply() and leave other lists alone. The questions
 * about rank build on each other: they find the player in the member list, which is loaded on
 * demand and may make the caller wait. Lists are replaced as a whole, so a list that was handed
 * out earlier keeps its content.
 */
#include "state/AllianceMode.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "state/AllianceCommentData.h"
#include "state/PlayerMode.h"

namespace {

constexpr int officer = 4, leader = 5;

AllianceMode::Members membersOf(const Value& part) {
    return std::make_shared<std::vector<GuildMember>>(part.as<std::vector<GuildMember>>());
}

}  // namespace

// Both lists start empty rather than null, because readers such as getGuildPlayers() use them
// without a check.
AllianceMode::AllianceMode()
    : Model("Guild", "Guild/comboGuildMemberInfo"), members_(membersOf({})), applicants_(membersOf({})) {}

// ---- loading

void AllianceMode::SetAllAllianceData(const Value& data) {
    // Clearing comes before apply(), which skips missing lists and would leave the old ones in
    // place. The blank record has id 0, which means no alliance.
    if (!data.has("Guild")) store(std::make_shared<Guild>());
    if (!data.has("PlayerGuild")) members_ = membersOf({});
    if (!data.has("PlayerGuildRequest")) clearAllApplyedMembers();
    apply(data);
}

void AllianceMode::apply(const Value& reply) {
    if (const Value members = reply["PlayerGuild"]; members.isBlock()) members_ = membersOf(members);
    // The count follows the list here, but setRequestNum() can also set it without any list.
    if (const Value applicants = reply["PlayerGuildRequest"]; applicants.isBlock()) {
        applicants_ = membersOf(applicants);
        requests_ = static_cast<int>(applicants_->size());
    }
    SetData(reply["Guild"]);
    if (const Value board = reply["GuildBoard"]) {
        g_allianceCommentData->SetData(board);
        g_allianceCommentData->NotificationUpdateShow();
    }
}

bool AllianceMode::accept(const Value& reply) {
    // An empty reply has to stop here; SetAllAllianceData() would take it as a player without
    // alliance, members and applicants.
    if (!reply) return false;
    SetAllAllianceData(reply);
    NotificationUpdateShow();
    return true;
}

void AllianceMode::rebuild(const Guild& guild) {
    // A record without the date keeps the one known before; only forget() sets it back to 0.
    if (guild.current_season_start_date) seasonStart_ = *guild.current_season_start_date;
}

void AllianceMode::forget() {
    Model::forget();
    members_ = membersOf({});
    clearAllApplyedMembers();
    seasonStart_ = 0;
    search_ = {};
}

bool AllianceMode::reqGuildPlayers() {
    // Without an alliance there is nothing to load, which counts as success.
    if (!getSelfHaveAlliance()) return true;
    const Reply reply = g_vhHttp->ask("guild/viewAllMember", {{"guild_id", getGuildId()}});
    if (reply) apply(reply.data);
    return reply.ok;
}

void AllianceMode::reqApplyedMembersAsync(Answered done) {
    g_vhHttp->post("guild/viewAllRequestMember", {{"guild_id", getGuildId()}},
                   [this, done = std::move(done)](const Reply& reply) {
                       if (reply) apply(reply.data);
                       // The callback also runs after a failed request, and after a good one it
                       // already finds the new applicants.
                       if (done) done(reply);
                   });
}

bool AllianceMode::reqBaseData() {
    const Reply reply = g_vhHttp->ask("guild/viewGuildInfo");
    if (reply) SetData(reply.data);
    return reply.ok;
}

// ---- changes

Reply AllianceMode::reqAlterGuild(const Json& change) {
    const Reply reply = g_vhHttp->ask("guild/alterGuild", change);
    // A refused change leaves the record as it was and raises no signal; the caller gets the reply
    // either way.
    if (reply) {
        SetData(reply.data);
        notifyUpdateView();
    }
    return reply;
}

Reply AllianceMode::reqChangeCamp(int campId) {
    const Reply reply = g_vhHttp->ask("guild/changeCamp", {{"camp_id", campId}});
    if (reply) notifyUpdateView();
    return reply;
}

bool AllianceMode::reqDismissGuild() {
    if (!g_vhHttp->ask("guild/dismissGuild")) return false;
    // The alliance is loaded again before the map is requested. The result tells only whether the
    // server dissolved the alliance, not whether this reload worked.
    reqAllAllianceData();
    updateWorldMap();
    return true;
}

// ---- applications

void AllianceMode::setRequestNum(int count) {
    requests_ = count;
    notifyUpdateView();
}

void AllianceMode::clearAllApplyedMembers() {
    applicants_ = membersOf({});
    requests_ = 0;
}

// The count is tested first, because the question about the rank may have to load the members from
// the server.
int AllianceMode::isHaveApplyedMembers() { return requests_ > 0 && isAllianceManager() ? requests_ : 0; }

// ---- answers

long long AllianceMode::getGuildId() {
    const Ptr guild = getBaseData();
    return guild ? guild->id : 0;
}

AllianceMode::Members AllianceMode::getGuildPlayers() {
    // An empty list in an existing alliance means that the members aren't loaded yet, as the
    // player is one of them. An answer without members counts as a failed try. The return below
    // reads members_ afresh, since apply() puts a new list there.
    if (members_->empty() && getSelfHaveAlliance())
        patience_.tries([this] { return reqGuildPlayers() && !members_->empty(); });
    return members_;
}

AllianceMode::Member AllianceMode::member(long long playerId) {
    const Members members = getGuildPlayers();
    const auto found = std::ranges::find(*members, playerId, &GuildMember::player_id);
    // The result shares ownership of the list, so it stays valid after members_ is replaced.
    return found == members->end() ? nullptr : Member(members, &*found);
}

AllianceMode::Member AllianceMode::getSelfGuildPlayerInfo() {
    const auto player = getSelfHaveAlliance() ? g_PlayerMode->GetData() : nullptr;
    return player ? member(player->id) : nullptr;
}

AllianceMode::Member AllianceMode::getLeaderInfo() {
    const Ptr guild = getBaseData();
    return guild && guild->id > 0 && guild->leader_player_id > 0 ? member(guild->leader_player_id) : nullptr;
}

bool AllianceMode::isAllianceManager() {
    const Member self = getSelfGuildPlayerInfo();
    // The leader's rank 5 passes as well. A player who isn't found in the list is no manager.
    return self && self->rank >= officer;
}

bool AllianceMode::isAllianceLeader() {
    const Member self = getSelfGuildPlayerInfo();
    return self && self->rank >= leader;
}

std::string AllianceMode::getRankNameByRank(int rank) {
    const Ptr guild = getBaseData();
    if (guild)
        if (const auto own = guild->GuildRankName.find(rank); own != guild->GuildRankName.end() && !own->second.empty())
            return own->second;
    // Reached without a record and for a missing or empty name; rank 4 then reads the text
    // "allianceRankName4".
    return g_tr("allianceRankName" + std::to_string(rank));
}

int AllianceMode::getAllianceIconId(std::optional<int> iconId) {
    if (!iconId) {
        const Ptr guild = getBaseData();
        iconId = guild ? guild->icon_id : 0;
    }
    // Lifts 0 and other ids below the default to the default icon.
    return std::max<int>(*iconId, Consts::AllianceIconDefaultId);
}

int AllianceMode::getAllianceCampId() {
    const Ptr guild = getBaseData();
    // The alliance's camp goes before the player's own, which counts only without an alliance or
    // while the alliance has no camp.
    if (guild && guild->id > 0 && guild->camp_id > 0) return guild->camp_id;
    const auto player = g_PlayerMode->GetData();
    return player ? player->camp_id : 0;
}
