/*
 * Lists the saved accounts and keeps a copy of one in `selected_`, on which login, registration
 * and the displayed name depend. The constructor signs out and picks a first selection; later
 * changes to the selection or the list end in `updateView`, which rebuilds the rows and the texts.
 * Deleting the last account clears the saved last login, closes the window and hands over to the
 * login screen. Logins by password and by channel close the window from their callbacks.
 */
#include "game/login/AccountManagerLayer.h"

#include "core/localization.h"
#include "core/musicManager.h"
#include "core/versionConfig.h"
#include "game/login/LoginInputLayer.h"
#include "game/login/LoginLayer.h"
#include "game/login/RegistInfoInputLayer.h"
#include "game/login/refusals.h"
#include "game/login/sdkManager.h"
#include "kit/msgBox.h"

namespace {

// Whether the platform made up the account's name and password. Such an account can only be used on this device.
bool isQuick(const SavedAccount& account) {
    const std::string& domain = versionConfig().quickAccountDomain;
    // With an empty domain the suffix would be a bare "@" and match any name that ends so; no
    // account counts as quick then.
    return !domain.empty() && account.user_account.ends_with("@" + domain);
}

}  // namespace

// Counts decoded letters rather than bytes, so a letter of several bytes is never cut apart. A
// name of 24 letters stays whole; one of 25 becomes 12 letters, three dots and the last 9, which
// is 24 again.
std::string AccountManagerLayer::convertUserName(const std::string& name) {
    constexpr std::size_t longest = 24, head = 12, tail = 9;
    const std::u32string letters = stage::decode(name);
    if (letters.size() <= longest) return name;
    return stage::encode(letters.substr(0, head)) + "..." + stage::encode(letters.substr(letters.size() - tail));
}

AccountManagerLayer::AccountManagerLayer() {
    g_Account->sdkLogout();
    loadUI("login_account_manager");
    const auto hideList = [this] { ui("bg_list").setVisible(false); };
    regBtnCallback("mask", hideList);
    regBtnCallback("bg", hideList);
    actOn("bg_input_1", [this] { ui("bg_list").setVisible(!ui("bg_list").visible()); });
    actOn("btn_2", [this] { login(); });
    actOn("btn_3", [this] { regist(); });
    installChannels();
    g_Account->channelVerified.on(life(), [this] { close(); });

    // The first selection is the account of the last login, else the one last played, else the
    // first in the list. With none of these, `selected_` stays empty.
    const SavedAccounts& saved = g_Account->getUserConfig();
    if (!saved.lastLoginAccount.user_account.empty())
        selected_ = saved.lastLoginAccount;
    else if (const SavedAccount* last = g_Account->getLastPlayed())
        selected_ = *last;
    else if (!saved.accountList.empty())
        selected_ = saved.accountList.begin()->second;
    // Deferred because an empty list makes `updateView` close this window and call the login
    // screen, which must not happen while the constructor is still running.
    later(0, [this] { updateView(); });
}

void AccountManagerLayer::updateView() {
    rebuildAccountListView();
    if (!selected_) return;
    setText("text_username", convertUserName(selected_->user_account));
    // The caption follows the same test as `regist`: a quick account gets bound, any other
    // selection leads to a new registration.
    ui<Button>("btn_3").setCaption(g_tr(isQuick(*selected_) ? "accountBindLabel" : "accountRegistLabel"));
}

void AccountManagerLayer::rebuildAccountListView() {
    auto& list = ui<ListView>("accounts");
    list.clear();
    if (g_Account->getUserConfig().accountList.empty()) return leaveWithoutAccounts();
    for (const auto& [uid, account] : g_Account->getUserConfig().accountList) {
        const NodePtr row = stage::loadLayout("login_select_id_item");
        row->get<Label>("Text").setText(convertUserName(account.user_account));
        // Each row keeps its own copy of the account, because a deletion changes `accountList`
        // while `deleteAccount` still reads the uid.
        actOn(row->get("Panel_1"), [this, account = account] { select(account); });
        actOn(
            row->get("btn_delete"), [this, account = account] { askToDelete(account); }, Taps::silent);
        list.append(row);
    }
    const NodePtr other = stage::loadLayout("login_select_id_other");
    actOn(other->get("Text_21_0"), [this] { loginOtherwise(); });
    list.append(other);
}

