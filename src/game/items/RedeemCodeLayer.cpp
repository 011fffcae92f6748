#include "game/items/RedeemCodeLayer.h"

#include "core/localization.h"
#include "core/sceneManager.h"
#include "kit/TaskAwardAlertLayer.h"
#include "kit/airBox.h"

namespace {

std::string trimmed(const std::string& text) {
    constexpr char blanks[] = " \t\r\n";
    const std::size_t from = text.find_first_not_of(blanks);
    return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

class Window : public BaseLayer {
public:
    Window() {
        loadUI("setThe_main1_RedeemCode");
        closeOn("btn_close");
        actOn("btn_ok", [this] { redeem(trimmed(ui<EditBox>("TextField_1").text())); });
    }

private:
    void redeem(const std::string& code) {
        if (code.empty()) return g_airBox->show(g_tr("inputCdkTip"));
        const NodePtr alive = shared_from_this();
        const Reply reply = g_vhHttp->ask("Player/useCdk", {{"cdk", code}});
        if (!reply) return;
        std::vector<data::DropTriple> awards;
        reply.data["dropData"].each([&](auto, const Value& drop) {
            awards.push_back({static_cast<int>(drop["type"].integer()), static_cast<int>(drop["id"].integer()),
                              static_cast<int>(drop["num"].integer())});
        });
        if (!awards.empty()) g_sceneManager->addNodeForUI(std::make_shared<TaskAwardAlertLayer>(awards));
        g_airBox->show(g_tr("cdkGetAward"));
        close();
    }
};

}  // namespace

void RedeemCodeLayer::open() { g_sceneManager->addNodeForUI(std::make_shared<Window>()); }
