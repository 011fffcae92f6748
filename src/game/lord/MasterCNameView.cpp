/*
 * Checks a new name for the lord and orders the change. It is free while first_nick is 0;
 * otherwise a rename card in the bag leads to a plain confirmation, and without a card the player
 * must agree to the price. The shown price follows the models of the player's info and the bag.
 * All three ways end in send() with the same fields.
 */
#include "core/localization.h"
#include "game/lord/AlterLordDialog.h"
#include "game/lord/lordDialogs.h"
#include "kit/BaseLayer.h"
#include "kit/airBox.h"
#include "kit/msgBox.h"
#include "stage/text.h"
#include "state/BagMode.h"
#include "state/PlayerInfoData.h"
#include "state/PlayerMode.h"
#include "state/format.h"

namespace {

// The first is the id of an item in the bag, the second a row of Cost.
constexpr int renameCard = 22700, priceOfName = 10800;

bool isFree() {
    const auto info = g_playerInfoData->GetData();
    return info && info->first_nick == 0;
}
bool hasCard() { return g_BagMode->findItemNumberById(renameCard) > 0; }

class MasterCNameWindow : public AlterLordDialog {
public:
    explicit MasterCNameWindow(std::function<void()> changed) : AlterLordDialog(priceOfName, std::move(changed)) {
        loadUI("zhugong_changeName_popup");
        closeOn("btn_close");
        actOn("btn_save", [this] { save(); });
        const auto follow = [this](auto&, auto&) { showPrice(); };
        showPrice();
        g_playerInfoData->changed.on(life(), follow);
        g_BagMode->changed.on(life(), follow);
    }

private:
    void showPrice() {
        setText("price", isFree() ? g_tr("battleMoveFree") : gameTools::groupedCount(price_));
        // A card hides the cost, except when the change is free: then the text that says so stays
        // visible.
        ui("cost").setVisible(isFree() || !hasCard());
    }

    void save() {
        if (!knowsPrice()) return;
        constexpr std::size_t longest = 7;
        const std::string name = stage::trimmed(ui<EditBox>("nick").text());
        if (name.empty()) return toast("NickEmptyError", Ctp::error);
        if (name == g_PlayerMode->GetData()->nick) return toast("NickSameError", Ctp::error);
        // Counts decoded characters instead of bytes, so 7 letters outside ASCII still pass and 8
        // are refused.
        if (stage::decode(name).size() > longest) return toast("MasterNameLenMax");
        if (isFree()) return send(name);
        if (!hasCard())
            return g_msgBox->showConsume(price_, g_tr("SureRename"), bound([this, name](long long) { send(name); }), "",
                                         g_tr("save"));
        g_msgBox->confirm(g_tr("SureRename"), bound([this, name] { send(name); }), Ctp::warning);
    }

    // Type 1 changes the name; MasterCHeadWindow sends type 2 to the same method.
    void send(const std::string& name) { alter({{"type", 1}, {"nick", name}}); }
};

}  // namespace

void MasterCNameView::createLayer(std::function<void()> changed) {
    if (g_PlayerMode->GetData()) openWindow<MasterCNameWindow>(std::move(changed));
}
