/*
 * Splits a list of drops into resources and other things and shows each group in its own way.
 * Things appear as icons in one banner, which waits its turn behind the level-up window and
 * earlier waiting banners. Resources pop up one after another in a strip, and each then starts its
 * flight to the counter. Both displays go to the scene manager and remove themselves, so the
 * caller has nothing to clean up.
 */
#include "game/frame/harvestEffect_Fly.h"

#include <array>
#include <utility>

#include "core/Consts.h"
#include "core/display.h"
#include "core/sceneManager.h"
#include "doors/lord.h"
#include "host/fresh.h"
#include "kit/DropItemView.h"
#include "kit/gameTools.h"
#include "state/format.h"

namespace {

using Drops = std::vector<data::DropTriple>;
constexpr int kinds = 5;  // of resources: gold, food, wood, stone, iron
constexpr double unfold = 0.13, flat = 0.1, shown = 1.5;
constexpr double gap = 10, widest = 1160;
constinit host::Fresh<host::Life> m_last;  // the last banner that waits for the level-up window to close

// The resource (1 gold to 5 iron) that an item stands for; 0 for any other item.
int resourceOf(const data::DropTriple& drop) {
    const int kind = (drop.id - 10000) / 100;
    // The division drops the remainder, so the id is checked again: 10300 gives 3, but 10350 also
    // divides to 3 and is turned down.
    return kind >= 1 && kind <= kinds && drop.id == 10000 + kind * 100 ? kind : 0;
}

void fillRow(Node& row, const Drops& things) {
    double x = 0;
    for (const data::DropTriple& thing : things) {
        auto* icon = row.make<DropItemView>(thing);
        icon->setCountEnabled(true);
        icon->setNameVisible(true);
        icon->setNameColor({239, 226, 196});
        icon->setPosition(x + icon->width() / 2, 0);
        x += icon->width() + gap;
    }
    // Shrinks a long row and never enlarges a short one: a length of 2320 gives a scale of 0.5.
    const double scale = std::min(1.0, widest / x);
    row.setScale(scale);
    // The gap after the last icon doesn't count when centring. The row must already have its
    // parent here, as its size is read.
    row.setPosition(row.parent()->width() / 2 - (x - gap) / 2 * scale, row.parent()->height() / 2 + 13);
}

// The level-up window would cover the banner. So a banner waits until that window is closed, and until the banner that
// waited before it has gone.
void showBanner(const Drops& things) {
    using namespace stage;
    const NodePtr banner = gameTools::LoadVelaUI("system_tips_award", gameTools::Place::center);
    fillRow(*banner->get<Node>("Panel_award").make<Node>(), things);
    Node& content = banner->get<Node>("scale_node");
    const double full = content.scaleX();
    content.setScale(full, flat);
    Node& whole = *banner;
    content.run(sequence(
        {scaleTo(unfold, full, full), delay(shown), scaleTo(unfold, full, flat), call([&whole] { whole.remove(); })}));
    // Each waiting banner takes the place of the last one and remembers it, so a third waits for
    // the second and they appear in order. A banner made while the window is closed waits for
    // none.
    const host::Life before = MasterLevelUpView::getViewIsOpen() ? std::exchange(*m_last, whole.life()) : host::Life();
    whole.eachFrame([&whole, &content, before](double) {
        const bool waits = MasterLevelUpView::getViewIsOpen() || !before.expired();
        whole.setVisible(!waits);
        // Stopping the content's time keeps its sequence at the start, so waiting doesn't use up
        // the time on show. The check runs on the outer node, which isn't stopped.
        content.setTimeScale(waits ? 0 : 1);
    });
    g_sceneManager->addNodeForUI(banner);
}

// Shows a resource in its slot; from there its icons fly to their counter.
void pop(Node& slot, int kind, long long count, double wait) {
    using namespace stage;
    slot.get<Label>("Text_1").setText("+" +
                                      (count >= 10000 ? gameTools::shortCount(count) : gameTools::groupedCount(count)));
    // Hidden and almost without width until its turn, then it unfolds sideways.
    slot.setVisible(false);
    slot.setScale(0.01, 1);
    slot.run(sequence({
        delay(wait),
        stage::show(),
        scaleTo(unfold, 1),
        callWith([kind, count](Node& node) {
            // Measured only now, when the slot has its final place and full size, so the icons
            // start from its middle.
            const Vec2 middle = node.toWorld({node.width() / 2, node.height() / 2});
            harvestEffect_Fly::play_forBeginPosition(kind, middle, static_cast<double>(count));
        }),
    }));
}

void showResources(const Drops& resources) {
    constexpr double beat = 0.15, height = 200;  // points; just above the bottom menu
    const NodePtr strip = stage::loadLayout("task_Resources");
    // The layout's places are noted first, because slots are handed out by order of arrival and
    // not by kind.
    std::array<Vec2, kinds> places;
    std::array<Node*, kinds> slots;
    for (int i = 0; i < kinds; ++i) {
        slots[i] = &strip->get<Node>("Panel_" + std::to_string(i + 1));
        slots[i]->get<Image>("Image_1").setPath(gameTools::getCurrencyIcon(i + 1));
        slots[i]->setVisible(false);
        places[i] = slots[i]->position();
    }
    const auto n = static_cast<double>(resources.size());
    // Only the filled part is centred: with 2 resources in a strip 1000 wide, 400 are taken and
    // the strip starts 200 left of the centre.
    const double taken = strip->width() / kinds * std::min<double>(n, kinds);
    strip->setPosition(g_display->center.x - taken / 2, height);
    g_sceneManager->addNodeForSceneEffect(strip);

    std::size_t popped = 0;
    for (const data::DropTriple& drop : resources) {
        if (drop.type != Consts::DropType::Resource) continue;
        const int kind = resourceOf(drop);
        slots[kind - 1]->setPosition(places[std::min<std::size_t>(popped, kinds - 1)]);
        // The place above uses the count before this step, and the delay uses it after: the first
        // pops at 0.15 seconds, the second at 0.3.
        pop(*slots[kind - 1], kind, drop.num, beat * static_cast<double>(++popped));
    }
    // Long enough for every slot to unfold, but at least 2.5 seconds: 5 drops need just 1.55, so
    // the minimum applies.
    const double life = std::max(beat * (n + 1) + unfold * n, 2.5);
    strip->run(stage::sequence({stage::delay(life), stage::removeSelf()}));
}

}  // namespace

void AwardsToast::show(const Drops& dropGroups) {
    Drops resources, things;
    // The order within each group is kept. An empty group shows nothing.
    for (const data::DropTriple& drop : dropGroups) (resourceOf(drop) ? resources : things).push_back(drop);
    if (!things.empty()) showBanner(things);
    if (!resources.empty()) showResources(resources);
}
