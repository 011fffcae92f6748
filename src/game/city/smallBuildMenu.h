#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/city/PlaceEntry.h"
#include "kit/ui.h"

// The ring of buttons around a tapped building.
class smallBuildMenu : public Node {
public:
    // Returns null for an empty place.
    static std::shared_ptr<smallBuildMenu> create(int place, int tipMenuId = 0);
    smallBuildMenu(const PlaceEntry& entry, bool above);  // `above`: the ring runs above the building, not below

    static int operateMenuStatus(const PlayerBuild& record);  // the status that chooses the building's list of buttons

    int place() const { return entry_.place(); }
    void mark(int menuId);                          // points out a button; 0 removes the mark
    int menuStatus() const { return menuStatus_; }  // the one that this ring was made for

private:
    struct Choice {
        int menuId;
        Node *cell, *button;
        bool enabled = true;
    };
    void onEnter() override;
    void onExit() override;
    std::vector<int> menuIds() const;
    void put(int menuId, Node& cell);
    void label(Node& button, const std::string& text, const std::string& icon = {}, Color color = {255, 255, 255});
    void caption(Choice& choice);
    void checkHarvest(std::size_t choice);
    void enable(Choice& choice, bool enabled);
    void unfold();
    void keepClearOfLeftEdge();
    void press(const Choice& choice);

    PlaceEntry entry_;
    int menuStatus_;
    NodePtr layout_;
    std::vector<Choice> choices_;
    bool open_ = false;
};