// The last login is emptied and saved too, or the file would keep an account that the list no
// longer has.
void AccountManagerLayer::leaveWithoutAccounts() {
    g_Account->getUserConfig().lastLoginAccount = {};
    g_Account->saveToFile();
    close();
    LoginLayer* screen = LoginLayer::current();
    if (!screen) return;
    screen->updateView();
    screen->onClickAccountManagerHandler();
}

// Only changes the selection; the sign-in waits for btn_2.
void AccountManagerLayer::select(const SavedAccount& account) {
    ui("bg_list").setVisible(false);
    selected_ = account;
    updateView();
}

void AccountManagerLayer::askToDelete(const SavedAccount& account) {
    // Played by hand, since the delete button is registered with `Taps::silent`.
    g_musicManager->playEffect(g_SOUNDS_CANCLE_PATH());
    // Only a quick account needs the question: the platform made up its password, so the player
    // could hardly type it in again.
    if (!isQuick(account)) return deleteAccount(account);
    g_msgBox->confirm(g_tr("accountDeleteTempUser"), bound([this, account] { deleteAccount(account); }), Ctp::error);
}

void AccountManagerLayer::deleteAccount(const SavedAccount& account) {
    SavedAccounts& saved = g_Account->getUserConfig();
    // The account must leave the list before a replacement is chosen, or `begin()` could return
    // the removed one. Deleting the selected A from A and B selects B; deleting the only account
    // leaves no selection, and deleting an unselected one keeps it.
    g_Account->removeUserInfo(account.uid);
    if (selected_ && selected_->uid == account.uid)
        selected_ = saved.accountList.empty() ? std::nullopt : std::optional(saved.accountList.begin()->second);
    // Otherwise the file would still hold the password of the removed account.
    if (saved.lastLoginAccount.uid == account.uid) saved.lastLoginAccount = selected_.value_or(SavedAccount());
    // Saves after both the list and the last login have changed, so the file gets them together.
    g_Account->saveToFile();
    updateView();
}

void AccountManagerLayer::login() {
    if (!selected_) return;
    g_Account->userPlatformLogin(selected_->user_account, selected_->password,
                                 bound(unlessRefused([this](const Value&) { close(); })));
}

void AccountManagerLayer::regist() {
    // Only a quick account is handed over, to be bound; otherwise the form starts without one.
    const auto quick = selected_ && isQuick(*selected_) ? selected_ : std::nullopt;
    openWindow<RegistInfoInputLayer>(bound([this] { bindSuccessHandler(); }), quick);
}

// Selects the account of the last login; without one, the account that was just made or renamed.
void AccountManagerLayer::bindSuccessHandler() {
    const SavedAccounts& saved = g_Account->getUserConfig();
    const std::string before = selected_ ? selected_->uid : "";
    // The uid selected before is the last resort, and if none of these is in the list the
    // selection stays as it is. Even for an unchanged uid the entry is copied again, so that a new
    // name or password reaches `selected_`.
    for (const std::string& uid : {saved.lastLoginAccount.uid, g_Account->getUserPlatformUid(), before}) {
        if (!saved.accountList.contains(uid)) continue;
        selected_ = saved.accountList.at(uid);
        break;
    }
    updateView();
}

void AccountManagerLayer::loginOtherwise() {
    ui("bg_list").setVisible(false);
    openWindow<LoginInputLayer>(bound([this] {
        close();
        if (LoginLayer* screen = LoginLayer::current()) screen->updateView();
    }));
}

// ---- logins with the accounts of other companies

void AccountManagerLayer::installChannels() {
    const bool google = sdkManager::isChannelVaild("googleplus"), facebook = sdkManager::isChannelVaild("facebook");
    Node &googleButton = ui("Button_1"), &facebookButton = ui("Button_1_0");
    googleButton.setVisible(google);
    facebookButton.setVisible(facebook);
    // Without the first button the second takes its place, so no gap is left.
    if (!google) facebookButton.setPosition(googleButton.position());
    // The whole panel is hidden if neither channel can be used, and for the country key "zhcn" in
    // any case.
    ui("Panel_1").setVisible((google || facebook) && localization::countryKey() != "zhcn");
    actOn("Button_1", [this] { doVerfityUid("googleplus"); });
    actOn("Button_1_0", [this] { doVerfityUid("facebook"); });
}

void AccountManagerLayer::doVerfityUid(const char* channel) {
    // While the account list is open, a tap on a channel only closes the list and starts no login.
    if (ui("bg_list").visible()) return ui("bg_list").setVisible(false);
    g_Account->doVerfityUid(channel, bound(unlessChannelRefuses([this] { close(); })));
}
