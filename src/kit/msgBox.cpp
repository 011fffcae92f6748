/*
 * Opens the dialogs that tell or ask the player something and runs the caller's function after the
 * answer. Dialog loads a layout, plays the opening and connects the buttons; GemDialog adds a
 * price that it compares with the player's gems. MsgBox fills them and adds them below the scene
 * manager's roots for message boxes, where show() and top() look for those that are open.
 */
#include "kit/msgBox.h"

#include "core/Consts.h"
#include "core/clock.h"
#include "core/display.h"
#include "core/gameManager.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/sceneManager.h"
#include "core/vhHttpEx.h"
#include "host/http.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/gameTools.h"
#include "state/PlayerMode.h"
#include "state/format.h"
#include "state/money.h"

Color colorOf(Ctp ctp) {
    switch (ctp) {
        case Ctp::good:
            return {0, 255, 0};
        case Ctp::warning:
            return {255, 255, 0};
        case Ctp::error:
            return {255, 0, 0};
        default:
            return {255, 255, 255};
    }
}

namespace {

// An empty text from the caller means that the default for `key` is used.
std::string orText(const std::string& given, const char* key) { return given.empty() ? g_tr(key) : given; }

// Base of all dialogs. A dialog grows into place, and its buttons do nothing before that has ended.
class Dialog : public BaseLayer {
public:
    Dialog(std::string_view layout, const std::string& title, const std::string& text) {
        loadUI(layout);
        setText("title", title);
        setText("text", text);
        Node& content = ui("scale_node");
        // Must be read before the scale is changed, as it is the end of the growth: a layout
        // scaled to 0.8 starts at 0.4 and returns to 0.8.
        const double full = content.scaleX();
        content.setScale(full / 2);
        content.run(stage::eased(stage::scaleTo(openingTime, full), stage::backOut));
        later(openingTime, [this] { ready_ = true; });
        const Node& window = *content.children().front();  // `content` itself is as large as the screen
        // The upper edge that the window will have when it is fully grown, so `full` is used and
        // not the present scale. A window 300 high at 0.8 around a centre at 360 reaches 360 + 150
        // * 0.8 = 480.
        top_ = g_display->center.y + window.height() / 2 * full;
        g_airBox->makeRoom(top_);
    }
    double top() const { return top_; }

    // A button that removes the dialog first and then acts.
    void answer(std::string_view button, std::string (*sound)(), std::function<void()> act) {
        regBtnCallback(button, [this, sound, act = std::move(act)] {
            if (!ready_) return;
            g_musicManager->playEffect(sound());
            // remove() may drop the last other owner of the dialog. This pointer keeps the dialog
            // alive until `act` has run, since `act` may use its members.
            const NodePtr alive = shared_from_this();
            remove();
            if (act) act();
        });
    }

private:
    static constexpr double openingTime = 0.35;
    bool ready_ = false;
    double top_ = 0;
};

// A dialog about gems. The price turns red when it is more than the player has.
class GemDialog : public Dialog {
public:
    GemDialog(std::string_view layout, const std::string& title, const std::string& text, const std::string& button,
              std::function<void(long long)> callback)
        : Dialog(layout, title, text), gems_(g_PlayerMode->getDiamonds()) {
        ui<Image>("icon").setPath(gameTools::getCurrencyIcon(Consts::AllCurrencyType::Gem));
        ui<Button>("btn_ok").setCaption(button);
        answer("btn_ok", g_SOUNDS_SURE_PATH, [this, callback = std::move(callback)] {
            // The callback gets the price as it stands at the tap, which in showSpeedUp() changes
            // with the time left.
            if (cost_ <= gems_ && callback) callback(cost_);
        });
        answer("btn_close", g_SOUNDS_CANCLE_PATH, {});
        stage::tapByBackKey(ui("btn_close"));
    }

    // Must be called before the dialog is shown, because the price is 0 until then, and again at
    // each change. A price equal to the player's gems can still be paid.
    void setCost(long long cost, const std::string& shown) {
        cost_ = cost;
        const bool isShort = cost > gems_;
        setText("cost", shown);
        ui<Label>("cost").setColor(isShort ? Color{255, 0, 0} : Color{255, 252, 0});
        ui("short").setVisible(isShort);
        ui<Button>("btn_ok").setBright(!isShort);  // the button then only closes the dialog
    }

private:
    // The gems are read once, when the dialog is made, so a later change of the player's gems
    // doesn't alter the comparison.
    long long gems_, cost_ = 0;
};

}  // namespace

