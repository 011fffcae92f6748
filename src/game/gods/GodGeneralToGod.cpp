/*
 * Shows what a god needs before the common general can be turned into it, and orders the turning.
 * The first condition is a token, the second the common general, the third depends on a building.
 * updateInfo draws them all from the current models, and each unmet one leads the player to where
 * it can be fulfilled, closing the window on the way. After a successful order the turned_
 * callback gets both generals, and the owner of the page does the rest.
 */
#include "game/gods/GodGeneralToGod.h"

#include "core/Consts.h"
#include "core/localization.h"
#include "core/musicManager.h"
#include "core/resManager.h"
#include "data/tables.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/guide.h"
#include "doors/items.h"
#include "game/gods/godEffects.h"
#include "kit/airBox.h"
#include "kit/icons.h"
#include "kit/itemTips.h"
#include "state/BagMode.h"
#include "state/GeneralMode.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"

namespace {
constexpr int turnButton = 9999986;  // id used by the tutorial's steps
constexpr int turnSound = 5300003;
}  // namespace

GodGeneralToGod::GodGeneralToGod(const Shrine& shrine, Turned turned)
    : GodPage(shrine, "GodGenerals_turn"), turned_(std::move(turned)) {
    actOn("Button_hs", [this] { onStarToGod(); });
    // Wired once, since the handler reads the condition anew at each tap. The buttons of the other
    // two are wired by showThing at every update, because their handlers keep the state they were
    // drawn with.
    actOn(ui("condition_3").get("btn_condition"), [this] { onTouchIcon3(); });
    ui<Image>("skill_frame").setPath(GodGeneralMode::getSkillBorderRes(1));
    g_guideManager->registComponent(turnButton, ui("Button_hs"));
}

void GodGeneralToGod::updateInfo() {
    const data::Combat_skill* skill = g_data->combat_skill.find(god().general_combat_skill);
    setText("Text_dw2", g_tr(god().general_intro));
    setText("Text_xz4", skill ? g_tr(skill->skill_name) : "");
    setPicture("Image_sun", god().skill_icon);
    g_itemTips->tipGodGeneralData(ui("Image_sun"), god());

    // Only the first entry of the price is shown. With 12 of 30 tokens held, the card reads 12/30
    // as long as the condition is unmet.
    if (!god().consume.empty()) {
        const data::DropTriple& token = god().consume.front();
        const long long held = g_BagMode->findItemNumberById(token.id);
        showThing(1, {Consts::DropType::Props, token.id, 0}, held >= token.num,
                  gameTools::groupedCount(held) + "/" + gameTools::groupedCount(token.num),
                  [this] { shrine_.window.close(); });
    }
    // The card is drawn only if a common general with this root id is in the tables.
    if (const data::General* common = GeneralMode::getGeneralConfigByRootId(god().root_id))
        showThing(2, {Consts::DropType::General, common->id, 1}, GodGeneralMode::entryOf(*common).ndata != nullptr,
                  g_tr("godGeneralNoThis"), [this] {
                      // The window closes first, then the world map opens and the hand that points
                      // to a monster is created.
                      shrine_.window.close();
                      changeMapScene::changeToWorld(false, [] { mainSurfaceChat::createFindMosterHand(); });
                  });
    showExtraCondition();
    godEffects::addToGodAnim(ui("Button_hs"), GodGeneralMode::canToGod(god()));
    g_guideManager->registComponent(turnButton, ui("Button_hs"));
}

// Fills the parts that all three cards share and returns the card, so that the caller can add its
// own.
Node& GodGeneralToGod::showCondition(int number, bool met, const std::string& state, const std::string& name) {
    Node& card = ui("condition_" + std::to_string(number));
    card.get<Label>("name").setText(name);
    card.get<Label>("state").setText(state);
    card.get<Label>("state").setColor(metColor(met));
    card.get("met").setVisible(met);
    return card;
}

// A tap on a thing that the player has explains it. A tap on a missing one tells where to get it.
void GodGeneralToGod::showThing(int number, const data::DropTriple& thing, bool met, const std::string& lack,
                                std::function<void()> leave) {
    Node& button = ui("condition_" + std::to_string(number)).get("btn_condition");
    // The tip is on the icon only when the thing is owned. Otherwise the tap belongs to the
    // handler below, which opens the ways to get it.
    DropItemView* icon = showIcon(button, thing, {.count = false, .tip = met});
    icon->setIconIsGray(!met);
    showCondition(number, met, met ? g_tr("godGeneralXWHave") : lack, icon->getName());
    actOn(button, [this, met, thing, leave = std::move(leave)] {
        if (!met) itemPath::open(itemPath::Kind(thing.type), thing.id, bound(leave));
    });
}

void GodGeneralToGod::showExtraCondition() {
    const GodGeneralMode::Condition condition = GodGeneralMode::getGodConditionInfo3(god());
    auto& picture = showCondition(3, condition.isCom, condition.comStr, condition.comDsc).get<Image>("picture");
    // A picture id of 0 means no picture, and the empty path then replaces one set for another
    // god.
    picture.setPath(condition.comPic ? resManager::getResPath(condition.comPic) : "");
    picture.setGrey(!condition.isCom);
}

void GodGeneralToGod::onTouchIcon3() {
    const GodGeneralMode::Condition condition = GodGeneralMode::getGodConditionInfo3(god());
    const auto building = g_PlayerBuildMode->FindBuild_high_OriginID(condition.build);
    const data::Build* row = building ? g_data->build.find(building->build_id) : nullptr;
    // Nothing happens when the condition is already met, the building doesn't stand yet or its row
    // isn't in the tables.
    if (condition.isCom || !row) return;
    // A building that is being upgraded gets a different menu hint from an idle one.
    const int hint = building->status == m_BuildStatus::levelUpIng ? condition.hmenu2 : condition.hmenu1;
    g_msgBox->confirm(g_tr("godGeneralJumpToBuild", {{"name", g_tr(row->build_name)}}),
                      bound([this, hint, place = building->position] {
                          shrine_.window.close();
                          changeMapScene::gotoHomeAndOpenInterface_Place(place,
                                                                         [hint] { homeMapLayer::setTipMenuID(hint); });
                      }));
}

void GodGeneralToGod::onStarToGod() {
    // This check also guards the next line, which uses the common general without a null test. So
    // canToGod may hold only when that general is in the tables.
    if (!GodGeneralMode::canToGod(god())) return toast("godGeneralConditionsError");
    const data::General& common = *GeneralMode::getGeneralConfigByRootId(god().root_id);
    post(
        "Pub/turnGod", g_guideManager->withSteps({{"generalId", common.general_original_id}}),
        [this, &common, &turned = god()](const Reply& reply) {
            // The guide layer goes away on failure too, so it can't stay over the page after a
            // lost order.
            g_guideManager->clearGuideLayer();
            if (!reply) return;
            g_musicManager->playEffect(soundPath(turnSound));
            turned_(common, turned);
        },
        Busy::yes);
}
