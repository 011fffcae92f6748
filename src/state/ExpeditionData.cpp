/*
 * Guards the arena's record behind a building level and answers from it whether daily rewards
 * wait. The fetching methods hide those of the model to test the level first; a push from the
 * server marks a new report and fetches the record again.
 */
#include "state/ExpeditionData.h"

#include "data/duel.h"
#include "data/settings.h"
#include "state/PlayerBuildMode.h"

bool ExpeditionData::checkIsDataRequestEnable() {
    return g_PlayerBuildMode->FindBuildCount_lv_more_ConfigID(
               static_cast<int>(data::setting(data::Setting::duel_open_lv))) > 0;
}

ExpeditionData::Ptr ExpeditionData::GetData() {
    // While the arena is closed this returns what is held, which may be null, and asks nothing.
    return held() || !checkIsDataRequestEnable() ? held() : Model::GetData();
}

bool ExpeditionData::RequestData() { return checkIsDataRequestEnable() && Model::RequestData(); }

void ExpeditionData::RequestDataAsync(Answered done) {
    if (checkIsDataRequestEnable()) return request(std::move(done));
    // Listeners of `closed` hear of the drop before `done` gets its empty answer.
    closed();
    if (done) done({});
}

void ExpeditionData::RequestAnimPlayedAsync(Answered done) {
    g_vhHttp->post("pk/syncDuelRankId", Json::object(), std::move(done));
}

int ExpeditionData::getRankByScore(int score) const { return data::duelRankOf(score); }

bool ExpeditionData::IsHaveDailyTimesReward() {
    const Ptr record = checkIsDataRequestEnable() ? GetData() : nullptr;
    return record && data::nextDuelBonus(record->current_day_match_times, record->current_day_gain_id);
}

bool ExpeditionData::IsHaveDailyRankReward() {
    // The level is tested here too because GetData() would still return a held record.
    const Ptr record = checkIsDataRequestEnable() ? GetData() : nullptr;
    return record && record->daily_award_status != 1 && record->award_exec_date != 0;
}

void ExpeditionData::onChallenged() {
    isHaveNewReport = true;
    RequestDataAsync();
}

void ExpeditionData::forget() {
    Model::forget();
    isHaveNewReport = false;
}
