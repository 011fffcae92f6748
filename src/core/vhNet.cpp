/*
 * Keeps a connection to the push channel and hands its messages to the registered handlers. After
 * open, updateForMainLoop drives it by counting down pollIn_ and wait_. The state goes from
 * connecting through loggingIn to connected; a loss leads to waiting and then to connecting again,
 * until disConnect closes the channel. What wait_ measures depends on the state: the patience left
 * for a connection or login, the time to the next heartbeat, or the delay before a new attempt.
 */
#include "core/vhNet.h"

#include "core/Consts.h"
#include "core/trace.h"
#include "host/log.h"
#include "host/socket.h"

namespace {
constexpr double pollInterval = 0.5, reconnectDelay = 5, patience = 10;
constexpr double HeartBeatInterval = 5;
constexpr int mostUnanswered = 2;  // unanswered heartbeats before the connection counts as lost; ten seconds
}  // namespace

bool VhNet::open(std::string address) {
    disConnect();
    constexpr std::string_view scheme = "http://";
    if (address.starts_with(scheme)) address.erase(0, scheme.size());
    const std::size_t colon = address.find(':');
    if (colon == std::string::npos || colon == 0) return false;
    host_ = address.substr(0, colon);
    // atoi stops at the first character that is no digit, so "8080/x" gives 8080. Without digits
    // it gives 0, which is rejected below, and the channel stays closed.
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
    // loggingIn is allowed because the login request itself goes out through here.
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
    // All messages are read before the connection is judged, since they may have waited while the client was in the
    // background.
    if (pollIn_ <= 0 || wait_ <= 0) {
        pollIn_ = pollInterval;
        readNotices();
    }
    // Reading may have changed both state and time: a login sets wait_ to 0, so the first
    // heartbeat follows in this same call, and a handler may have closed the channel.
    if (wait_ > 0) return;
    if (state_ == State::waiting)
        connect();
    else if (state_ == State::connected)
        keepAlive();
    else if (state_ != State::closed)
        lost();
}

void VhNet::readNotices() {
    while (const auto notice = host::socket().pick()) {
        if (notice->kind == host::Notice::lost) return lost();
        if (notice->kind == host::Notice::message) {
            dispatch(notice->id, notice->text);
            continue;
        }
        // The remaining kind of notice means that the connection stands; the login gets its own
        // ten seconds.
        state_ = State::loggingIn;
        wait_ = patience;
        sendMessage(Consts::NetMsg::LoginReq, loginFields());
    }
}

void VhNet::dispatch(int msgId, const std::string& text) {
    if (msgId == Consts::NetMsg::HeartBeatRsp) unanswered_ = 0;
    if (msgId != Consts::NetMsg::HeartBeatRsp) trace("pushed " + std::to_string(msgId), text);
    // Comes before the handlers, so that a handler of the login answer can already send as
    // connected.
    if (msgId == Consts::NetMsg::LoginRsp) loggedIn();
    handlers_.call(msgId, Value::parse(text).value_or(Value()));
}

void VhNet::keepAlive() {
    // With heartbeats sent at 0 and 5 seconds and no answer, the count is 2 at 10 seconds, and the
    // connection is given up.
    if (unanswered_ == mostUnanswered) {
        host::info("the push channel is silent; it will be opened anew");
        return lost();
    }
    ++unanswered_;
    wait_ = HeartBeatInterval;
    sendMessage(Consts::NetMsg::HeartBeatReq, {{"id", loginFields()["player_id"]}});
}
