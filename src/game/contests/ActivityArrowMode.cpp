/*
 * Keeps the arrow stock, the medals and the state of an ordered turn in one record per player.
 * reqpreArchery hands out a turn that is already paid or orders one from the server, then
 * announces the new stock through the signal. When the answer is lost, the shots are held in
 * doubtedShots until setArrowInfo gets a new arrow count and can tell whether they were paid.
 */
#include "game/contests/ActivityArrowMode.h"

#include "core/clock.h"
#include "core/vhHttpEx.h"
#include "data/contests.h"
#include "state/perPlayer.h"

std::optional<int> ArrowMatchRecord::advantageCamp() const {
    const std::int64_t now = g_clock->getCurServerTime();
    for (const auto& window : activity_para.advantageGeneral)
        if (window.beginTime <= now && now <= window.endTime) return window.campId;
    return {};
}

namespace ActivityArrowMode {
namespace {
constinit host::Fresh<host::Signal<const Update&>> m_updated;
constinit PerPlayer<Info> m;
}  // namespace

host::Signal<const Update&>& UpdateArrowMatchInfo() { return *m_updated; }

const Info& getArrowInfo() { return *m; }

void keepTurn(int shots, int wind) {
    m->paidShots = shots;
    m->paidWind = wind;
}

void setArrowInfo(const Update& info) {
    // Settles a lost order by comparing the new count with the old one, so it must run before
    // arrowNum changes. With 20 arrows and 5 doubted shots, a count of 15 keeps a paid turn of 5,
    // while 20 keeps none. The turn gets kFirstWind, because its own wind was lost with the
    // answer.
    if (const int shots = info.arrowNum ? std::exchange(m->doubtedShots, 0) : 0; shots > 0)
        keepTurn(*info.arrowNum == m->arrowNum - shots ? shots : 0, data::kFirstWind);
    // A new total is taken first and the addition goes on top, so an update may carry both.
    m->medals = info.medals.value_or(m->medals) + info.addMedals.value_or(0);
    m->arrowNum = info.arrowNum.value_or(m->arrowNum);
}

Json fieldsOf(const Generals& generals) {
    return {{"general_1", generals[0]}, {"general_2", generals[1]}, {"general_3", generals[2]}};
}

void reqpreArchery(const Generals& genIds, int arrowCount, std::function<void(int wind)> callback) {
    if (std::exchange(m->paidShots, 0) == arrowCount) return callback(m->paidWind);
    Json fields = fieldsOf(genIds);
    fields["arrow_count"] = arrowCount;
    const auto answered = [arrowCount, callback = std::move(callback)](const Reply& reply) {
        // A refusal is an answer, so it leaves no doubt; other failures leave open whether the
        // arrows were taken. An earlier doubt isn't overwritten.
        if (!reply && !reply.refused && m->doubtedShots == 0) m->doubtedShots = arrowCount;
        if (!reply) return;
        // Cleared before the signal, so that a listener passing the count to setArrowInfo doesn't
        // keep this turn as an unshot one.
        m->doubtedShots = 0;
        UpdateArrowMatchInfo()({.arrowNum = reply.data["arrow"].integer()});
        callback(static_cast<int>(reply.data["wind"].integer(data::kFirstWind)));
    };
    g_vhHttp->post("Arrow/preArchery", std::move(fields), answered, Busy::yes);
}

}  // namespace ActivityArrowMode
