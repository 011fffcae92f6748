/*
 * Lets the player page through what can be built on one place of the city, previews the choice on
 * the plot and sends the order to construct it. kinds_ and the cards in the list are filled
 * together, so a page number indexes both. The build button opens a BuildingUpgradeLayer in build
 * mode, whose callbacks return here to construct, to lead to a required building or to leave. The
 * frame and the plot's sign are hidden for the time being and come back in onExit and onCleanup.
 */
#include "doors/buildings.h"

#include "core/localization.h"
#include "core/resManager.h"
#include "core/sceneManager.h"
#include "data/tables.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "game/buildings/BuildingUpgradeLayer.h"
#include "host/log.h"
#include "kit/airBox.h"
#include "kit/resourcesInterface.h"
#include "state/BagMode.h"
#include "state/PlayerMode.h"
#include "state/TaskMode.h"

namespace {

constexpr int buildButton = 1000101;  // the tutorial's number for it

// Inside the walls there is one building of each kind. Fields have no such limit.
bool isOffered(const data::Build& kind) {
    return kind.build_type == m_BuildType::cityOut || !g_PlayerBuildMode->FindBuild_OriginID(kind.origin_build_id);
}

// Decides only whether a card looks grey: a building out of reach can still be chosen, and the
// upgrade window then shows what is missing.
bool isWithinReach(const data::Build& kind) {
    // Only the first required building is looked at, and 0 stands for none. The upgrade window
    // goes through the whole list.
    const int first = kind.pre_build_id.empty() ? 0 : kind.pre_build_id.front();
    if (first && !data::ownsBuild(first, PlayerBuildMode::levelOfKind)) return false;
    const auto affordable = [](const data::Pair& cost) {
        return g_PlayerMode->EnoughResWithConfig(cost.type, cost.value);
    };
    if (!std::ranges::all_of(kind.cost, affordable)) return false;
    // An item id of 0 or less means that no item is needed. Holding exactly the required number is
    // enough.
    return kind.cost_item_id <= 0 || g_BagMode->findItemNumberById(kind.cost_item_id) >= kind.cost_item_num;
}

class Overlay : public BaseLayer {
public:
    Overlay(int place, int wantConfigId) : place_(place) {
        loadUI("jianzhaojianzhao");
        setText("name", "");
        setText("description", "");
        closeOn("Panel_back", [this] { leave(true); });
        actOn("btn_build", [this] { openUpgradeWindow(); });

        auto& pages = ui<ListView>("pages");
        pages.setGap(gap);
        pages.selected.on([this](int page) { turnTo(page); });
        // A place without a row offers nothing. The list is then hidden, and the build button only
        // shows a message.
        if (const data::Build_position* plot = g_data->build_position.find(place))
            for (const int id : plot->build_id) offer(id);
        fitPages();
        showPreview();
        // This comes last, because it needs the filled kinds_ to find the page and the preview to
        // put the picture on it. A wanted id of 0 falls back to the building that a task asks for.
        want(wantConfigId ? wantConfigId : g_TaskMode->getTargetCreateBuildId());
    }

    void want(int configId) {
        const auto found = std::ranges::find(kinds_, configId, [](const data::Build* kind) { return kind->id; });
        // An id that isn't offered turns to the first page. With no pages at all turnTo ignores
        // the call.
        turnTo(found == kinds_.end() ? 0 : static_cast<int>(found - kinds_.begin()));
    }

private:
    void onEnter() override {
        homeMapLayer::openBlurForBuildInterface();
        hideFrame();
        g_guideManager->registComponent(buildButton, ui("btn_build"));
        g_guideManager->execute();
    }
    void onExit() override {
        homeMapLayer::closeBlurForBuildInterface();
        // frame_ is empty unless this overlay hid the frame itself.
        if (const auto frame = frame_.lock()) frame->setDrawn(true);
    }
    // The preview and the sign belong to the city's nodes, which may be gone by now. That is why
    // they are held weakly and checked first.
    void onCleanup() override {
        if (const auto preview = preview_.lock()) preview->remove();
        if (const auto sign = sign_.lock()) sign->setDrawn(true);
    }

    // The cards cover half of the icons at the lower edge, and none of the frame's buttons can be used meanwhile.
    void hideFrame() {
        Node* frame = g_sceneManager->root(SceneManager::surface);
        // A frame that is already hidden is left alone and not remembered, so onExit won't show
        // what something else has hidden.
        if (!frame || !frame->drawn()) return;
        frame->setDrawn(false);
        frame_ = frame->shared_from_this();
    }

