/*
 * Wraps each request in the player's identity and a checksum, sends it, and sorts the answer into
 * lost, refused or good. ask and post both draw a turn before sending and end in handle, which
 * runs the hooks and fills the reply. When handle returns false, ask gives back an empty reply and
 * post doesn't call `done`. known_ is shared by all requests, so that several lost answers don't
 * open several dialogs.
 */
#include "core/vhHttpEx.h"

#include "core/autoCallback.h"
#include "core/blockTurns.h"
#include "core/clock.h"
#include "core/sceneManager.h"
#include "core/session.h"
#include "core/trace.h"
#include "core/versionConfig.h"
#include "host/digest.h"
#include "host/log.h"
#include "stage/director.h"

using host::http::Answer;

namespace {

// Reply codes with a meaning of their own. Any other positive code means that a rule of the game has refused the
// request.
enum Code { clockOff = 9995, maintenance = 9996, banned = 9997, wrongVersion = 9998, kickedOff = 9999 };

constexpr std::string_view clockMethod = "common/ntpdate";

}  // namespace

VhHttpEx::Uuid VhHttpEx::getUUID() const {
    const std::string text = g_session->platformUid + "_" + g_session->channel;
    return {text, host::md5(text)};
}

host::http::Post VhHttpEx::envelope(std::string_view method, Json fields) const {
    // Fields that aren't an object are dropped. The identity is written afterwards, so it replaces
    // fields of the same name from the caller.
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

    // The server reads the body without decoding it, so nothing is escaped.
    const std::string text = "json=" + fields.dump();
    trace("ask " + std::string(method), text);
    const std::string slash = method.starts_with('/') ? "" : "/";
    // The checksum covers exactly `text`, with "json=" in front, so changes to the text must come
    // before this line.
    return {.address = g_session->serverHost + slash + std::string(method) + "?uuid=" + host::percentEncode(uuid.text),
            .body = text + "@" + host::md5(text),
            .packed = g_session->packsMessages};
}

Reply VhHttpEx::ask(std::string_view method, Json fields) {
    Reply reply;
    // Nothing is sent here, yet the reply looks like that of a lost answer: ok and refused are
    // both false.
    if (hooks.restartPending() || !hooks.maySend()) return reply;
    const Asked asked{.busy = Busy::no, .turn = blockTurns::next()};
    if (!handle(method, host::http::ask(envelope(method, std::move(fields))), reply, asked)) return {};
    return reply;
}

void VhHttpEx::post(std::string_view method, Json fields, Answered done, Busy busy) {
    if (hooks.restartPending()) return;
    if (!hooks.maySend()) {
        // `done` is queued instead of called here, so it can't run before post has returned to its
        // caller.
        if (done) g_autoCallback->addVelaList([done = std::move(done)] { done({}); });
        return;
    }
    // The pending callbacks own this count, and covering_ only watches it. Two requests make it 2,
    // and the spinner goes when the second answer brings it to 0. If the callbacks are dropped
    // uncalled, the count expires with them and the next request starts a new one.
    std::shared_ptr<int> covering;
    if (busy == Busy::yes) {
        covering = covering_.lock();
        if (!covering) covering_ = covering = std::make_shared<int>();
        ++*covering;
        hooks.spinner(true);
    }
    const Asked asked{.busy = busy, .turn = blockTurns::next()};
    const auto answered = [this, method = std::string(method), done = std::move(done), covering,
                           asked](const Answer& answer) {
        // The spinner stays until the last request is answered, so that no order can be given twice.
        if (covering && --*covering == 0) hooks.spinner(false);
        Reply reply;
        if (handle(method, answer, reply, asked) && done) done(reply);
    };
    host::http::post(envelope(method, std::move(fields)), answered);
}

void VhHttpEx::playerKnows() {
    known_ = {.down = true, .act = stage::director().acts(), .scene = g_sceneManager->getCurrentSceneMode()};
}

// Tells the player once, and again after each tap, until an answer has come.
void VhHttpEx::lost(Busy busy, const std::function<void()>& tell) {
    if (busy == Busy::quiet) return;
    // Must be worked out before playerKnows overwrites known_. A tap, a change of scene or an
    // answer since the last loss makes the player be told again.
    const bool knows =
        known_.down && known_.act == stage::director().acts() && known_.scene == g_sceneManager->getCurrentSceneMode();
    playerKnows();
    if (!knows) tell();
    // Runs even when no dialog was opened, because each lost answer may hide a change.
    if (busy != Busy::view) hooks.inDoubt();
}

bool VhHttpEx::handle(std::string_view method, const Answer& answer, Reply& reply, Asked asked) {
    if (!answer.ok) {
        host::warn(method, " failed: ", answer.failure);
        lost(asked.busy, [&] { hooks.netError(answer); });
        return true;
    }
    trace("answer to " + std::string(method), answer.text);
    const auto root = Value::parse(answer.text);
    const Value code = root ? (*root)["code"] : Value();
    if (!code || code.isObject() || code.isList()) {
        host::warn(method, " got an answer that is none");
        lost(asked.busy, hooks.dataError);
        return true;
    }
    // A code that is a text counts as a lost answer: refused stays false and known_ stays down.
    if (code.isText()) {
        lost(asked.busy, [&] { hooks.unknownError(code.text()); });
        return true;
    }
    // From here on the server has answered with a number. Even a refusal ends the state of loss,
    // and it may still bring tutorial steps.
    known_.down = false;
    if (const Value steps = (*root)["steps"]; steps.isBlock()) hooks.tutorialProgress(steps);
    if (code.integer() > 0) {
        reply.refused = true;
        return actOnCode(method, static_cast<int>(code.integer()));
    }

    // The hooks take in the blocks before the reply is filled, so that the caller finds the models
    // up to date.
    if (const Value blocks = (*root)["basic"]; blocks.isBlock()) hooks.playerState(blocks);
    blockTurns::note(method, *root, asked.turn);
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
        // No hook runs for this code; the caller learns of it only through reply.refused.
        case maintenance:
            return true;
        case clockOff:
            // If the request for the time is refused, another one would be refused as well.
            if (method != clockMethod) g_clock->ntpServerTime();
            return true;
        default:
            hooks.refused(code);
            return true;
    }
}
