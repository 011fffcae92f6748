#include "state/ZhuanPanData.h"

namespace {
constexpr char lotteryMethod[] = "Lottery/checkPlayerLotteryInfo";
}

void ZhuanPanData::take(const Value& reply) {
    board.SetData(reply["PlayerLotteryInfo"]);
    cards.SetData(reply["PlayerDrawCard"]);
    board.NotificationUpdateShow();
    cards.NotificationUpdateShow();
}

bool ZhuanPanData::RequestData() {
    const Reply reply = g_vhHttp->ask(lotteryMethod);
    if (reply) take(reply.data);
    return reply.ok;
}

void ZhuanPanData::RequestAsyData(Answered done) {
    g_vhHttp->post(lotteryMethod, Json::object(), [this, done = std::move(done)](const Reply& reply) {
        if (reply) take(reply.data);
        if (done) done(reply);
    });
}

std::shared_ptr<const PlayerLotteryInfo> ZhuanPanData::GetZhuanPanData() {
    if (!board.held()) patience_.tries([this] { return RequestData(); });
    return board.held();
}

std::shared_ptr<const PlayerDrawCard> ZhuanPanData::GetFanPaiData() {
    if (!cards.held()) patience_.tries([this] { return RequestData(); });
    return cards.held();
}
