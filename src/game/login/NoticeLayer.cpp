#include "game/login/NoticeLayer.h"

#include "core/localization.h"
#include "core/versionConfig.h"
#include "game/login/PluginChannel.h"
#include "game/login/sdkManager.h"
#include "host/browser.h"
#include "host/http.h"
#include "kit/airBox.h"
#include "state/Account.h"
#include "state/pageText.h"

namespace {

// Some stores have announcements of their own.
std::string noticeAddress() {
    std::string channel = g_Account->getDownloadChannel();
    if (channel == sdkManager::aggregator) {
        const PluginChannel* plugin = PluginChannel::getInstance();
        channel = plugin ? plugin->getCurrentChannelName() : "";
    } else if (channel != "huawei" && channel != "aligames") {
        channel.clear();
    }
    return versionConfig().noticeURL + (channel.empty() ? "" : "/" + channel);
}

NodePtr paragraph(const PageParagraph& paragraph, double width) {
    const auto label = std::make_shared<Label>(paragraph.text, paragraph.heading ? "heading" : "body");
    label->setSize({width, 0});
    return label;
}

}  // namespace

NoticeLayer::NoticeLayer() {
    loadUI("notice_main");
    closeOn("btn_close");
    closeOn("btn_confirm");
    actOn("btn_browser", [] {
        if (!host::openInBrowser(noticeAddress())) g_airBox->show(g_tr("noBrowser"), Ctp::error);
    });
    showContent();
}

void NoticeLayer::showContent() {
    constexpr double patience = 10;
    constexpr std::size_t longest = 256 << 10;
    const host::http::Post page{.address = noticeAddress(),
                                .connectSeconds = patience,
                                .totalSeconds = patience,
                                .mostBytes = longest,
                                .get = true};
    host::http::post(page, bound([this](const host::http::Answer& answer) {
                         auto text = answer.ok ? readPage(answer.text) : std::vector<PageParagraph>();
                         if (text.empty()) text.push_back({g_tr("noticeMissing")});
                         auto& list = ui<ListView>("container");
                         list.clear();
                         const int count = static_cast<int>(text.size());
                         list.fill(count, [&list, text = std::move(text)](int index) {
                             return paragraph(text[index], list.width());
                         });
                     }));
}
