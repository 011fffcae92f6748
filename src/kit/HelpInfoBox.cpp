/*
 * Builds a popup around a scrolling text and hands it to the scene manager; show only looks up the
 * texts and leaves the rest to showForStr.
 */
#include "kit/HelpInfoBox.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "kit/BaseLayer.h"
#include "kit/richText.h"

void HelpInfoBox::show(int helpId) {
    const data::Help_type* row = g_data->help_type.find(helpId);
    // An unknown id still opens the box, with an empty page under the usual title.
    if (row)
        showForStr(g_tr(row->description), g_tr(row->title));
    else
        showForStr("");
}

void HelpInfoBox::showForStr(std::string_view text, std::optional<std::string_view> title) {
    auto box = std::make_shared<BaseLayer>();
    box->loadUI("turntable_resources_main");
    box->closeOn("mask", Taps::silent);
    box->setText("title", title ? std::string(*title) : g_tr("titleTip"));

    // The page scrolls as one piece, as high as its text.
    auto& list = box->ui<ListView>("ListView_1");
    const auto page =
        gameTools::createNoModeRichText(text, {.fontSize = 24, .width = list.width()}, Consts::ColorType::Normal);
    // The text's height is known only once it has been laid out at the list's width, so the size
    // is set afterwards.
    page->setSize({list.width(), page->textSize().height});
    list.append(page);
    g_sceneManager->addNodeForUI(box);
}
