#include "core/vhHttpEx.h"

#include <map>

#include "core/autoCallback.h"
#include "core/clock.h"
#include "core/refusal.h"
#include "core/sceneManager.h"
#include "core/session.h"
#include "core/trace.h"
#include "core/versionConfig.h"
#include "host/digest.h"
#include "host/fresh.h"
#include "host/log.h"
#include "stage/director.h"

using host::http::Answer;

namespace {

// Positive reply codes with a meaning of their own; every other one is a rule of the game that said no.
enum Code { clockOff = 9995, maintenance = 9996, banned = 9997, wrongVersion = 9998, kickedOff = 9999 };

constexpr std::string_view clockMethod = "common/ntpdate";

bool refusedNow = false;  // of the request whose callback runs
sceneMode toldIn{};       // where the player heard last of a line that is down: the dialog went with its scene

// ---- answers out of turn. While the game waits for an answer others come, which are handled after it though they were
// asked for before. They are taken, and the blocks that they have set back are soon asked for again, together.

constexpr std::string_view blocksByName = "data/index";

struct Block {
    long long held = 0, latest = 0;  // the turns of the requests that brought it
    bool hasName = false;            // the server gives it by its name
    bool isSetBack() const { return hasName && held < latest; }
};
constinit host::Fresh<std::map<std::string, Block, std::less<>>> blocks;
constinit host::Fresh<std::weak_ptr<const void>> renewal;  // lives until it is answered or dropped
long long lastTurn = 0;                                    // requests, counted as they are sent
long long answersTurn = 0;                                 // of the answer that is handled

void renewBlocks(const std::shared_ptr<const void>& underWay) {
    Json names = Json::array();
    for (const auto& [name, block] : *blocks)
        if (block.isSetBack()) names.push_back(name);
    const auto take = [underWay](const Reply& reply) {  // if it is lost, the next answer begins another
        if (reply) g_vhHttp->hooks.playerState(reply.data);
    };
    g_vhHttp->post(blocksByName, {{"name", names}}, take, Busy::quiet);
}

void noteBlocks(const Value& brought, long long turn, bool byName) {
    brought.each([&](std::string_view name, const Value&) {
        Block& block = (*blocks)[std::string(name)];
        block.held = turn;
        block.latest = std::max(block.latest, turn);
        block.hasName |= byName;
    });
    const auto isSetBack = [](const auto& entry) { return entry.second.isSetBack(); };
    if (!renewal->expired() || std::ranges::none_of(*blocks, isSetBack)) return;
    const auto underWay = std::make_shared<const char>();
    *renewal = underWay;
    g_autoCallback->addVelaList([underWay] { renewBlocks(underWay); }, 0.5);
}

bool hasCode(const Answer& answer) {
    const auto root = answer.ok ? Value::parse(answer.text) : std::nullopt;
    const Value code = root ? (*root)["code"] : Value();
    return code && !code.isObject() && !code.isList() && !code.isText();
}

}  // namespace

bool requestWasRefused() { return refusedNow; }

VhHttpEx::Uuid VhHttpEx::getUUID() const {
    const std::string text = g_session->platformUid + "_" + g_session->channel;
    return {text, host::md5(text)};
}

host::http::Post VhHttpEx::envelope(std::string_view method, Json fields) const {
    if (!fields.isObject()) fields = Json::object();
    const Uuid uuid = getUUID();
    fields["uuid"] = uuid.text;
    fields["hashCode"] = uuid.digest;
    fields["game_version"] = versionConfig().gameVersionServer;
    fields["login_hashcode"] = g_session->loginHashCode;
    fields["timestamp"] = g_clock->getCurServerTime();
    fields["timeCollated"] = g_clock->isTimeCollated() ? 1 : 0;
    if (const std::string& code = g_session->loginUserCode; !code.empty()) {
        fields["userCode"] = code;
        fields["userCodeHash"] = host::md5(code);
    }

    // The server reads the body as it is, so nothing in it is escaped.
    const std::string text = "json=" + fields.dump();
    trace("ask " + std::string(method), text);
    const std::string slash = method.starts_with('/') ? "" : "/";
    return {.address = g_session->serverHost + slash + std::string(method) + "?uuid=" + host::percentEncode(uuid.text),
            .body = text + "@" + host::md5(text)};
}