void MsgBox::show(const std::string& text, Options options) {
    // News may come in any number, and every open dialog is drawn.
    constexpr std::size_t mostOpen = 5;
    const Node* open = g_sceneManager->root(SceneManager::msgBox);
    // Only a text without a callback may be dropped, since nobody waits for its answer. A question
    // opens however many dialogs there are.
    if (!options.callback && open && open->children().size() >= mostOpen) return;
    auto dialog = std::make_shared<Dialog>("system_message_popup", orText(options.title, "msgBox_system"), text);
    if (options.ctp == Ctp::good) dialog->ui<Label>("text").setColor(Consts::ColorType::Green);
    if (options.ctp == Ctp::warning || options.ctp == Ctp::error)
        dialog->ui<Label>("text").setColor(Consts::ColorType::Red);
    dialog->ui("one").setVisible(!options.cancellable);
    dialog->ui("two").setVisible(options.cancellable);
    // Both OK buttons get the same caption and the same answer, so it makes no difference here
    // which of the two groups is visible.
    for (const char* name : {"btn_ok", "btn_ok2"}) {
        dialog->ui<Button>(name).setCaption(orText(options.okLabel, "msgBox_ok"));
        dialog->answer(name, g_SOUNDS_SURE_PATH, [callback = options.callback] {
            if (callback) callback(ok);
        });
    }
    dialog->ui<Button>("btn_cancel").setCaption(orText(options.cancelLabel, "msgBox_cancle"));
    dialog->answer("btn_cancel", g_SOUNDS_CANCLE_PATH, [callback = options.callback] {
        if (callback) callback(cancel);
    });
    // The back key is tied to the single OK button and to cancel but not to btn_ok2, so that it
    // doesn't confirm a question.
    for (const char* way : {"btn_ok", "btn_cancel"}) stage::tapByBackKey(dialog->ui(way));
    g_sceneManager->addNodeForMsgBox(dialog);
}

// `onOk` must not be empty, because it is called without a check; cancelling just closes the
// dialog. As a callback is set, the limit in show() doesn't apply.
void MsgBox::confirm(const std::string& text, std::function<void()> onOk, Ctp ctp) {
    const auto answered = [onOk = std::move(onOk)](int event) {
        if (event == ok) onOk();
    };
    show(text, {.ctp = ctp, .callback = answered, .cancellable = true});
}

void MsgBox::showConsume(long long count, const std::string& text, std::function<void(long long)> callback,
                         const std::string& title, const std::string& buttonText) {
    auto dialog = std::make_shared<GemDialog>("system_message_popup1", orText(title, "msgBox_tip"), text,
                                              orText(buttonText, "msgBox_ok"), std::move(callback));
    dialog->setCost(count, gameTools::groupedCount(count));
    g_sceneManager->addNodeForMsgBox(dialog);
}

void MsgBox::showSpeedUp(std::int64_t finishTime, const std::string& text, std::function<void(long long)> callback,
                         const std::string& title, const std::string& buttonText) {
    auto dialog = std::make_shared<GemDialog>("building_complete", orText(title, "msgBox_tip"), text,
                                              orText(buttonText, "msgBox_upSpeed"), std::move(callback));
    // Holds a plain pointer, because the dialog itself stores this function through schedule() and
    // a shared one would keep it alive.
    const auto refresh = [finishTime, dialog = dialog.get()] {
        const std::int64_t left = finishTime - g_clock->getCurServerTime();
        const long long cost = gameTools::getGemCostBySeconds(left);
        dialog->setCost(cost, gameTools::groupedCount(cost));
        dialog->setText("time", gameTools::convertSecondToString(left));
        // With a finish time of 100 the dialog is still there at 100 and goes at the first refresh
        // after that, without calling the callback.
        if (left < 0) dialog->remove();
    };
    // These values stay if the time is already over. No refresh is scheduled then, so the dialog
    // waits for the player with a price of 0.
    dialog->setCost(0, "0");
    dialog->setText("time", gameTools::convertSecondToString(0));
    if (finishTime > g_clock->getCurServerTime()) {
        refresh();
        dialog->schedule(refresh, 1);
    }
    g_sceneManager->addNodeForMsgBox(dialog);
}

// The highest upper edge among the open dialogs, or 0 if there are none. A dialog that is still
// growing counts with its final edge, and nodes of other types are skipped.
double MsgBox::top() const {
    double top = 0;
    for (const auto root : {SceneManager::msgBox, SceneManager::topMsgBox})
        if (const Node* open = g_sceneManager->root(root))
            for (const NodePtr& node : open->children())
                if (const auto* dialog = dynamic_cast<const Dialog*>(node.get())) top = std::max(top, dialog->top());
    return top;
}

void MsgBox::showSingle(Single kind) {
    static constexpr const char* texts[singles] = {"msgBox_netError", "msgBox_netDataError", "msgBox_offLine",
                                                   "msgBox_versionOffLine", "msgBox_disableUser"};
    if (open_[kind]) return;
    // Relies on the order of the enum: offLine and the kinds after it end in a restart, while
    // those before it only report to g_vhHttp that the player has answered.
    const bool restarts = kind >= offLine;
    if (restarts) g_sceneManager->clearAllNodeForWebView();  // an open page would lie above the dialog
    auto dialog = std::make_shared<Dialog>("system_message_popup", g_tr("msgBox_system"), g_tr(texts[kind]));
    dialog->ui("two").setVisible(false);
    dialog->ui<Button>("btn_ok").setCaption(g_tr("msgBox_ok"));
    dialog->answer("btn_ok", g_SOUNDS_SURE_PATH, [restarts] {
        if (restarts) return g_gameManager->reStartGame();
        g_vhHttp->playerKnows();
    });
    stage::tapByBackKey(dialog->ui("btn_ok"));

    // A change of scene may remove the dialog without an answer. Then it can open again.
    open_[kind] = true;  // set before the node is added, because its scene may still be under construction
    // Captures this MsgBox, which therefore must outlive the dialog.
    dialog->cleaned.on([this, kind] { open_[kind] = false; });
    g_sceneManager->addNodeForTopMsgBox(dialog);
    if (restarts) host::http::discardAll();
}
