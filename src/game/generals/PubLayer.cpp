/*
 * Runs the tavern window, where the player looks through generals, buys their pieces and recruits
 * them. A change of tab or country calls updateView, which rebuilds the entries from the tables
 * and the player's state, and then the cells from the entries. An entry and its cell share an
 * index, and chosen_ is that index for the general in the detail pane. Recruiting goes to the
 * server and rebuilds the list on success, while buying pieces only refreshes the chosen entry in
 * place.
 */
#include "doors/generals.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "doors/lord.h"
#include "doors/shop.h"
#include "game/generals/PubCollectionReward.h"
#include "game/gods/godEffects.h"
#include "kit/BaseLayer.h"
#include "kit/HelpInfoBox.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "kit/generalText.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "kit/richText.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerMode.h"
#include "state/PlayerPubMode.h"
#include "state/VIPMode.h"
#include "state/guideData.h"

namespace {

constexpr int recruitButton = 1000201;  // id of the tutorial's component
constexpr int rowsInSight = 5;
enum PubTab { offeredTab, recruitedTab };

// One entry of the list, used by both tabs. The inherited part holds the table row and the piece
// count, so an entry made from a plain PieceCount has empty serverData.
struct TavernEntry : data::PieceCount {
    GeneralMode::General serverData;  // empty while the general isn't owned

    bool isDone() const { return serverData != nullptr; }
};

int tokensOf(const data::General& row) {
    // While a step of the tutorial names a general, their pieces don't count, because the player recruits the general
    // in a later step.
    const GuideStep* step = g_guideManager->getLastShowStep();
    if (step && std::ranges::count(step->getConfig().params, row.id)) return 0;
    return static_cast<int>(g_BagMode->findItemNumberById(row.piece_item_id));
}

GeneralMode::General ownedGeneral(const data::General& row) {
    return g_GeneralMode->getOwnedGeneralByOriginalId(row.general_original_id);
}

// Owned generals, highest priority first; equal priorities keep the table's order because the sort
// is stable. The piece count is set to 0, since cells of owned generals don't show it. Country 0
// means no filter.
std::vector<TavernEntry> joinedGenerals(int country) {
    std::vector<TavernEntry> entries;
    for (const data::General& row : g_data->general)
        if (!country || row.general_country == country)
            if (auto general = ownedGeneral(row)) entries.push_back({{&row, 0}, std::move(general)});
    std::ranges::stable_sort(entries, std::greater(), [](const TavernEntry& entry) { return entry.general->priority; });
    return entries;
}

std::vector<TavernEntry> offeredGenerals(int country) {
    // Without a tavern, the level counts as 0 in the test of what is offered.
    const auto tavern = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::bar);
    const auto owned = [](int id) { return g_GeneralMode->getOwnedGeneralByOriginalId(id) != nullptr; };
    std::vector<data::PieceCount> offered;
    for (const data::General& row : g_data->general)
        if ((!country || row.general_country == country) &&
            data::tavernOffers(row, tavern ? tavern->build_level : 0, owned))
            offered.push_back({&row, tokensOf(row)});
    data::sortForTavern(offered);
    return {offered.begin(), offered.end()};
}

// ---- buying pieces, which takes an active VIP of a certain level

int vipLevelToBuy() { return static_cast<int>(data::setting(data::Setting::buy_general_vip_lv_open)); }

bool hasVipLevel() {
    const auto lord = g_PlayerMode->GetData();
    return lord && lord->vip_level >= vipLevelToBuy();
}

// Needs both a high enough level and VIP time still running. buyPieces tells the two failures
// apart by asking hasVipLevel again.
bool checkDuijiuVipCondition() { return hasVipLevel() && VIPMode::getVipLeftTime() > 0; }

// go runs only on the ok event; any other answer leaves things as they are.
void offerVip(const char* text, const char* okLabel, std::function<void()> go) {
    g_msgBox->show(g_tr(text, {{"lv", vipLevelToBuy()}}), {.callback =
                                                               [go = std::move(go)](int event) {
                                                                   if (event == MsgBox::ok) go();
                                                               },
                                                           .cancellable = true,
                                                           .okLabel = g_tr(okLabel)});
}

