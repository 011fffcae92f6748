#pragma once
#include <map>
#include <memory>

#include "data/alliance.h"
#include "state/model.h"

// The alliance's progress in one technology, an entry of "GuildScience".
struct GuildScience {
    long long id{};
    int science_level_type{}, science_type{}, science_level{}, science_exp{};
    int status{};  // 0 collects donations, 1 waits for a manager to start the level, 2 the level is being raised
    long long finish_time{};
};

// One technology as the screens show it.
struct AllianceTech {
    long long Id{};
    data::Alliance_science Config;  // a copy: `star` is the number of stars to light
    GuildScience ServerData;
    int ServerConfigLevel{}, Level{}, Status{};  // `Level` is the one to show
    long long FinishTime{};
    int Exp{};
    bool IsCanLevelUp{};

    void initWithConfigId(int id);
    void updateExtraInfo(const GuildScience& entry);  // an entry without a row in the tables changes nothing
};

// All technologies of the alliance, each with its state: g_AllianceMode->techs.
class AllianceTechs : public Model<std::vector<GuildScience>> {
public:
    using List = std::vector<std::shared_ptr<const AllianceTech>>;

    AllianceTechs();

    void reqTechDataAsync(Answered done = {}) { request(std::move(done)); }

    void update(const GuildScience& entry);  // stores a single technology from another reply

    // Technologies on one tab of the window, in the order of the table.
    List getTechDataByLevelType(int levelType) const;
    List getAllianceTechListByScienceType(int scienceType) const;
    List getAllAllianceTechs() const;

protected:
    void rebuild(const std::vector<GuildScience>& entries) override;

private:
    using ByKind = std::map<std::pair<int, int>, std::shared_ptr<const AllianceTech>>;  // level type, science type
    ByKind untouched_, techs_;
};
