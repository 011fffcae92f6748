/*
 * Shows the player's currencies in strips at the upper right corner of windows. Both kinds of
 * strip fill the counters of one shared layout: one picks the resources the player can produce,
 * the other takes a list from its window. ResourcesInterface keeps the resource strips that are on
 * the screen, and through this list it refreshes them, makes their icons bounce and tells flying
 * icons where to go. A strip enters and leaves the list by its own signals.
 */
#include "kit/resourcesInterface.h"

#include <algorithm>

#include "core/Consts.h"
#include "core/display.h"
#include "data/settings.h"
#include "kit/gameTools.h"
#include "state/PlayerBuildMode.h"
#include "state/format.h"
#include "state/money.h"

namespace {

using namespace Consts::AllCurrencyType;

constexpr int harvestPulse = 19201417;  // tag of the icon's action

// The upper right corner of the design surface, independent of the window's content.
template <class Strip>
Strip* putUp(Node& layout, std::shared_ptr<Strip> strip, int z) {
    Node* content = layout.child("scale_node");
    if (!content) return nullptr;
    // The middle of the layout in the coordinates of the content, so that an offset of
    // "scale_node" doesn't shift the strip.
    const Vec2 middle = content->transform().inverse()({layout.width() / 2, layout.height() / 2});
    strip->setAnchor(1, 0);
    strip->setPosition(middle + Vec2{632, 302});
    return content->add(std::move(strip), z);
}

}  // namespace

// False also for a currency outside the table, such as Gem.
bool resources::hasSource(int resource) {
    static constexpr std::pair<int, int> sources[] = {
        {Food, m_BuildOriginType::food}, {Wood, m_BuildOriginType::wood}, {Stone, m_BuildOriginType::stone},
        {Iron, m_BuildOriginType::iron}, {Gold, m_BuildOriginType::gold},
    };
    const auto* source = std::ranges::find(sources, resource, &std::pair<int, int>::first);
    return source != std::end(sources) && g_PlayerBuildMode->FindBuild_OriginID(source->second);
}

void resources::pulseHarvested(Node& icon) {
    using namespace stage;
    // A second run would overlap the first and both would set the scale. The bounce takes 1.15
    // seconds and ends at scale 1.
    if (icon.isRunningTagged(harvestPulse)) return;
    icon.run(sequence({scaleTo(0.1, 1.2), scaleTo(0.2, 0.8), scaleTo(0.2, 1.2), scaleTo(0.2, 0.8), scaleTo(0.2, 1.2),
                       scaleTo(0.15, 0.9), scaleTo(0.1, 1)}),
             harvestPulse);
}

CounterStrip::CounterStrip() {
    const Node* layout = add(stage::loadLayout("Resources_1"));
    setSize(layout->size());
    const auto counter = [layout](const std::string& name) {
        Node& panel = layout->get(name);
        return Counter{&panel, &panel.get<Label>("Text_1"), &panel.get<Image>("Image_1")};
    };
    // The panels in the layout count from 1: counters_[0] is "Panel_m1".
    for (int i = 0; i < counters; ++i) counters_[i] = counter("Panel_m" + std::to_string(i + 1));
    gems_ = counter("Panel_yuanbao");
}

void CounterStrip::Counter::show(int currency, std::string_view count) const {
    panel->setVisible(true);
    text->setText(count);
    icon->setPath(gameTools::getCurrencyIcon(currency));
}

void ResourceStrip::kel_updateShow() {
    // The map sorts the resources by their place, whatever the order of the loop below. Resources
    // without a place or without a building are left out.
    std::map<int, int> byPlace;
    for (const int resource : {Food, Wood, Stone, Iron, Gold})
        if (const auto place = data::resourcePlace(resource); place && resources::hasSource(resource))
            byPlace[*place] = resource;

    shown_.clear();
    for (const Counter& counter : counters_) counter.panel->setVisible(false);
    // With three resources the first goes to counters_[2], and counters_[0] and counters_[1] stay
    // hidden. There are five resources at most, so this can't fall below 0.
    std::size_t next = counters_.size() - byPlace.size();  // they stand on the right, beside the gems
    for (const auto& [place, resource] : byPlace) {
        const Counter& counter = counters_[next++];
        counter.show(resource, gameTools::shortCount(gameTools::getPlayerCurrencyCount(resource)));
        // Points into this strip's own array, so it stays valid as long as the strip does.
        shown_[resource] = &counter;
    }
    gems_.show(Gem, gameTools::groupedCount(gameTools::getPlayerCurrencyCount(Gem)));
}

Node* ResourceStrip::iconOf(int resource) const {
    const auto found = shown_.find(resource);
    return found == shown_.end() ? nullptr : found->second->icon;
}

ResourceStrip* ResourcesInterface::installResources(Node& layout) {
    auto strip = std::make_shared<ResourceStrip>();
    // The handlers hold a plain pointer, because a shared one inside the strip's own signal would
    // keep the strip alive for good. They also use this object, which therefore has to outlive its
    // strips.
    strip->entered.on([this, strip = strip.get()] {
        strips_.push_back(strip);
        countChanged(getResInterfaceShowCount());
    });
    strip->exited.on([this, strip = strip.get()] {
        std::erase(strips_, strip);
        countChanged(getResInterfaceShowCount());
    });
    return putUp(layout, std::move(strip), Consts::resourcesInterfaceZOrder);
}

void ResourcesInterface::updateAllResShow() {
    // Goes over a copy of the list, so that a change to strips_ during the refresh can't break the
    // loop.
    for (ResourceStrip* strip : std::vector(strips_)) strip->kel_updateShow();
}

Vec2 ResourcesInterface::getPositionWorldSpace(int resource) const {
    // The strip that entered last is the target. Without a strip, or when it doesn't show this
    // resource, the icon flies to the top centre.
    Node* icon = strips_.empty() ? nullptr : strips_.back()->iconOf(resource);
    return icon ? icon->toWorld({icon->width() / 2, icon->height() / 2}) : g_display->top_center;
}

void ResourcesInterface::playHarvest(int resource) {
    for (const ResourceStrip* strip : strips_)
        if (Node* icon = strip->iconOf(resource)) resources::pulseHarvested(*icon);
}

TopTitleRes::TopTitleRes(std::vector<int> currencies) : currencies_(std::move(currencies)) {
    // The separate counter for gems stays hidden here. Gems appear in the row like the other
    // currencies when the list names them.
    gems_.panel->setVisible(false);
    update();
}

TopTitleRes* TopTitleRes::install(Node& layout, std::vector<int> currencies) {
    return putUp(layout, std::make_shared<TopTitleRes>(std::move(currencies)), 0);
}

void TopTitleRes::update() {
    // Goes through all counters, so those beyond the list are hidden. Currencies after the fifth
    // aren't shown.
    for (std::size_t i = 0; i < counters_.size(); ++i) {
        counters_[i].panel->setVisible(i < currencies_.size());
        if (i >= currencies_.size()) continue;
        const long long count = gameTools::getPlayerCurrencyCount(currencies_[i]);
        const bool whole = currencies_[i] == Gem;
        counters_[i].show(currencies_[i], whole ? gameTools::groupedCount(count) : gameTools::shortCount(count));
    }
    // Has to follow the loop, since the arrangement depends on which panels are visible.
    get<Panel>("row").arrange();  // aligned to the right
}
