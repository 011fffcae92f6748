#pragma once
#include "state/model.h"

// Kinds of jobs in requests for help.
enum class HelpType { building = 1, research, wounded };

// A member's request for help with a timer, an entry of "PlayerHelp".
struct HelpRequest {
    long long player_id{};
    std::string player_nick;
    int player_avatar_id{};
    long long guild_id{};
    HelpType help_type{};
    int help_resource_id{}, help_num{}, help_num_max{};
    std::vector<long long> helper_ids;
};

class PlayerHelpMode : public Model<std::vector<HelpRequest>> {
public:
    PlayerHelpMode() : Model("PlayerHelp") {}

    void RequestSycData(Answered done = {}, Busy busy = Busy::no);
    void RequestSycDataHome();  // for screens that refresh by themselves: asks the server at most every 20 seconds

    int GetHelpNum();  // number of requests that this player can help with
    bool canHelp();    // the same without asking the server
    bool isHelpable(const HelpRequest& request) const;

    void SendHelpAction(int position, std::function<void()> done = {});  // asks for help with the timer at that place
    void HelpAll_Async(std::function<void()> done = {});                 // helps with all requests of the allies

    void RequestHelpPlayerSycData();  // fetches the allied armies in the player's city
    int GetHelpArmyNum() const { return armies_; }

    host::Signal<> failed;  // no list came: an open help window closes

    void forget() override;

protected:
    bool accept(const Value& reply) override;

private:
    int armies_ = 0;
    std::int64_t fetchedAt_ = 0;
};

inline PlayerHelpMode* g_PlayerHelpMode = nullptr;
