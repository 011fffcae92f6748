/*
 * Loads pages over HTTP, splits them into paragraphs and shows each as a list row. Tapping a link
 * goes through load, which extends the history, while go moves within it; both end in reload. A
 * page must have been loaded before reload or openInBrowser is called, as they index visited_.
 */
#include "kit/PageView.h"

#include "core/localization.h"
#include "host/browser.h"
#include "host/http.h"
#include "kit/airBox.h"

PageView::PageView(ListView& list) : list_(list) {
    list_.selected.on(list_.life(), [this](int row) {
        // The link is resolved against the page being shown. An empty result means there is
        // nothing to follow.
        const std::string address = linkedPage(visited_[at_], text_[static_cast<std::size_t>(row)].link);
        if (!address.empty()) load(address);
    });
}

void PageView::load(const std::string& address) {
    // Pages ahead of the current one are dropped: with A, B, C and B shown, loading D leaves A, B,
    // D.
    if (!visited_.empty()) visited_.resize(at_ + 1);
    visited_.push_back(address);
    at_ = visited_.size() - 1;
    reload();
}

void PageView::go(int steps) {
    // A step back from 0 wraps to a huge unsigned value, so the one comparison below covers both
    // ends and an empty history.
    const std::size_t to = at_ + static_cast<std::size_t>(steps);
    if (to >= visited_.size()) return;
    at_ = to;
    reload();
}

void PageView::reload() {
    constexpr double patience = 10;
    constexpr std::size_t longest = 256 << 10;
    const host::http::Post page{.address = visited_[at_],
                                .connectSeconds = patience,
                                .totalSeconds = patience,
                                .mostBytes = longest,
                                .get = true};
    host::http::post(page, list_.bound([this, asked = ++asked_](const host::http::Answer& answer) {
        // Answers may arrive out of order. Only the one to the newest request is shown, so a slow
        // page can't replace a later one.
        if (asked != asked_) return;
        auto text = answer.ok ? readPage(answer.text) : std::vector<PageParagraph>();
        if (text.empty()) text.push_back({g_tr(answer.ok ? "pageWithoutText" : "noticeMissing")});
        show(std::move(text));
    }));
}

void PageView::show(std::vector<PageParagraph> text) {
    // Rows and the tap handler look paragraphs up here by index, so the text must be in place
    // before the list is filled.
    text_ = std::move(text);
    list_.clear();
    list_.fill(static_cast<int>(text_.size()), [this](int index) {
        const PageParagraph& paragraph = text_[static_cast<std::size_t>(index)];
        const char* style = paragraph.heading ? "heading" : paragraph.link.empty() ? "body" : "link";
        const auto label = std::make_shared<Label>(paragraph.text, style);
        label->setSize({list_.width(), 0});
        return label;
    });
}

void PageView::openInBrowser() const {
    if (!host::openInBrowser(visited_[at_])) g_airBox->show(g_tr("noBrowser"), Ctp::error);
}
