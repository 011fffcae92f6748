#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "core/json.h"

struct OnlineAward;
struct PlayerTarget;

// The requests of the simpler pages. A callback gets the reply's data, and comes only when the request succeeded.
namespace ActivityMode {

using Done = std::function<void(const Value& data)>;

// ---- these wait: the callback has run when they return
void getTargetReward(long long current_id, const Done& fun = {});
void loginCharge(const Done& fun = {});
void loginReward(int days, const Done& fun = {});
void charge(const Done& fun = {});
void chargeReward(int gem, const Done& fun = {});
void consumeReward(int gem, const Done& fun = {});
void npcDrop(const Done& fun = {});
void wheel(const Done& fun = {});
void wheelPlay(int num, const Done& fun = {});  // calls back with nothing when it failed
// These four also say that the reward was fetched.
void wheelReward(int counter, const Done& fun = {});
void newbieLoginReward(int days, const Done& fun = {});
void newbieChargeReward(int id, const Done& fun = {});
void newbieConsumeReward(int id, const Done& fun = {});

// ---- these return at once: a window hands over `bound(…)`
void consume(const Done& fun = {});
void PlayerSignAward(const Done& fun = {});  // the calendar, or nothing when it failed; behind the spinner
void doGetSignAward(std::function<void(bool done)> fun = {});  // behind the spinner
// Asks for the targets anew, and meanwhile gives those that are held; `answered` follows whatever came.
void getTargetInfo(const std::function<void(const std::vector<PlayerTarget>&)>& fun,
                   std::function<void()> answered = {});

// ---- the armies of a war: `battleType` 0 is that of the alliances across servers, any other the city battle
void reqArmyInfoByType(int battleType, const Done& fun = {});  // returns at once
void changeArmyGeneral(int battleType, const Json& general_ids, int idx, const Done& fun = {});
void changeBattleSkill(int battleType, const Json& skill, const Done& fun = {});

std::shared_ptr<const OnlineAward> getNowShowData();  // the gift for staying online that comes next

// The "activity_para" of an activity's record, whether it came as a record or as JSON text.
Value settingsOf(const Value& activity);

}  // namespace ActivityMode
