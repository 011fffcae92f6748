/*
 * Registers an account by phone or by email, or binds either one to an account made earlier. The
 * constructor picks the texts and opens a tab; the two tabs share the third field and the submit
 * button. Submitting checks the fields through passes, asks the platform and ends in finish. The
 * phone way has more steps: a code is sent and verified, a quick account is made if there is none,
 * and the number is bound to it. bindAccount_ decides between registering and binding, and
 * vcodeCaches remembers numbers already proved.
 */
#include "game/login/RegistInfoInputLayer.h"

#include "core/clock.h"
#include "core/langConfig.h"
#include "core/localization.h"
#include "game/login/RegisterAgreementLayer.h"
#include "game/login/refusals.h"
#include "kit/airBox.h"

namespace {

// The country code for phone numbers in this region; empty where accounts have no phone numbers.
std::optional<int> regionsPhoneCode() {
    const auto& codes = langConfig::getCountryCodeList();
    const auto found = codes.find(localization::countryKey());
    return found == codes.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace

RegistInfoInputLayer::RegistInfoInputLayer(std::function<void()> successCallBack,
                                           std::optional<SavedAccount> quickAccount)
    : successCallBack_(std::move(successCallBack)),
      bindAccount_(std::move(quickAccount)),
      phoneCode_(regionsPhoneCode().value_or(86)) {
    loadUI("login_regist");
    closeOn("btn_close");
    const auto choose = [&](const char* bind, const char* regist) { return g_tr(bindAccount_ ? bind : regist); };
    ui<Button>("btn_tab_1").setCaption(choose("accountBindTel", "accountRegistTel"));
    ui<Button>("btn_tab_2").setCaption(choose("accountBindEmail", "accountRegistEmail"));
    ui<Button>("btn_register").setCaption(choose("accountBindLabel", "accountRegistLabel"));
    setText("title", choose("accountBindLabel", "accountRegistLabel"));

    // The index of the tapped button is cast to Tab, so the order of these names must follow that
    // enum.
    tabs_.wire(*this, {"btn_tab_1", "btn_tab_2"}, [this](int tab) { tabMenu(Tab(tab)); });
    actOn("btn_send", [this] { requestCode(); });
    actOn("btn_register", [this] { tabs_.current() == phoneTab ? mobileUserRegist() : emailUserRegist(); });

    ui("Panel_3").setVisible(localization::countryKey() == "zhcn");
    actOn("agreement", [] { openWindow<RegisterAgreementLayer>(); });
    // The submit button follows the box for the agreement: clearing the box disables it again.
    ui<CheckBox>("CheckBox_1").changed.on(life(), [this](bool agreed) {
        ui<Button>("btn_register").setEnabled(agreed);
    });

    forgetTipsWhileTyping();
    installPhoneCodes();
    updatePasscodeStatus();
    const bool hasPhones = regionsPhoneCode().has_value();
    ui("btn_tab_1").setVisible(hasPhones);
    ui("btn_tab_2").setVisible(hasPhones);
    tabMenu(hasPhones ? phoneTab : emailTab);
}

void RegistInfoInputLayer::installPhoneCodes() {
    setText("label_id1", "+" + std::to_string(phoneCode_));
    actOn("Panel_dianji", [this] { ui("bg_list").setVisible(!ui("bg_list").visible()); });
    auto& list = ui<ListView>("codes");
    for (const auto& [region, code] : langConfig::getCountryCodeList()) {
        const NodePtr row = stage::loadLayout("login_regist_listitem");
        auto& button = row->get<Button>("row");
        button.setCaption("+" + std::to_string(code));
        // The chosen country code is also used to check the number, so an old message about the
        // number no longer holds and is cleared.
        Bound::actOn(button, [this, code = code] {
            phoneCode_ = code;
            setText("label_id1", "+" + std::to_string(code));
            ui("bg_list").setVisible(false);
            clearTip();
        });
        list.append(row);
    }
    ui("Panel_2").get<EditBox>("TextField_1").edited.on(life(), [this](stage::EditEvent event) {
        if (event != stage::EditEvent::returned) return;
        clearTip();
        // The wait belongs to a number, so a newly entered number needs its own countdown.
        updatePasscodeStatus();
    });
}

// Shows the rows of one tab and hides those of the other. It also runs once from the constructor,
// so the first tab needs no separate setup.
void RegistInfoInputLayer::tabMenu(Tab tab) {
    tabs_.mark(tab);
    const bool phone = tab == phoneTab;
    clearTip();
    ui("bg_list").setVisible(false);
    for (const char* row : {"Panel_2", "bg_input_2"}) ui(row).setVisible(phone);
    for (const char* row : {"Panel_1", "bg_input_4"}) ui(row).setVisible(!phone);
    setText("label_psd", g_tr(phone ? "accountPassword" : "accountPasswordMakesure"));
    // One tab asks for the password in this field, the other for its repetition.
    auto& password = ui<EditBox>("TextField_3");
    // Without this, a password typed on the phone tab would be taken as the repetition on the
    // email tab, or the other way round.
    password.setText("");
    password.setPlaceholder(
        g_tr(phone ? "accountRegistPasswordPlaceHolder" : "accountRegistMakeSurePasswordPlaceHolder"));
}

// Clears the message below a field as soon as the player corrects the field.
void RegistInfoInputLayer::forgetTipsWhileTyping() {
    // Two rows contain a TextField_1, so a field is looked up inside its row and not by its name
    // alone.
    constexpr const char* fields[][2] = {{"Panel_1", "TextField_1"},
                                         {"Panel_2", "TextField_1"},
                                         {"bg_input_2", "TextField_2"},
                                         {"bg_input_4", "TextField_4"},
                                         {"scale_node", "TextField_3"}};
    for (const auto& [row, field] : fields)
        ui(row).get<EditBox>(field).edited.on(life(), [this](stage::EditEvent event) {
            // Tips stay while the field is merely entered or left; only a change of the text
            // clears them.
            if (event == stage::EditEvent::changed) clearTip();
        });
}

void RegistInfoInputLayer::clearTip() {
    for (const char* label : {"text_1", "text_2", "text_3"}) setText(label, "");
}

// Shows the message of the first check that failed, below its field.
bool RegistInfoInputLayer::passes(std::initializer_list<Check> checks) {
    clearTip();
    const Check* failed = std::ranges::find(checks, false, &Check::passed);
    if (failed != checks.end()) setText(failed->label, g_tr(failed->key));
    return failed == checks.end();
}

std::string RegistInfoInputLayer::input(const char* row, const char* field) const {
    return ui(row).get<EditBox>(field).text();
}

// ---- the code that is sent to the phone

void RegistInfoInputLayer::updatePasscodeStatus() {
    // Stops the old timer first, or two would run at once. The new one must be stored before the
    // status is shown, because showPasscodeStatus stops it if there is nothing to wait for.
    // Showing it here spares the player a second with an outdated button.
    stop(countdown_);
    countdown_ = every(1, [this] { showPasscodeStatus(); });
    showPasscodeStatus();
}

void RegistInfoInputLayer::showPasscodeStatus() {
    // The seconds until the number may get another code. If that time is 1060 and the server's
    // clock says 1000, the button shows 60s. At 1060 it still waits with 0s; at 1061 the
    // difference is -1, so the button is enabled and the timer stops.
    const auto left = g_Account->getNextPasscodeTime(input("Panel_2", "TextField_1")) - g_clock->getCurServerTime();
    const bool waits = left >= 0;
    auto& button = ui<Button>("btn_send");
    button.setEnabled(!waits);
    button.setCaption(waits ? g_tr("accountRegistPasscodeSendAgin") + "(" + std::to_string(left) + "s)"
                            : g_tr("accountRegistPasscodeSend"));
    if (!waits) stop(countdown_);
}

void RegistInfoInputLayer::requestCode() {
    const std::string phone = input("Panel_2", "TextField_1");
    // The number is checked together with the chosen country code before anything is sent.
    if (!passes({{Account::isRightTel(phone, phoneCode_), "text_1", "accountRegistTelErr"}})) return;
    const auto sent = [this](const Value&) {
        toast("accountRegistVcodeSendSuccess", Ctp::good);
        // Starts the countdown again, since it stopped itself when the button became free.
        updatePasscodeStatus();
    };
    g_Account->userPlatformMobileGetVerification(phone, phoneCode_, then(sent));
}

// ---- submitting

Account::Done RegistInfoInputLayer::then(Next next) { return bound(unlessRefused(std::move(next))); }

void RegistInfoInputLayer::finish(const char* said) {
    toast(said, Ctp::good);
    close();
    // The signal is sent only while somebody is signed in; LoginLayer reacts to it by showing the
    // button to enter.
    if (!g_Account->getUserPlatformUid().empty()) g_Account->verified();  // the account's name may have changed
    if (successCallBack_) successCallBack_();
}

void RegistInfoInputLayer::mobileUserRegist() {
    const std::string phone = input("Panel_2", "TextField_1");
    // Spaces around a pasted code are dropped, so a code of spaces alone counts as empty below.
    const std::string code = stage::trimmed(input("bg_input_2", "TextField_2"));
    const std::string password = ui<EditBox>("TextField_3").text();
    if (!passes({{Account::isRightTel(phone, phoneCode_), "text_1", "accountRegistTelErr"},
                 {!code.empty(), "text_2", "accountRegistTelPassCodePlaceHolder"},
                 {!password.empty(), "text_3", "accountInputPasswordTip"},
                 {Account::isRightPassword(password), "text_3", "accountPasswordErr"}}))
        return;

    // The space keeps the two parts apart: code 1 with phone 23 gives "1 23", and code 12 with
    // phone 3 gives "12 3", where both would otherwise be "123".
    const std::string number = std::to_string(phoneCode_) + " " + phone;
    // A number that has been proved isn't verified again, so when only the binding was refused,
    // the next try goes straight to it.
    if (g_Account->vcodeCaches.contains(number)) return bindPhone();
    const auto proved = [this, number, code](const Value&) {
        // Remembered before the binding starts, so the proof is kept even if the binding is
        // refused.
        g_Account->vcodeCaches[number] = code;
        bindPhone();
    };
    g_Account->userPlatformMobileVerify(phone, phoneCode_, code, then(proved));
}

// First the platform makes up an account, which then gets the phone number as its name. When the number is refused, the
// next try uses the same account.
void RegistInfoInputLayer::bindPhone() {
    if (!bindAccount_) {
        // The platform's answer holds just the uid that is read here; the name and password needed
        // for binding come from the saved accounts.
        g_Account->userPlatformRegisterQuick(then([this](const Value& data) {
            const auto& accounts = g_Account->getUserConfig().accountList;
            const auto made = accounts.find(data["uid"].text());
            if (made == accounts.end()) return;
            // Keeps a copy and starts again; now that bindAccount_ is set, the second call goes on
            // to the binding.
            bindAccount_ = made->second;
            bindPhone();
        }));
        return;
    }
    // The first two values are the account's present name and password, which prove that it may be
    // changed. The phone number and the password from the form are the new ones.
    g_Account->userPlatformMobileBind(bindAccount_->user_account, bindAccount_->password, phoneCode_,
                                      input("Panel_2", "TextField_1"), ui<EditBox>("TextField_3").text(),
                                      then([this](const Value&) { finish("accountTelRigistSuccess"); }));
}

void RegistInfoInputLayer::emailUserRegist() {
    const std::string email = input("Panel_1", "TextField_1"), password = input("bg_input_4", "TextField_4");
    const std::string again = ui<EditBox>("TextField_3").text();
    // The repetition is compared last, so a password that is itself missing or malformed is
    // reported first, below its own field.
    if (!passes({{Account::isRightEmail(email), "text_1", "accountRegistEmailErr"},
                 {!password.empty(), "text_2", "accountInputPasswordTip"},
                 {Account::isRightPassword(password), "text_2", "accountPasswordErr"},
                 {!again.empty(), "text_3", "accountInputMakeSurePasswordTip"},
                 {again == password, "text_3", "accountPasswordMakeSureErr"}}))
        return;

    // An existing account gets the email and the new password; without one, a new account is
    // registered further down.
    if (bindAccount_) {
        g_Account->userPlatformBind(bindAccount_->user_account, bindAccount_->password, email, password,
                                    then([this](const Value&) { finish("accountUserBindSuccess"); }));
        return;
    }
    const auto registered = [this](const Value&) { finish("accountUserRegistSuccess"); };
    // Looks at the raw answer before unlessRefused does, because one of the refusals counts as
    // success. That is why the request below uses bound directly and not then.
    const auto answered = [registered](bool result, const Value& data) {
        // The account was made, only its first login failed.
        if (data.text() == "userPlatformVerifyError") return registered(data);
        unlessRefused(registered)(result, data);
    };
    g_Account->userPlatformRegist(email, password, bound(answered));
}
