#pragma once
#include <array>
#include <map>
#include <vector>

#include "kit/ui.h"

// A strip of counters: pictures of currencies with the player's amounts.
class CounterStrip : public Node {
public:
    static constexpr int counters = 5;

protected:
    CounterStrip();
    struct Counter {
        Node* panel;
        Label* text;
        Image* icon;
        void show(int currency, std::string_view count) const;
    };
    std::array<Counter, counters> counters_;  // from the left
    Counter gems_;
};

// Functions for all displays of the player's resources (Consts::AllCurrencyType, Gold to Iron).
namespace resources {
bool hasSource(int resource);     // whether the player has a building that produces it
void pulseHarvested(Node& icon);  // makes the icon bounce, unless it already does
}  // namespace resources

// The player's resources and gems.
class ResourceStrip : public CounterStrip {
public:
    ResourceStrip() { kel_updateShow(); }
    void kel_updateShow();
    Node* iconOf(int resource) const;  // null while the player has no building for it

private:
    std::map<int, const Counter*> shown_;
};

// Windows that spend resources have a strip of them in the upper right corner. All strips on the screen are refreshed
// together. While one is open, harvested resources fly to it instead of to the bar over the map.
class ResourcesInterface {
public:
    // Needs a layout with a "scale_node"; without one nothing happens.
    ResourceStrip* installResources(Node& layout);
    int getResInterfaceShowCount() const { return static_cast<int>(strips_.size()); }
    void updateAllResShow();

    // Resources are Consts::AllCurrencyType, Gold to Iron.
    Vec2 getPositionWorldSpace(int resource) const;  // target of a flying icon
    void playHarvest(int resource);                  // makes the icons bounce

    host::Signal<int> countChanged;  // number of strips on the screen

private:
    std::vector<ResourceStrip*> strips_;
};

// A strip of up to five currencies, chosen and refreshed by its window.
class TopTitleRes : public CounterStrip {
public:
    explicit TopTitleRes(std::vector<int> currencies);
    static TopTitleRes* install(Node& layout, std::vector<int> currencies);  // null without a "scale_node"
    void update();

private:
    std::vector<int> currencies_;
};

inline ResourcesInterface* g_resourcesInterface = nullptr;
