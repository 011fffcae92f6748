#pragma once
#include <map>
#include <string_view>
#include <unordered_map>

#include "data/buffs.h"
#include "state/model.h"

// A buff that the player has: its value now, per ten thousand or fixed as its row of Buff says, and its timed parts.
struct PlayerBuff {
    double v{};
    struct Part {
        long long expire_time{};
    };
    std::vector<Part> tmp;
};
using PlayerBuffs = std::map<std::string, PlayerBuff, std::less<>>;

// The player's buffs by key, what the generals stationed in buildings add at their places, and how both change a value.
// A `place` of 0 counts the player's own buffs only.
class BuffMode : public Model<PlayerBuffs> {
public:
    BuffMode() : Model("PlayerBuff", "Player/getBuff") {}

    // `secondsAway`: after less than 20 nothing is asked.
    void RequestDataAsync(std::optional<double> secondsAway = {});
    void updateTimeBaseBuffs();  // asks anew when a timed part has run out

    // ---- generals in buildings
    using PlaceBuffs = std::map<std::string, double, std::less<>>;
    void RequestAllGeneralBuffData(bool isAsync);
    void RequestGeneralBuffDataByPositions(const std::vector<int>& places, bool isAsync = false);
    void RequestGeneralBuffData(int place, bool isAsync = false);
    void RequestGeneralBuffAsync(int place);
    std::shared_ptr<const PlaceBuffs> getGeneralBuffData(int place);  // fetched when none are held
    void clearGeneralBuffByPosition(int place);
    void clearAllGeneralBuff();

    // ---- values
    static const data::Buff* getBuffConfigByKeyName(std::string_view key);
    double valueOf(std::string_view key);  // the player's own value as it came, whatever its sign; 0 without one

    struct Final {
        double value{};
        data::BuffKind type{};
        operator data::BuffValue() const { return {type, static_cast<int>(value)}; }
        double applied(double x) const;  // x raised by it; rates are rounded up
    };
    Final getFinalBuffValueByBuffKeyName(std::string_view key, int place = 0);
    Final getFinalBuffValueByBuffId(int id, int place = 0);
    double calculateFinalValueByBuffKeyName(double x, std::string_view key, int place = 0);
    double calculateFinalValueByBuffId(double x, int id, int place = 0);
    bool IsBuffWorkingByKeyName(std::string_view key, int place = 0);
    bool IsBuffWorkingByBuffId(int id, int place = 0);
    long long getBuffEndTimeByKeyName(std::string_view key);  // of the last timed part; 0 without one
    long long getBuffEndTimeByBuffId(int id);

    void forget() override;

private:
    void rebuild(const PlayerBuffs& buffs) override;
    void storePlaces(const std::vector<int>& asked, const Value& reply);
    Final finalValue(const data::Buff* buff, int place);

    long long firstEnd_ = 0;  // of all timed parts of buffs that have a value
    std::unordered_map<int, std::shared_ptr<const PlaceBuffs>> byPlace_;
    Patience patience_;
};

inline BuffMode* g_BuffMode = nullptr;
