/*
 * Asks the server whether a questionnaire is open for this player and, if so, shows its web page
 * in a window with buttons for navigation. The cheap local checks come first, so that desktop
 * clients and players below level 10 cause no request.
 */
#include "game/login/questionnaire.h"

#include "core/sceneManager.h"
#include "core/session.h"
#include "host/channel.h"
#include "kit/BaseLayer.h"
#include "kit/PageView.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"

namespace {

class QuestionPage : public BaseLayer {
public:
    explicit QuestionPage(const std::string& address)
        : page_(loadUI("return_account_manager").get<ListView>("container")) {
        actOn("Button_1", [this] { page_.goBack(); });
        actOn("Button_2", [this] { page_.goForward(); });
        actOn("Button_3", [this] { page_.reload(); });
        closeOn("Button_4");
        actOn("btn_browser", [this] { page_.openInBrowser(); });
        page_.load(address);
    }

private:
    PageView page_;
};

}  // namespace

void questionnaire::checkShow() {
    constexpr int fromLevel = 10;
    const bool phone = host::channel::services().platform != host::channel::Platform::desktop;
    if (!phone || g_PlayerBuildMode->getMainCityBuilding_lv() < fromLevel) return;
    const Reply reply = g_vhHttp->ask("common/getPlayerQuestion", Json::object());
    const auto player = g_PlayerMode->GetData();
    // Only an explicit 0 opens the page. An answer without the field reads as -1 and counts as no
    // questionnaire.
    if (!reply || !player || reply.data["questionnaire"].integer(-1) != 0) return;
    g_sceneManager->addNodeForWebView(
        std::make_shared<QuestionPage>(g_session->serverHost + "/question/list?p=" + std::to_string(player->id)));
}
