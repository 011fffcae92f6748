#include "core/vhNet.h"

#include "core/Consts.h"
#include "host/clock.h"
#include "host/log.h"
#include "host/signal.h"
#include "host/socket.h"

namespace {
constexpr double pollInterval = 0.5, reconnectDelay = 5, loginPatience = 10;
constexpr double HeartBeatInterval = 5, MaxHeartBeatTimeout = 10;
}  // namespace

bool VhNet::open(std::string address) {
    disConnect();
    constexpr std::string_view scheme = "http://";
    if (address.starts_with(scheme)) address.erase(0, scheme.size());
    const std::size_t colon = address.find(':');
    if (colon == std::string::npos || colon == 0) return false;
    host_ = address.substr(0, colon);
    port_ = std::atoi(address.c_str() + colon + 1);
    pollIn_ = pollInterval;
    connect();
    return true;
}

void VhNet::connect() {
    state_ = State::connecting;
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
    wait_ = 0;  // the first heartbeat goes out at once
    unanswered_ = 0;
    onHealth(false);
}

bool VhNet::sendMessage(int msgId, const Json& data) {
    if (state_ != State::connected && state_ != State::loggingIn) return false;
    return host::socket().send(0, msgId, data.dump(-1, ' ', false, Json::error_handler_t::replace));
}

void VhNet::registMsgCallback(int msgId, const void* target, MsgCallback handler) {
    unregistMsgCallback(msgId, target);
    registered_.push_back({msgId, target, std::move(handler)});
}

void VhNet::unregistMsgCallback(int msgId, const void* target) {
    std::erase_if(registered_, [&](const Registered& r) { return r.msgId == msgId && r.target == target; });
}

void VhNet::unregistAllCallback(const void* target) {
    std::erase_if(registered_, [&](const Registered& r) { return r.target == target; });
}

void VhNet::reqToPauseServerHearBeat(bool isReqToPause) {
    if (isConnected()) sendMessage(Consts::NetMsg::PauseServerHeartBeatReq, {{"is_pause", isReqToPause ? 1 : 0}});
}

void VhNet::updateForMainLoop(double delta) {
    if (state_ == State::closed) return;
    // First what has come, then the judgement: after a stay in the background an answer may have waited for long.
    if ((pollIn_ -= delta) <= 0) {
        pollIn_ = pollInterval;
        readNotices();
    }
    if (state_ == State::closed || state_ == State::connecting || (wait_ -= delta) > 0) return;
    if (state_ == State::waiting)
        connect();
    else if (state_ == State::loggingIn)
        lost();
    else if (state_ == State::connected)
        keepAlive();
}

void VhNet::readNotices() {
    while (const auto notice = host::socket().pick()) {
        if (notice->kind == host::Notice::lost) return lost();
        if (notice->kind == host::Notice::message) {
            dispatch(notice->id, notice->text);
            continue;
        }
        state_ = State::loggingIn;
        wait_ = loginPatience;
        sendMessage(Consts::NetMsg::LoginReq, loginFields());
    }
}

void VhNet::dispatch(int msgId, const std::string& text) {
    if (msgId == Consts::NetMsg::LoginRsp) loggedIn();
    if (msgId == Consts::NetMsg::HeartBeatRsp) unanswered_ = 0;

    const Value body = text.empty() ? Value() : Value::parse(text).value_or(Value());
    const auto walk = registered_;
    for (const Registered& r : walk)
        if (r.msgId == msgId) host::guarded("push", [&] { r.handler(body); });
}

void VhNet::keepAlive() {
    const double now = host::clock::steady();
    if (unanswered_ != 0 && now - unanswered_ >= MaxHeartBeatTimeout) {
        host::info("the push channel is silent; it will be opened anew");
        return lost();
    }
    if (unanswered_ == 0) unanswered_ = now;
    wait_ = HeartBeatInterval;
    sendMessage(Consts::NetMsg::HeartBeatReq, {{"id", loginFields()["player_id"]}});
}