ShopItemPtr pieceOnSale(const data::General& row) {
    auto good = std::make_shared<ShopItemData>();
    good->Type = Consts::DropType::Props;
    good->ItemConfigId = row.piece_item_id;
    good->ShopType = Consts::ShopType::PUB;
    good->CostType = Consts::AllCurrencyType::Gem;
    good->Count = 1;
    good->setPrice(row.sell_price);
    return good;
}

class PubCell : public BaseWidget {
public:
    PubCell(const TavernEntry& entry, std::function<void()> chosen, std::function<void()> more) {
        LoadUI("Pub_new_wujiang");
        const data::General& row = *entry.general;
        auto* icon = showIcon(ui("icon"), {Consts::DropType::General, row.id}, {.tip = false});
        if (entry.isDone()) icon->showGeneralServerStarLv(entry.serverData->star_lv);
        setText("name", g_tr(row.general_name));
        ui("recruited").setVisible(entry.isDone());
        ui("collecting").setVisible(!entry.isDone());
        auto& button = ui<Button>("btn_more");
        button.setCaption(g_tr(entry.isDone() ? "viewGeneral" : "getfragment"));
        actOn(button, std::move(more), Taps::silent);
        actOn("cell", std::move(chosen));
        if (!entry.isDone()) showPieces(entry);
    }

    void showPieces(const TavernEntry& entry) {
        const int needed = entry.general->piece_required;
        // Surplus pieces are cut off, so 12 held of 10 needed reads 10/10.
        setText("pieces", std::to_string(std::min(entry.held, needed)) + "/" + std::to_string(needed));
        ui<Label>("pieces").setColor(entry.complete() ? Consts::ColorType::Green : Consts::ColorType::Red);
        if (const data::Item* piece = g_data->item.find(entry.general->piece_item_id))
            setPicture("piece", piece->res_icon);
        // With all pieces in hand there is nothing left to collect, and the window's recruit
        // button takes over.
        ui("btn_more").setVisible(!entry.complete());
        godEffects::setGlow(ui("icon"), "Effect_JiuGuangRenWuKuang", entry.complete());
    }

    void setChosen(bool chosen) { ui("chosen").setVisible(chosen); }
};

class PubWindow : public BaseLayer {
public:
    explicit PubWindow(int wanted) : wanted_(wanted) {
        loadUI("Pub_new_Panel");
        closeOn("btn_close");
        actOn("btn_help", [] { HelpInfoBox::show(23); });
        actOn("btn_recruit", [this] { recruit(); });
        regBtnCallback("btn_buy_pieces", [this] { buyPieces(); });
        regBtnCallback("btn_stars", [this] { PubCollectionReward::open(bound([this] { showStars(); })); });
        tabs_.wire(*this, {"tab_offered", "tab_recruited"}, [this](int) { updateView(); });
        countries_.wire(*this, {"country_0", "country_1", "country_2", "country_3", "country_4"},
                        [this](int) { updateView(); });
        for (int country = 0; country < countries_.count(); ++country)
            actOn(
                countries_.button(country), [this, country] { countries_.select(country); }, Taps::silent);
        countries_.mark(0);
        talent_ = gameTools::createRichText(ui<Label>("talent"), "");
        getWay_ = gameTools::createRichText(ui<Label>("get_way"), "");
        setText("vip_hint", g_tr("generalDuijiuVipLv", {{"lv", vipLevelToBuy()}}));
        g_guideManager->registComponent(recruitButton, ui("btn_recruit"));
        // A recruited general may have joined, though the answer was lost.
        whenCaughtUp([this] {
            // Keeps the player's choice by id, because its index may shift once the entries are
            // rebuilt.
            if (const TavernEntry* entry = chosen()) wanted_ = entry->general->id;
            showStars();
            updateView();
        });
    }

private:
    void onEnter() override {
        g_guideManager->execute();
        showStars();
        tabs_.select(offeredTab);
    }