Reply VhHttpEx::ask(std::string_view method, Json fields) {
    Reply reply;
    if (hooks.restartPending() || !hooks.maySend()) return reply;
    const Asked asked{.byPlayer = stage::director().touching(), .quiet = false};
    const long long turn = ++lastTurn;
    const Answer answer = host::http::ask(envelope(method, std::move(fields)));
    answersTurn = turn;
    if (!handle(method, answer, reply, asked)) return {};
    return reply;
}

void VhHttpEx::post(std::string_view method, Json fields, Answered done, Busy busy) {
    if (hooks.restartPending()) return;
    if (!hooks.maySend()) {
        if (done)
            g_autoCallback->addVelaList([done = std::move(done)] {
                refusedNow = false;
                done({});
            });
        return;
    }
    if (busy == Busy::yes) hooks.spinner(true);
    const Asked asked{.byPlayer = stage::director().touching(), .quiet = busy == Busy::quiet};
    host::http::post(envelope(method, std::move(fields)), [this, method = std::string(method), done = std::move(done),
                                                           busy, asked, turn = ++lastTurn](const Answer& answer) {
        if (busy == Busy::yes) hooks.spinner(false);
        answersTurn = turn;
        Reply reply;
        if (!handle(method, answer, reply, asked) || !done) return;
        refusedNow = !reply && hasCode(answer);
        done(reply);
    });
}

void VhHttpEx::lost(Asked asked, const std::function<void()>& tell) {
    if (asked.quiet) return;
    const sceneMode scene = g_sceneManager->getCurrentSceneMode();
    const bool toldHere = std::exchange(toldOfLine_, true) && toldIn == scene;
    toldIn = scene;
    if (!toldHere || asked.byPlayer) tell();
    hooks.inDoubt();
}

bool VhHttpEx::handle(std::string_view method, const Answer& answer, Reply& reply, Asked asked) {
    if (!answer.ok) {
        host::warn(method, " failed: ", answer.failure);
        lost(asked, [&] { hooks.netError(answer); });
        return true;
    }
    const long long turn = answersTurn;  // whoever hears of this answer may ask for others
    trace("answer to " + std::string(method), answer.text);
    const auto root = Value::parse(answer.text);
    const Value code = root ? (*root)["code"] : Value();
    if (!code || code.isObject() || code.isList()) {
        host::warn(method, " got an answer that is none");
        lost(asked, hooks.dataError);
        return true;
    }
    if (code.isText()) {
        lost(asked, [&] { hooks.unknownError(code.text()); });
        return true;
    }
    toldOfLine_ = false;
    if (const Value steps = (*root)["steps"]; steps.isBlock()) hooks.tutorialProgress(steps);
    if (code.integer() > 0) return actOnCode(method, static_cast<int>(code.integer()));

    if (const Value blocks = (*root)["basic"]; blocks.isBlock()) {
        hooks.playerState(blocks);
        noteBlocks(blocks, turn, false);
    }
    if (method == blocksByName) noteBlocks((*root)["data"], turn, true);
    if (const Value extra = (*root)["extra"]; extra.isBlock()) hooks.convertedItems(extra);
    reply = {true, (*root)["data"]};
    return true;
}

bool VhHttpEx::actOnCode(std::string_view method, int code) {
    switch (code) {
        case kickedOff:
            hooks.kickedOff();
            return false;
        case wrongVersion:
            hooks.wrongVersion();
            return false;
        case banned:
            hooks.banned();
            return false;
        case maintenance:
            return true;
        case clockOff:
            // A clock that is refused for being wrong can't be put right by asking again.
            if (method != clockMethod) g_clock->ntpServerTime();
            return true;
        default:
            hooks.refused(code);
            return true;
    }
}
