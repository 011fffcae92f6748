#pragma once
#include <map>
#include <string_view>
#include <unordered_map>

#include "data/buffs.h"
#include "state/model.h"

// One of the player's buffs: its present value and its timed parts. The value is per ten thousand or a fixed number, as
// its row of Buff says.
struct PlayerBuff {
    double v{};
    struct Part {
        long long expire_time{};
    };
    std::vector<Part> tmp;
};
using PlayerBuffs = std::map<std::string, PlayerBuff, std::less<>>;

// The player's buffs by key, the bonuses of the generals in buildings by place, and the way both change a value. Where
// `place` is 0, only the player's own buffs count.
class BuffMode : public Model<PlayerBuffs> {
public:
    BuffMode() : Model("PlayerBuff", "Player/getBuff") {}

    // Does nothing if `secondsAway` is less than 20.
    void RequestDataAsync(std::optional<double> secondsAway = {});
    void updateTimeBaseBuffs();  // fetches the buffs again when a timed part has ended

    // ---- generals in buildings
    using PlaceBuffs = std::map<std::string, double, std::less<>>;
    void RequestAllGeneralBuffData(bool isAsync);
    void RequestGeneralBuffDataByPositions(const std::vector<int>& places, bool isAsync = false);
    void RequestGeneralBuffData(int place, bool isAsync = false);
    void RequestGeneralBuffAsync(int place);
    std::shared_ptr<const PlaceBuffs> getGeneralBuffData(int place);  // fetched if none are held
    void clearGeneralBuffByPosition(int place);
    void clearAllGeneralBuff();

    // ---- values
    static const data::Buff* getBuffConfigByKeyName(std::string_view key);
    // The player's own value as the server sent it, also if negative; 0 without one.
    double valueOf(std::string_view key);

    struct Final {
        double value{};
        data::BuffKind type{};
        operator data::BuffValue() const { return {type, static_cast<int>(value)}; }
        double applied(double x) const;  // x raised by the buff; rates are rounded up
    };
    Final getFinalBuffValueByBuffKeyName(std::string_view key, int place = 0);
    Final getFinalBuffValueByBuffId(int id, int place = 0);
    double calculateFinalValueByBuffKeyName(double x, std::string_view key, int place = 0);
    double calculateFinalValueByBuffId(double x, int id, int place = 0);
    bool IsBuffWorkingByKeyName(std::string_view key, int place = 0);
    bool IsBuffWorkingByBuffId(int id, int place = 0);
    long long getBuffEndTimeByKeyName(std::string_view key);  // end of the last timed part; 0 without one
    long long getBuffEndTimeByBuffId(int id);

    void forget() override;

private:
    void rebuild(const PlayerBuffs& buffs) override;
    void storePlaces(const std::vector<int>& asked, const Value& reply);
    Final finalValue(const data::Buff* buff, int place);

    long long firstEnd_ = 0;  // earliest end among the timed parts of buffs that have a value
    std::unordered_map<int, std::shared_ptr<const PlaceBuffs>> byPlace_;
    Patience patience_;
};

inline BuffMode* g_BuffMode = nullptr;
