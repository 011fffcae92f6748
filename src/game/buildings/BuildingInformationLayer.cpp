/*
 * Shows one building level, with its text, level, picture and attributes, and lets the player
 * cancel an upgrade that is running. The constructor copies the record, loads the layout shared
 * with the upgrade window and hides the parts not needed here, then fills the rest through
 * buildingPage and createInfoPanle. Cancelling goes from the button through a confirmation to a
 * request, and only a successful reply reaches homeBuilding and closes the window.
 */
#include "game/buildings/BuildingInformationLayer.h"

#include "core/localization.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/buildings.h"
#include "doors/city.h"
#include "game/buildings/BuildingUIHelper.h"
#include "game/buildings/buildingPage.h"
#include "kit/msgBox.h"
#include "kit/resourcesInterface.h"

std::shared_ptr<BuildingInformationLayer> BuildingInformationLayer::create(int configId,
                                                                           PlayerBuildMode::Build record) {
    return std::make_shared<BuildingInformationLayer>(configId, std::move(record));
}

BuildingInformationLayer::BuildingInformationLayer(int configId, PlayerBuildMode::Build record) {
    // A null record leaves record_ at its defaults, so a building can be shown without one.
    if (record) record_ = *record;
    g_resourcesInterface->installResources(loadUI("building_upgrade_main"));
    for (const char* panel : {"Panel_start", "Panel_next", "Panel_time"}) ui(panel).setVisible(false);
    closeOn("btn_close");

    const bool rising = record_.status == m_BuildStatus::levelUpIng;
    ui("btn_cancel").setVisible(rising);
    if (rising) {
        constexpr double aside = 130;
        Node& detail = ui("btn_detail");
        detail.setPosition(detail.position() + Vec2{aside, 0});
        // The upgrade may have been cancelled, though the answer was lost.
        whenCaughtUp([this] {
            const auto now = g_PlayerBuildMode->FindBuild_Place(record_.position);
            if (!now || now->status != m_BuildStatus::levelUpIng) close();
        });
    }

    // closeOn has run by now, so with an unknown id the window stays empty but can still be
    // closed.
    const data::Build* row = g_data->build.find(configId);
    if (!row) {
        host::warnOnce("no Build " + std::to_string(configId));
        return;
    }
    actOn("btn_detail", [configId] { g_sceneManager->addNodeForUI(BuildingDetailListLayer::create(configId)); });
    actOn("btn_cancel", [this, name = row->build_name] { askToCancel(name); });
    changeBuilding(*row);
}

void BuildingInformationLayer::changeBuilding(const data::Build& row) {
    buildingPage::showText(*this, row);
    buildingPage::showLevel(*this, row.build_level);
    buildingPage::showPicture(*this, row);

    const auto panle = BuildingUIHelper::createInfoPanle(row, BuildingUIHelper::About::present, record_);
    auto& list = ui<ListView>("list");
    list.append(panle.node);
    // A short text stands in the middle of the page.
    if (const double spare = list.height() - panle.node->height(); spare > 0) {
        // With a list 400 high and a panel 300 high, spare is 100: the list shrinks to the panel's
        // size and its y grows by 50.
        list.setSize(panle.node->size());
        list.setPosition(list.position() + Vec2{0, spare / 2});
    }
}

void BuildingInformationLayer::askToCancel(int nameId) {
    g_msgBox->confirm(g_tr("makeSureCancleUpgradeBuild", {{"build_name", g_tr(nameId)}}),
                      bound([this] { cancelUpgrade(); }));
}

void BuildingInformationLayer::cancelUpgrade() {
    // The server is told the place of the building, not its id. If the request fails, the window
    // stays open and the city's data stays as it is.
    const Reply reply = g_vhHttp->ask("build/cancel", {{"position", record_.position}});
    if (!reply) return;
    homeBuilding::take(reply.data);
    close();
}

void buildingInformation::open(int configId, PlayerBuildMode::Build record) {
    g_sceneManager->addNodeForUI(BuildingInformationLayer::create(configId, std::move(record)));
}
