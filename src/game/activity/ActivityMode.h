#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "core/json.h"

struct OnlineAward;
struct PlayerTarget;

// The requests of the simpler pages. A callback gets the reply's data. Unless noted otherwise, it is called only on
// success.
namespace ActivityMode {

using Done = std::function<void(const Value& data)>;

// ---- requests that wait: the callback has run when they return
void getTargetReward(long long current_id, const Done& fun = {});
void loginCharge(const Done& fun = {});
void loginReward(int days, const Done& fun = {});
void charge(const Done& fun = {});
void chargeReward(int gem, const Done& fun = {});
void consumeReward(int gem, const Done& fun = {});
void npcDrop(const Done& fun = {});
void wheel(const Done& fun = {});
void wheelPlay(int num, const Done& fun = {});  // calls back with an empty value on failure
// These four also show a toast that the reward was fetched.
void wheelReward(int counter, const Done& fun = {});
void newbieLoginReward(int days, const Done& fun = {});
void newbieChargeReward(int id, const Done& fun = {});
void newbieConsumeReward(int id, const Done& fun = {});

// ---- requests that return at once: windows must pass `bound(…)`
void consume(const Done& fun = {});
void PlayerSignAward(const Done& fun = {});  // the calendar, or an empty value on failure; shows the spinner
void doGetSignAward(std::function<void(bool done)> fun = {});  // shows the spinner
// Returns the known targets and asks for new ones. `answered` is called after the answer, also after a failure.
void getTargetInfo(const std::function<void(const std::vector<PlayerTarget>&)>& fun,
                   std::function<void()> answered = {});

// ---- the armies of a war: `battleType` 0 is the war of alliances across servers, any other number the city battle
void reqArmyInfoByType(int battleType, const Done& fun = {});  // returns at once
void changeArmyGeneral(int battleType, const Json& general_ids, int idx, const Done& fun = {});
void changeBattleSkill(int battleType, const Json& skill, const Done& fun = {});

std::shared_ptr<const OnlineAward> getNowShowData();  // the next gift for staying online

// The "activity_para" of an activity's record. The server sends it as an object or as JSON text.
Value settingsOf(const Value& activity);

}  // namespace ActivityMode
