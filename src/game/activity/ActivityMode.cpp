/*
 * Sends the requests of the activity pages and hands the reply's data to a callback. Most
 * functions go through one of two helpers: ask() waits and runs the callback before it returns,
 * post() returns at once and runs it when the answer arrives. Both skip the callback on failure,
 * so the functions that must report a failure talk to g_vhHttp themselves. The sign and seven-day
 * functions also renew the shared state objects.
 */
#include "game/activity/ActivityMode.h"

#include "core/localization.h"
#include "kit/airBox.h"
#include "state/ActSevenDayTarget.h"
#include "state/ActSign.h"
#include "state/LimitRewardData.h"

namespace ActivityMode {
namespace {

// A failed reply ends here, with neither toast nor callback. As the callback runs before this
// returns, callers may capture local variables by reference, as actSevenDayView::getReward does.
void ask(const char* method, Json fields, const Done& fun, const char* done = nullptr) {
    const Reply reply = g_vhHttp->ask(method, std::move(fields));
    if (!reply) return;
    if (done) toast(done);
    if (fun) fun(reply.data);
}

void post(const char* method, const Done& fun, Busy busy = Busy::no) {
    // Holds a copy of `fun`, because the answer arrives after post() has returned and the caller's
    // reference may be gone by then.
    const auto answered = [fun](const Reply& reply) {
        if (reply && fun) fun(reply.data);
    };
    g_vhHttp->post(method, Json::object(), answered, busy);
}

// Reading and changing an army use the same method; only the fields differ. reqArmyInfoByType
// sends none, the two change functions send "army" or "skill".
const char* armyMethod(int battleType) { return battleType == 0 ? "cross/crossArmyInfo" : "city_battle/setGeneral/"; }

constexpr const char* fetched = "actFetchSuc";

}  // namespace

void getTargetReward(long long id, const Done& fun) { ask("target/getTargetAward", {{"current_id", id}}, fun); }
void loginCharge(const Done& fun) { ask("activity/login", Json::object(), fun); }
void loginReward(int days, const Done& fun) { ask("activity/loginReward", {{"days", days}}, fun); }
void charge(const Done& fun) { ask("activity/charge", Json::object(), fun); }
void chargeReward(int gem, const Done& fun) { ask("activity/chargeReward", {{"gem", gem}}, fun); }
void consume(const Done& fun) { post("activity/consume", fun); }
void consumeReward(int gem, const Done& fun) { ask("activity/consumeReward", {{"gem", gem}}, fun); }
void npcDrop(const Done& fun) { ask("activity/npcDrop", Json::object(), fun); }
void wheel(const Done& fun) { ask("activity/wheel", Json::object(), fun); }
void wheelReward(int counter, const Done& fun) { ask("activity/wheelReward", {{"counter", counter}}, fun, fetched); }
void newbieLoginReward(int days, const Done& fun) { ask("activity/newbieLoginReward", {{"days", days}}, fun, fetched); }
void newbieChargeReward(int id, const Done& fun) { ask("activity/newbieChargeReward", {{"id", id}}, fun, fetched); }
void newbieConsumeReward(int id, const Done& fun) { ask("activity/newbieConsumeReward", {{"id", id}}, fun, fetched); }

// Doesn't use ask(), which would stay silent on failure: WheelView::play needs the empty value to
// unlock its buttons again.
void wheelPlay(int num, const Done& fun) {
    const Reply reply = g_vhHttp->ask("activity/wheelPlay", {{"num", num}});
    if (fun) fun(reply ? reply.data : Value());
}

void PlayerSignAward(const Done& fun) {
    const auto answered = [fun](const Reply& reply) {
        // The calendar is nested in the reply under the name that was asked for, so it is
        // unwrapped here.
        if (fun) fun(reply ? reply.data["PlayerSignAward"] : Value());
    };
    g_vhHttp->post("data/index", {{"name", std::vector<std::string>{"PlayerSignAward"}}}, answered, Busy::yes);
}

void doGetSignAward(std::function<void(bool)> fun) {
    const auto answered = [fun = std::move(fun)](const Reply& reply) {
        // After a successful claim the sign data is requested anew before the callback runs.
        if (reply) g_actSign->RequestData_Async();
        if (fun) fun(reply.ok);
    };
    g_vhHttp->post("award/doGetSignAward", Json::object(), answered, Busy::yes);
}

void getTargetInfo(const std::function<void(const std::vector<PlayerTarget>&)>& fun, std::function<void()> answered) {
    // Without `fun` nothing is requested, and `answered` isn't called either.
    if (!fun) return;
    g_actSevenDayTarget->request([answered = std::move(answered)](const Reply&) {
        if (answered) answered();
    });
    // Runs once, with the targets held right after the request was made. `answered` carries no
    // data, so a caller that wants the new targets has to listen to the state object.
    if (const auto targets = g_actSevenDayTarget->GetData()) fun(*targets);
}

void reqArmyInfoByType(int battleType, const Done& fun) { post(armyMethod(battleType), fun, Busy::yes); }

void changeArmyGeneral(int battleType, const Json& general_ids, int idx, const Done& fun) {
    Json fields = Json::object();
    fields["army"] = {{"index", idx}, {"general_ids", general_ids}};
    // The toast appears only for callers that pass a callback; without one the change is made
    // silently.
    ask(armyMethod(battleType), std::move(fields), fun, fun ? "selGneralSuc" : nullptr);
}

void changeBattleSkill(int battleType, const Json& skill, const Done& fun) {
    ask(armyMethod(battleType), {{"skill", skill}}, fun, fun ? "selSkillSuc" : nullptr);
}

std::shared_ptr<const OnlineAward> getNowShowData() {
    g_limitRewardData->GetData();
    return g_limitRewardData->current();
}

Value settingsOf(const Value& activity) {
    const Value para = activity["activity_para"];
    // Text is parsed, so {"gem":5} sent as a string gives an object with gem 5. Text that isn't
    // valid JSON gives an empty value, and anything that isn't text is returned as it is.
    return para.isText() ? Value::parse(para.text()).value_or(Value()) : para;
}

}  // namespace ActivityMode