    void showStars() {
        setText("stars", std::to_string(g_PlayerPubMode->getCurrentTotalStar()));
        ui("stars_tip").setVisible(g_PlayerPubMode->isHaveStarReward());
    }

    bool showsRecruited() const { return tabs_.current() == recruitedTab; }

    void updateView() {
        const auto owned = g_GeneralMode->GetData();
        setText("owned", g_tr("generalHasRecruit") + std::to_string(owned ? owned->size() : 0) + "/" +
                             std::to_string(g_PlayerPubMode->getMaxGeneralToRecruit().cap));
        entries_ = showsRecruited() ? joinedGenerals(countries_.current()) : offeredGenerals(countries_.current());
        fillList();
    }

    // The visible cells and those up to the wanted general are made at once, the others one in each frame.
    void fillList() {
        // cells_ holds plain pointers to cells handed to the list, so both are emptied together.
        // choose runs before any cell exists, and nextCell then reads chosen_ to mark the right
        // one.
        auto& list = ui<ListView>("list");
        list.clear();
        cells_.clear();
        const int count = static_cast<int>(entries_.size());
        const auto wanted = std::ranges::find(entries_, wanted_, [](const auto& entry) { return entry.general->id; });
        // When the wanted general isn't in this list, the first entry is chosen.
        choose(wanted == entries_.end() ? 0 : static_cast<int>(wanted - entries_.begin()));
        while (list.count() < std::min(count, std::max(rowsInSight, chosen_ + 1))) list.append(nextCell());
        // With 20 entries and index 7 chosen, the loop above makes max(5, 8) = 8 cells. The chosen
        // one is then the last, so moving to the bottom brings it into view. This has to come
        // before the remaining 12 are added.
        if (chosen_ >= rowsInSight - 1) list.setPlace(list.bottomPlace());
        list.fill(count, [this](int) { return cells_.size() < entries_.size() ? nextCell() : nullptr; });
    }

    // The number of cells made so far is the index of the next entry. The callbacks keep that
    // index, which stays right only as long as entries_ and cells_ are rebuilt together, as
    // updateView does.
    NodePtr nextCell() {
        const int i = static_cast<int>(cells_.size());
        auto cell = std::make_shared<PubCell>(
            entries_[i], [this, i] { choose(i); }, [this, i] { showMore(i); });
        cell->setChosen(i == chosen_);
        cells_.push_back(cell.get());
        return cell;
    }

    // Null when the list is empty. The pointer leads into entries_, so it must not be kept across
    // updateView, which replaces them.
    TavernEntry* chosen() { return chosen_ < std::ssize(entries_) ? &entries_[chosen_] : nullptr; }

    // Also serves as a redraw: called with the current index, it refreshes the detail pane and the
    // buttons from the entry. Without an entry it hides the pane and shows the text for an empty
    // list.
    void choose(int index) {
        chosen_ = index;
        for (int i = 0; i < std::ssize(cells_); ++i) cells_[i]->setChosen(i == index);
        const TavernEntry* entry = chosen();
        ui("detail").setVisible(entry);
        setText("empty", entry ? "" : g_tr(showsRecruited() ? "pubNoOne" : "pubFinshed"));
        if (!entry) return;
        describe(*entry);
        showButtons(*entry);
    }

    void describe(const TavernEntry& entry) {
        const data::General& row = *entry.general;
        const int starLevel = entry.isDone() ? entry.serverData->star_lv : 0;
        const bool god = row.general_quality == data::godQuality;
        setPicture("portrait", row.general_big_icon);
        ui<Image>("portrait").setGrey(!entry.isDone() && !entry.complete());
        setText("general_name", g_tr(row.general_name));
        setText("arms", generalText::arms(row));
        // Only generals of god quality show stars by their level; the others get one, and star_2
        // to star_4 are hidden for them.
        generalText::showStars(ui("detail"), god ? data::shownStars(starLevel) : 1);
        for (const char* star : {"star_2", "star_3", "star_4"}) ui(star).setVisible(god);
        talent_->setRichText(generalText::talent(row, starLevel));
        getWay_->setRichText(showsRecruited() ? "" : generalText::getWay(row));
        if (entry.isDone())
            g_itemTips->tipGeneralByServerData(ui("btn_preview"), *entry.serverData);
        else
            g_itemTips->tip(ui("btn_preview"), Consts::DropType::General, row.id);
    }

