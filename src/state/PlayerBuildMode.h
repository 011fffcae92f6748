#pragma once
#include <array>
#include <map>
#include <unordered_map>

#include "core/Consts.h"
#include "state/model.h"

namespace data {
struct Build;
}

// What a building works on. The server writes one of three shapes.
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
    int build_id{};         // row of Build
    int origin_build_id{};  // m_BuildOriginType
    int build_level{};
    int position{};     // row of Build_position
    int status{};       // m_BuildStatus
    int queue_index{};  // while it is built: 1 the free queue, 2 the bought one
    long long build_begin_time{}, build_finish_time{}, work_begin_time{}, work_finish_time{};
    WorkContent work_content;
    int general_id_1{};  // the general stationed here; 0 for none
    long long last_change_general_time{};
    m_BuildNeedHelpType need_help{};
    long long resource_start_time{};
    double resource_in{};              // an hour
    long long ex_addition_end_time{};  // of an item's bonus on the output
    bool operator==(const PlayerBuild&) const = default;
};

// The buildings by their server id. Look-ups give nothing where there is no such building.
class PlayerBuildMode : public Model<std::map<long long, PlayerBuild>> {
public:
    using Build = std::shared_ptr<const PlayerBuild>;

    PlayerBuildMode() : Model("PlayerBuild") {}

    // Takes the one building that a reply holds; a record without an id means that the place is empty now. Raises no
    // `changed`: who asked redraws the place.
    void updateSingleBuildData(const Value& record, int place);
    host::Signal<int> placeChanged;  // after that, with the place

    Build FindBuild_ID(long long id);
    Build FindBuild_Place(int place);
    Build FindBuild_OriginID(int kind);
    Build FindBuild_high_OriginID(int kind);
    Build FindBuild_low_OriginID(int kind);
    std::vector<Build> FindBuild_Table_OriginID(int kind);

    Build FindBuild_ConfigID(int configId);         // exactly that kind and level
    Build FindBuild_origin_ConfigID(int configId);  // any of that kind
    int FindBuildCount_lv_more_ConfigID(int configId);
    Build FindBuild_lv_less_ConfigID(int configId);  // the highest one below that level

    Build FindBuild_InFree();    // what the free queue builds
    Build FindBuild_InCharge();  // what the bought queue builds

    int getMainCityBuilding_lv();
    static int levelOfKind(int kind);  // the highest; 0 without one. Serves as data::LevelOfKind.

    bool FindBuildIsWorkFinish_ID(long long id);
    bool CheckFreeBuildEnd_ID(long long id);  // so near its end that finishing costs nothing
    bool CheckHospitalNeedHelp();
    bool CheckInstituteNeedHelp();

    // Of the table alone.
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
