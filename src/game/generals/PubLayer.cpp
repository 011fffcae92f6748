#include "game/generals/PubLayer.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "data/tables.h"
#include "game/generals/OfficeLayer.h"
#include "game/generals/PubCollectionReward.h"
#include "game/generals/generalText.h"
#include "game/generals/pubGeneralAnimation.h"
#include "game/guide/guideManager.h"
#include "game/items/ItemPathView.h"
#include "kit/BaseLayer.h"
#include "kit/DropItemView.h"
#include "kit/HelpInfoBox.h"
#include "kit/gameTools.h"
#include "kit/richText.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/PlayerPubMode.h"
#include "state/guideData.h"

namespace {

constexpr int recruitButton = 1000201;  // of the tutorial's steps

struct TavernEntry : data::PieceCount {
    GeneralMode::General serverData;  // the general himself, once he is owned

    bool isDone() const { return serverData != nullptr; }
};

int tokensOf(const data::General& row) {
    // Whom the tutorial speaks of shall be won there, not before.
    const GuideStep* step = g_guideManager->getLastShowStep();
    if (step && std::ranges::count(step->getConfig().params, row.id)) return 0;
    return static_cast<int>(g_BagMode->findItemNumberById(row.piece_item_id));
}

GeneralMode::General ownedGeneral(const data::General& row) {
    return g_GeneralMode->getOwnedGeneralByOriginalId(row.general_original_id);
}

std::vector<TavernEntry> joinedGenerals(int country) {
    std::vector<TavernEntry> entries;
    for (const data::General& row : g_data->general)
        if (!country || row.general_country == country)
            if (auto general = ownedGeneral(row)) entries.push_back({{&row, 0}, std::move(general)});
    std::ranges::stable_sort(entries, std::greater(), [](const TavernEntry& entry) { return entry.general->priority; });
    return entries;
}

std::vector<TavernEntry> offeredGenerals(int country) {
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

class Cell : public BaseWidget {
public:
    Cell(const TavernEntry& entry, std::function<void()> chosen, std::function<void()> more) {
        LoadUI("Pub_new_wujiang");
        const data::General& row = *entry.general;
        Node& frame = ui("icon");
        auto* icon = frame.make<DropItemView>(Consts::DropType::General, row.id, 0);
        icon->setCountEnabled(false);
        icon->setScale(frame.width() / icon->width());
        icon->setPosition(frame.width() / 2, frame.height() / 2);
        ui<Label>("name").setText(g_tr(row.general_name));
        auto& pieces = ui<Label>("pieces");
        pieces.setText(entry.isDone() ? g_tr("generalRecruited")
                                      : std::to_string(std::min(entry.held, row.piece_required)) + "/" +
                                            std::to_string(row.piece_required));
        pieces.setColor(entry.isDone() || entry.complete() ? Consts::ColorType::Green : Consts::ColorType::Red);
        auto& button = ui<Button>("btn_more");
        button.setVisible(entry.isDone() || !entry.complete());
        button.setCaption(g_tr(entry.isDone() ? "viewGeneral" : "getfragment"));
        button.onClick([more = std::move(more)](Button&) { more(); });
        actOn("cell", std::move(chosen));
    }
    void setChosen(bool chosen) { ui("chosen").setVisible(chosen); }
};

class Window : public BaseLayer {
public:
    explicit Window(int wanted) : wanted_(wanted) {
        loadUI("Pub_new_Panel");
        closeOn("btn_close");
        actOn("btn_help", [] { HelpInfoBox::show(23); });
        actOn("btn_recruit", [this] { recruit(); });
        regBtnCallback("btn_stars", [this] { PubCollectionReward::open(bound([this] { showStars(); })); });
        actOn("tab_offered", [this] { showTab(false); });
        actOn("tab_recruited", [this] { showTab(true); });
        for (int country = 0; country <= 4; ++country) {
            auto& tab = ui<Button>("country_" + std::to_string(country));
            tab.setCaption(g_tr("short_country" + std::to_string(country)));
            tab.onClick([this, country](Button&) {
                country_ = country;
                showTab(recruited_);
            });
        }
        talent_ = gameTools::createRichText(ui<Label>("talent"), "");
        g_guideManager->registComponent(recruitButton, ui("btn_recruit"));
    }

private:
    void onEnter() override {
        g_guideManager->execute();
        showStars();
        showTab(false);
    }

    void showStars() {
        setText("stars", std::to_string(g_PlayerPubMode->getCurrentTotalStar()));
        ui("stars_tip").setVisible(g_PlayerPubMode->isHaveStarReward());
    }

    void showTab(bool recruited) {
        recruited_ = recruited;
        ui<Button>("tab_offered").setEnabled(recruited);
        ui<Button>("tab_recruited").setEnabled(!recruited);
        for (int country = 0; country <= 4; ++country)
            ui<Button>("country_" + std::to_string(country)).setEnabled(country != country_);
        const auto owned = g_GeneralMode->GetData();
        setText("owned", g_tr("generalHasRecruit") + std::to_string(owned ? owned->size() : 0) + "/" +
                             std::to_string(g_PlayerPubMode->getMaxGeneralToRecruit().cap));
        entries_ = recruited ? joinedGenerals(country_) : offeredGenerals(country_);
        fillList();
    }

    void fillList() {
        auto& list = ui<ListView>("list");
        list.clear();
        cells_.clear();
        int first = 0;
        for (int i = 0; i < static_cast<int>(entries_.size()); ++i)
            if (entries_[static_cast<std::size_t>(i)].general->id == wanted_) first = i;
        choose(first);
        const auto make = [this, first](int i) {
            auto cell = std::make_shared<Cell>(
                entries_[static_cast<std::size_t>(i)], [this, i] { choose(i); }, [this, i] { showMore(i); });
            cell->setChosen(i == chosen_);
            cells_.push_back(cell.get());
            return cell;
        };
        list.fill(static_cast<int>(entries_.size()), make, [&list, first] {
            if (first > 3) list.showRow(first);
        });
    }

    const TavernEntry* chosen() const {
        return chosen_ < static_cast<int>(entries_.size()) ? &entries_[static_cast<std::size_t>(chosen_)] : nullptr;
    }

    void choose(int index) {
        chosen_ = index;
        for (int i = 0; i < static_cast<int>(cells_.size()); ++i)
            cells_[static_cast<std::size_t>(i)]->setChosen(i == index);
        const TavernEntry* entry = chosen();
        ui("detail").setVisible(entry);
        setText("empty", entry ? "" : g_tr(recruited_ ? "pubNoOne" : "pubFinshed"));
        ui("btn_recruit").setVisible(entry && !entry->isDone());
        if (!entry) return;
        const data::General& row = *entry->general;
        auto& portrait = ui<Image>("portrait");
        portrait.setPath(resManager::getResPath(row.general_big_icon));
        portrait.setGrey(!entry->isDone() && !entry->complete());
        setText("name", g_tr(row.general_name));
        setText("arms", g_tr("betterArmy") + " " + generalText::arms(row));
        talent_->setRichText(generalText::talent(row, entry->isDone() ? entry->serverData->star_lv : 0));
        ui<Button>("btn_recruit").setEnabled(entry->complete());
    }

    // Where his tokens are to be found, or where he is at home.
    void showMore(int index) {
        const TavernEntry& entry = entries_[static_cast<std::size_t>(index)];
        if (entry.isDone()) return OfficeLayer::open(entry.general->id);
        openWindow<ItemPathView>(Consts::DropType::General, entry.general->id, bound([this] { close(); }));
    }

    void recruit() {
        const TavernEntry* entry = chosen();
        if (!entry) return;
        post(
            "Pub/buyPrisoner", g_guideManager->withSteps({{"generalId", entry->general->general_original_id}}),
            [this, &row = *entry->general](const Reply& reply) {
                if (!reply) return;
                pubGeneralAnimation::playRecruitAnimation(row, *this);
                showStars();
                showTab(recruited_);
            },
            Busy::yes);
    }

    int wanted_, country_ = 0, chosen_ = 0;
    bool recruited_ = false;
    std::vector<TavernEntry> entries_;
    std::vector<Cell*> cells_;
    gameTools::MarkupText* talent_ = nullptr;
};

}  // namespace

void PubLayer::open() { openPubAndPositonGeneral(0); }
void PubLayer::openPubAndPositonGeneral(int generalConfigId) { openWindow<Window>(generalConfigId); }
