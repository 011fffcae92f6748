#pragma once
#include <array>
#include <map>
#include <vector>

#include "kit/ui.h"

// The counters of a strip: pictures of currencies with what the player has of each.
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

// What every display of the player's resources (Consts::AllCurrencyType, Gold to Iron) shares.
namespace resources {
bool hasSource(int resource);     // the player has a building that brings it
void pulseHarvested(Node& icon);  // makes it bounce, unless it does already
}  // namespace resources

// The player's resources and gems.
class ResourceStrip : public CounterStrip {
public:
    ResourceStrip() { kel_updateShow(); }
    void kel_updateShow();
    Node* iconOf(int resource) const;  // nothing while the player has no building for it

private:
    std::map<int, const Counter*> shown_;
};

// Windows that spend resources have a strip of them in the upper right corner. All strips on the screen are refreshed
// together; meanwhile what is harvested flies to them and not to the bar over the map.
class ResourcesInterface {
public:
    // On a layout with a "scale_node"; nothing without one.
    ResourceStrip* installResources(Node& layout);
    int getResInterfaceShowCount() const { return static_cast<int>(strips_.size()); }
    void updateAllResShow();

    // Resources are Consts::AllCurrencyType, Gold to Iron.
    Vec2 getPositionWorldSpace(int resource) const;  // where a flying icon should land
    void playHarvest(int resource);                  // makes the icons bounce

    host::Signal<int> countChanged;  // how many strips are on the screen

private:
    std::vector<ResourceStrip*> strips_;
};

// A strip of up to five currencies that a window chooses and refreshes itself.
class TopTitleRes : public CounterStrip {
public:
    explicit TopTitleRes(std::vector<int> currencies);
    static TopTitleRes* install(Node& layout, std::vector<int> currencies);  // nothing without a "scale_node"
    void update();

private:
    std::vector<int> currencies_;
};

inline ResourcesInterface* g_resourcesInterface = nullptr;
