/*
 * Shows a closable popup with a server's maintenance text: show takes the text from textOf and
 * puts the layer made by create on the UI root.
 */
#include "game/login/MaintainAlertLayer.h"

#include "core/localization.h"
#include "core/sceneManager.h"
#include "kit/BaseLayer.h"

stage::NodePtr MaintainAlertLayer::create(std::string_view text) {
    auto notice = std::make_shared<BaseLayer>();
    notice->loadUI("login_Maintain_popup");
    notice->setText("text", text);
    notice->closeOn("btn_1");
    return notice;
}

std::string MaintainAlertLayer::textOf(const ServerListEntry& server) {
    // A server without its own message gets the general text in the player's language.
    return server.maintain_notice.empty() ? g_tr("serverMaintainDefaultTip") : server.maintain_notice;
}

void MaintainAlertLayer::show(const ServerListEntry& server) { g_sceneManager->addNodeForUI(create(textOf(server))); }
