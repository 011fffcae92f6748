#include "core/vhNet.h"

#include "core/Consts.h"
#include "core/trace.h"
#include "host/clock.h"
#include "host/http.h"
#include "host/log.h"

namespace {
constexpr double pollInterval = 0.5, reconnectDelay = 5, patience = 10;  // seconds
constexpr double HeartBeatInterval = 5;                                  // seconds
constexpr double readingTime = 0.004;  // seconds that one frame spends on what has come
constexpr int mostRequests = 8;        // without an answer yet; pushes cause some, and further pushes then wait
constexpr int mostUnanswered = 2;      // heartbeats; the next one is due after ten seconds of silence
}  // namespace

bool VhNet::open(std::string address) {
    disConnect();
    constexpr std::string_view scheme = "http://";
    if (address.starts_with(scheme)) address.erase(0, scheme.size());
    const std::size_t colon = address.find(':');
    if (colon == std::string::npos || colon == 0) return false;
    host_ = address.substr(0, colon);
    port_ = std::atoi(address.c_str() + colon + 1);
    if (port_ <= 0 || port_ > 65535) return false;
    pollIn_ = pollInterval;
    connect();
    return true;
}

void VhNet::connect() {
    state_ = State::connecting;
    wait_ = patience;
    host::socket().connect(host_, port_);
}

void VhNet::disConnect() {
    if (state_ != State::closed) host::socket().close();
    state_ = State::closed;
}

void VhNet::lost() {
    host::socket().close();
    state_ = State::waiting;
    wait_ = reconnectDelay;
    onHealth(true);
}

void VhNet::loggedIn() {
    state_ = State::connected;
    ++line_;
    wait_ = 0;  // the first heartbeat goes out at once
    unanswered_ = 0;
    onHealth(false);
}

bool VhNet::sendMessage(int msgId, const Json& data) {
    if (state_ != State::connected && state_ != State::loggingIn) return false;
    return host::socket().send(0, msgId, data.dump());
}

void VhNet::registMsgCallback(int msgId, const void* target, Handlers::Handler handler) {
    handlers_.remove(msgId, target);
    handlers_.add(msgId, target, std::move(handler));
}

void VhNet::reqToPauseServerHearBeat(bool isReqToPause) {
    if (isConnected()) sendMessage(Consts::NetMsg::PauseServerHeartBeatReq, {{"is_pause", isReqToPause ? 1 : 0}});
}

void VhNet::updateForMainLoop(double delta) {
    if (state_ == State::closed) return;
    pollIn_ -= delta;
    wait_ -= delta;
    if (moreWaits_ || pollIn_ <= 0 || wait_ <= 0) readNotices();
    if (wait_ > 0) return;
    if (state_ == State::waiting)
        connect();
    else if (state_ == State::connected)
        keepAlive();
    else if (state_ != State::closed && !moreWaits_)
        lost();
}

void VhNet::readNotices() {
    const double end = host::clock::steady() + readingTime;
    pollIn_ = pollInterval;
    moreWaits_ = true;
    while (moreWaits_ && host::clock::steady() < end && host::http::pending() < mostRequests) {
        const auto notice = host::socket().pick();
        moreWaits_ = notice.has_value();
        if (notice) take(*notice);
    }
}

void VhNet::take(const host::Notice& notice) {
    if (notice.kind == host::Notice::lost) return lost();
    if (notice.kind == host::Notice::message) return dispatch(notice.id, notice.text);
    state_ = State::loggingIn;
    wait_ = patience;
    sendMessage(Consts::NetMsg::LoginReq, loginFields());
}

void VhNet::dispatch(int msgId, const std::string& text) {
    if (msgId == Consts::NetMsg::HeartBeatRsp) unanswered_ = 0;
    if (msgId != Consts::NetMsg::HeartBeatRsp) trace("pushed " + std::to_string(msgId), text);
    if (msgId == Consts::NetMsg::LoginRsp) loggedIn();
    handlers_.call(msgId, Value::parse(text).value_or(Value()));
}

void VhNet::keepAlive() {
    if (unanswered_ < mostUnanswered) {
        ++unanswered_;
    } else if (!moreWaits_) {
        host::info("the push channel is silent; it will be opened anew");
        return lost();
    }
    wait_ = HeartBeatInterval;
    sendMessage(Consts::NetMsg::HeartBeatReq, {{"id", loginFields()["player_id"]}});
}
