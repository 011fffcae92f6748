#pragma once
#include <optional>

#include "state/AllianceTech.h"
#include "state/model.h"

// The player's alliance; its id is 0 without one.
struct Guild {
    long long id{};
    std::string name, short_name;
    int icon_id{};
    long long leader_player_id{};
    std::string leader_player_nick;
    long long founder{};
    int num{}, max_num{};
    int need_check{};  // 1: applications need approval
    int condition_fuya_level{};
    long long condition_player_power{}, guild_power{};
    std::string notice, desc;
    long long coin{};
    int camp_id{};
    long long change_camp_time{};
    std::optional<long long> current_season_start_date;
    int science_type{};  // technology that the alliance recommends
    int donate_counter{};
    long long donate_date{}, invite_end_time{};
    std::map<int, std::string> GuildRankName;  // names of the ranks 1 to 5; a missing or empty one has the usual name
    long long create_time{}, update_time{};
};

struct GuildMemberInfo {
    long long id{};
    std::string nick;
    int avatar_id{}, level{};
    long long power{};
    int fuya_build_level{}, x{}, y{};
    long long last_online_time{};
    int is_online{};
};

// A member, or an applicant.
struct GuildMember {
    long long id{}, player_id{}, guild_id{};
    int rank{};  // 4 officer, 5 leader
    long long create_time{}, update_time{};
    GuildMemberInfo Player;
};

// The search terms for alliances.
struct GuildSearch {
    int condition_fuya_level = 0, max_num = 0;
    long long condition_player_power = 0;
    int need_check = -1;  // -1: any
};

// The player's own alliance: its record, members, applicants and technologies. `changed` is raised for each of them.
class AllianceMode : public Model<Guild> {
public:
    using Members = std::shared_ptr<const std::vector<GuildMember>>;
    using Member = std::shared_ptr<const GuildMember>;

    AllianceMode();

    AllianceTechs techs;

    // ---- loading
    // Takes the data of Guild/comboGuildMemberInfo; parts that are missing there are cleared.
    void SetAllAllianceData(const Value& data);
    bool reqAllAllianceData() { return RequestData(); }
    void reqAllAllianceDataAsync(Answered done = {}) { request(std::move(done)); }
    bool reqGuildPlayers();
    void reqApplyedMembersAsync(Answered done = {});
    bool reqBaseData();

    // ---- changes; each waits for the server
    Reply reqAlterGuild(const Json& change);  // `type` tells which of the fields count
    Reply reqChangeCamp(int campId);
    bool reqDismissGuild();
    std::function<void()> updateWorldMap = [] {};  // requests the whole world map again; filled by app/wiring.cpp
    void notifyUpdateView() { NotificationUpdateShow(); }

    // ---- applications
    void setRequestNum(int count);
    int getRequestNum() const { return requests_; }
    Members getApplyedMembers() const { return applicants_; }
    void clearAllApplyedMembers();
    int isHaveApplyedMembers();  // number of applicants that this player can accept

    // ---- look-ups
    Ptr getBaseData() { return GetData(); }
    long long getGuildId();
    bool getSelfHaveAlliance() { return getGuildId() > 0; }
    Members getGuildPlayers();  // never null
    Member getSelfGuildPlayerInfo();
    Member getLeaderInfo();
    bool isAllianceManager();
    bool isAllianceLeader();
    std::string getRankNameByRank(int rank);
    int getAllianceIconId(std::optional<int> iconId = {});  // without an id, of the player's alliance
    int getAllianceCampId();
    long long getCampWarCurrentSeasonStatTime() const { return seasonStart_; }
    GuildSearch& getSearchCondition() { return search_; }

    void forget() override;

protected:
    bool accept(const Value& reply) override;
    void rebuild(const Guild& guild) override;

private:
    void apply(const Value& reply);  // takes the parts that the reply has
    Member member(long long playerId);

    Members members_, applicants_;  // never null
    Patience patience_;
    int requests_ = 0;
    long long seasonStart_ = 0;
    GuildSearch search_;
};

inline AllianceMode* g_AllianceMode = nullptr;