    // The buy and recruit buttons are never visible together. With 4 of 10 pieces and a price of
    // 50, the buy button shows. With a price of 0, the recruit button shows but is disabled, and
    // with 10 of 10 it is enabled and glows. An owned general gets neither.
    void showButtons(const TavernEntry& entry) {
        const bool onSale = !entry.isDone() && !entry.complete() && entry.general->sell_price > 0;
        ui("btn_buy_pieces").setVisible(onSale);
        ui("vip_hint").setVisible(onSale && !checkDuijiuVipCondition());
        auto& button = ui<Button>("btn_recruit");
        button.setVisible(!entry.isDone() && !onSale);
        button.setEnabled(!entry.isDone() && entry.complete());
        godEffects::setGlow(button, "Effect_JiuGuangZhaoMuAnNiu", button.enabled());
    }

    // Opens the ways to get a general's pieces. For an owned general it opens the office.
    void showMore(int index) {
        const TavernEntry& entry = entries_[index];
        if (entry.isDone()) return OfficeLayer::open(entry.general->id);
        itemPath::open(itemPath::General, entry.general->id, bound([this] { close(); }));
    }

    void recruit() {
        const TavernEntry* entry = chosen();
        if (!entry) return;
        // The reply handler captures the table row and not the entry, because entries_ may have
        // been rebuilt by the time the answer arrives.
        post(
            "Pub/buyPrisoner", g_guideManager->withSteps({{"generalId", entry->general->general_original_id}}),
            [this, &row = *entry->general](const Reply& reply) {
                if (!reply) return;
                pubGeneralAnimation::playRecruitAnimation(row, pubGeneralAnimation::From::center, *this);
                showStars();
                updateView();
            },
            Busy::yes);
    }

    void buyPieces() {
        const TavernEntry* entry = chosen();
        if (!entry) return;
        // At least one piece must be held before more can be bought. tokensOf gives 0 while the
        // tutorial names this general, so that case ends here too.
        if (entry->held <= 0) return toast("generalDuijiuCondition");
        if (checkDuijiuVipCondition())
            return ShopBuyAlertLayer::open(pieceOnSale(*entry->general), bound([this] { onAfterBuyGeneralPiece(); }));
        // Getting here with the level met means the VIP time has run out, so the offer is to
        // activate it. The redraw lets showButtons test the condition for the VIP hint again.
        if (hasVipLevel())
            return offerVip("generalDuijiuVipTip1", "vipActive",
                            [redraw = bound([this] { choose(chosen_); })] { VIPActiveExpUp::showActivePop(redraw); });
        // Here the level itself is too low, whether or not time is left.
        offerVip("generalDuijiuVipTip2", "vipBuy", [] {
            VIPMainLayer::open();
            VIPMainLayer::playLevelupTips();
        });
    }

    // The list isn't sorted again, so that the general stays under the player's eyes.
    void onAfterBuyGeneralPiece() {
        TavernEntry* entry = chosen();
        if (!entry) return;
        // The count must be read again before choose, because showButtons decides from it whether
        // buying gives way to recruiting.
        entry->held = tokensOf(*entry->general);
        if (chosen_ < std::ssize(cells_)) cells_[chosen_]->showPieces(*entry);
        choose(chosen_);
    }

    // wanted_ is a general's config id and outlasts a rebuild of the list; chosen_ is an index
    // into entries_ that fillList works out anew.
    int wanted_, chosen_ = 0;
    Tabs tabs_, countries_;
    std::vector<TavernEntry> entries_;
    std::vector<PubCell*> cells_;
    gameTools::MarkupText *talent_ = nullptr, *getWay_ = nullptr;
};

}  // namespace

void PubLayer::open() { openPubAndPositonGeneral(0); }
void PubLayer::openPubAndPositonGeneral(int generalConfigId) { openWindow<PubWindow>(generalConfigId); }
