/*
 * Shows a window for a gift code and sends the trimmed text to the server. An accepted code shows
 * its awards and closes the window; a refused one leaves the window and the typed text for another
 * try.
 */
#include "doors/items.h"

#include "core/localization.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/airBox.h"

namespace {

class RedeemCodeWindow : public BaseLayer {
public:
    RedeemCodeWindow() {
        loadUI("setThe_main1_RedeemCode");
        closeOn("btn_close");
        actOn("btn_ok", [this] { redeem(stage::trimmed(ui<EditBox>("TextField_1").text())); });
    }

private:
    void redeem(const std::string& code) {
        if (code.empty()) return toast("inputCdkTip");
        // Holds the window while the request waits, since `close()` below still needs it.
        const NodePtr alive = shared_from_this();
        const Reply reply = g_vhHttp->ask("Player/useCdk", {{"cdk", code}});
        if (!reply) return;
        const auto awards = reply.data["dropData"].as<std::vector<data::DropTriple>>();
        // A code may be accepted without awards; then only the message appears.
        if (!awards.empty()) openWindow<TaskAwardAlertLayer>(awards);
        toast("cdkGetAward");
        close();
    }
};

}  // namespace

void RedeemCodeLayer::open() { openWindow<RedeemCodeWindow>(); }
