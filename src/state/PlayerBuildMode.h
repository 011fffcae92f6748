#pragma once
#include <array>
#include <map>
#include <unordered_map>

#include "core/Consts.h"
#include "state/model.h"

namespace data {
struct Build;
}

// The work of a building. The server sends one of three shapes, each with its own fields.
struct WorkContent {
    int science_id{};                  // institute
    int soldierId{}, trapId{}, num{};  // camps and workshop
    struct Wounded {
        long long id{};
        int soldier_id{}, num{};
        bool operator==(const Wounded&) const = default;
    };
    std::vector<Wounded> soldier;  // hospital
    bool operator==(const WorkContent&) const = default;
};

namespace data {
template <>
bool read(WorkContent& out, Element from);
}

// One building of the home city.
struct PlayerBuild {
    long long id{};
    int build_id{};         // id of Build
    int origin_build_id{};  // m_BuildOriginType
    int build_level{};
    int position{};     // id of Build_position
    int status{};       // m_BuildStatus
    int queue_index{};  // the queue that builds it: 1 the free one, 2 the hired one
    long long build_begin_time{}, build_finish_time{}, work_begin_time{}, work_finish_time{};
    WorkContent work_content;
    int general_id_1{};  // the stationed general; 0 without one
    long long last_change_general_time{};
    m_BuildNeedHelpType need_help{};
    long long resource_start_time{};
    double resource_in{};              // output an hour
    long long ex_addition_end_time{};  // end of the output bonus
    bool operator==(const PlayerBuild&) const = default;
};

// The buildings by their server id. A look-up returns null if there is no such building.
class PlayerBuildMode : public Model<std::map<long long, PlayerBuild>> {
public:
    using Build = std::shared_ptr<const PlayerBuild>;

    PlayerBuildMode() : Model("PlayerBuild") {}

    // Stores the building of a reply. A record without an id means that the place is empty now. This raises
    // `placeChanged` and not `changed`, so whoever follows the buildings needs both signals.
    void updateSingleBuildData(const Value& record, int place);
    host::Signal<int> placeChanged;  // with the place

    Build FindBuild_ID(long long id);
    Build FindBuild_Place(int place);
    Build FindBuild_OriginID(int kind);
    Build FindBuild_high_OriginID(int kind);
    Build FindBuild_low_OriginID(int kind);
    std::vector<Build> FindBuild_Table_OriginID(int kind);

    Build FindBuild_ConfigID(int configId);         // of exactly that kind and level
    Build FindBuild_origin_ConfigID(int configId);  // of that kind, at any level
    int FindBuildCount_lv_more_ConfigID(int configId);
    Build FindBuild_lv_less_ConfigID(int configId);  // the highest below that level

    Build FindBuild_InFree();    // built by the free queue
    Build FindBuild_InCharge();  // built by the hired queue

    int getMainCityBuilding_lv();
    static int levelOfKind(int kind);  // the highest level; 0 without one. Used as data::LevelOfKind.

    bool FindBuildIsWorkFinish_ID(long long id);
    bool CheckFreeBuildEnd_ID(long long id);  // whether finishing the upgrade is free
    bool CheckHospitalNeedHelp();
    bool CheckInstituteNeedHelp();

    // These read only the table Build.
    static const data::Build* FindBuildConfig_firstBuilding_ConfigID(int configId);
    static const data::Build* FindBuildConfig_lv_1_ConfigID(int configId);
    static const data::Build* FindBuildConfig_lv_Next_ConfigID(int configId);
    static const data::Build* FindBuildConfig_firstBuilding_OriginID(int kind);

private:
    struct Entry {
        int level;
        const PlayerBuild* build;
    };
    void rebuild(const std::map<long long, PlayerBuild>& builds) override;
    const std::vector<Entry>& ofKind(int kind);
    bool needsHelp(int kind, m_BuildNeedHelpType help);

    std::unordered_map<int, std::vector<Entry>> byKind_;  // by rising level
    std::unordered_map<int, const PlayerBuild*> byPlace_;
    std::array<const PlayerBuild*, 2> inQueue_{};
};

inline PlayerBuildMode* g_PlayerBuildMode = nullptr;