    void offer(int configId) {
        const data::Build* kind = g_data->build.find(configId);
        if (!kind) return host::warnOnce("no Build " + std::to_string(configId));
        if (!isOffered(*kind)) return;
        // The row and its card are added in the same call, after the checks. A skipped building
        // therefore gets neither, and the page numbers stay in step.
        kinds_.push_back(kind);
        auto card = stage::loadLayout("jianzhaomingcheng");
        card->get<Image>("picture").setPath(resManager::getResPath(kind->choose_img));
        card->get<Label>("name").setText(g_tr(kind->build_name));
        if (!isWithinReach(*kind)) {
            card->get<Image>("picture").setGrey(true);
            card->get("plate").setShader(stage::greyShader);
            card->get("name").setColor({150, 150, 150});
        }
        ui<ListView>("pages").append(std::move(card));
    }

    // Makes the list as wide as its cards, at most three.
    void fitPages() {
        auto& pages = ui<ListView>("pages");
        constexpr std::size_t mostInSight = 3;
        const double cards = static_cast<double>(std::min(kinds_.size(), mostInSight));
        // Five cards of width 200 give 3 * 200 + 2 * 12 = 624, so three are in sight and the rest
        // are reached by scrolling. Without cards there is no row 0 to measure.
        if (!kinds_.empty()) pages.setSize({cards * pages.row(0)->width() + (cards - 1) * gap, pages.height()});
        pages.setVisible(!kinds_.empty());
        ui<Panel>("bar").arrange();
    }

    // Shows the chosen building on the plot itself.
    void showPreview() {
        Node* plot = homeMapLayer::getBuildImageViewWithPlace(place_);
        if (!plot || !plot->parent()) return;
        // The preview is a copy, so changing its picture never touches the plot's own image, and
        // removing it brings back the old look.
        const auto copy = std::dynamic_pointer_cast<Image>(plot->clone());
        if (!copy) return;
        plot->parent()->add(copy, plot->z());
        preview_ = copy;
        // The city may set the visibility and the opacity of the plot's sign at any time, so neither can hide it here.
        if (Node* sign = homeMapLayer::getMapNormalizationPanel()->child(std::to_string(place_) + "_can_build")) {
            sign->setDrawn(false);
            sign_ = sign->shared_from_this();
        }
    }

    void turnTo(int page) {
        // Keeps page_ a valid index into kinds_ whenever there are cards, which openUpgradeWindow
        // relies on.
        if (page < 0 || page >= static_cast<int>(kinds_.size())) return;
        page_ = page;
        auto& pages = ui<ListView>("pages");
        for (int i = 0; i < pages.count(); ++i) pages.row(i)->get("chosen").setVisible(i == page);
        const data::Build& kind = *kinds_[page];
        setText("name", g_tr(kind.build_name));
        setText("description", g_tr(kind.description));
        if (const auto preview = preview_.lock()) preview->setPath(resManager::getResPath(kind.img));
    }

    void openUpgradeWindow() {
        // page_ is 0 even when nothing is offered, so the empty list has to be caught before
        // kinds_ is indexed.
        if (kinds_.empty()) return toast("notHaveBuild", Ctp::warning);
        // The blur is lifted while the upgrade window is open. Its onCancle puts it back, since
        // the player then returns to this choice.
        homeMapLayer::closeBlurForBuildInterface(true);
        // Copied now, so the order is for the building whose window was opened, even if the page
        // is turned by then. onFastDone may stay empty below because build mode hides that button.
        const int configId = kinds_[page_]->id;
        g_sceneManager->addNodeForUI(
            BuildingUpgradeLayer::create(configId,
                                         {.onStart = bound([this, configId] { construct(configId); }),
                                          .onFastDone = {},
                                          .onMoveCancle = bound([this](int required) {
                                              homeBuilding::leadTo(required);
                                              leave();
                                          }),
                                          .onCancle = [] { homeMapLayer::openBlurForBuildInterface(true); },
                                          .onClose = bound([this] { leave(); })},
                                         false));
    }

    void construct(int configId) {
        const Json fields = g_guideManager->withSteps({{"buildId", configId}, {"position", place_}});
        // Keeps the overlay alive until leave() has run, even if it is taken off the stage during
        // the request.
        const NodePtr alive = shared_from_this();
        if (const Reply reply = g_vhHttp->ask("build/construct", fields)) {
            homeBuilding::takeFinished(reply.data);
            mainSurfacePlayer::updateShowWithData_Res();
            g_resourcesInterface->updateAllResShow();
            g_guideManager->execute();
        }
        // Reached after a failed request too, so the choice closes in either case.
        leave();
    }

    // The camera goes back unless another movement has replaced this one.
    void leave(bool sound = false) {
        close(sound);
        homeMapLayer::moveToOriginForBuildSelect();
    }

    static constexpr double gap = 12;
    int place_, page_ = 0;
    std::vector<const data::Build*> kinds_;  // a page for each
    std::weak_ptr<Image> preview_;
    std::weak_ptr<Node> sign_, frame_;
};

}  // namespace

void buildSelect::create(int place, int wantConfigId) { openOnly<Overlay>(place, wantConfigId); }

void buildSelect::setWantConfigID(int configId) {
    // Without an open choice the call has no effect.
    if (auto* overlay = theOpen<Overlay>()) overlay->want(configId);
}
