/*
 * Loads the announcement page for the current store and shows it in a list. The constructor
 * connects the buttons and loads at once.
 */
#include "game/login/NoticeLayer.h"

#include "core/versionConfig.h"
#include "game/login/PluginChannel.h"
#include "game/login/sdkManager.h"
#include "state/Account.h"

namespace {

// The address of the announcements. Some stores have their own.
std::string noticeAddress() {
    std::string channel = g_Account->getDownloadChannel();
    if (channel == sdkManager::aggregator) {
        const PluginChannel* plugin = PluginChannel::getInstance();
        // The aggregator stands for many stores, so the address takes the real store's name. An
        // empty name gives the plain address.
        channel = plugin ? plugin->getCurrentChannelName() : "";
    } else if (channel != "huawei" && channel != "aligames") {
        channel.clear();
    }
    return versionConfig().noticeURL + (channel.empty() ? "" : "/" + channel);
}

}  // namespace

// page_ needs the container, so the layout is loaded already here.
NoticeLayer::NoticeLayer() : page_(loadUI("notice_main").get<ListView>("container")) {
    closeOn("btn_close");
    closeOn("btn_confirm");
    actOn("btn_browser", [this] { page_.openInBrowser(); });
    showContent();
}

void NoticeLayer::showContent() { page_.load(noticeAddress()); }
