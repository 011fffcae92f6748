/*
 * Builds a window whose agreement text is one localized label, set to the list's width so that its
 * lines fit.
 */
#include "game/login/RegisterAgreementLayer.h"

#include "core/localization.h"

RegisterAgreementLayer::RegisterAgreementLayer() {
    loadUI("login_regist1");
    closeOn("btn_close", Taps::silent);
    auto& list = ui<ListView>("ListView_1");
    const auto text = std::make_shared<Label>(g_tr("regAgreementContent"), "body");
    text->setSize({list.width(), 0});
    list.append(text);
}
