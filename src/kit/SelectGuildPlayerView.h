#pragma once
#include <functional>
#include <string>
#include <vector>

#include "kit/Picker.h"
#include "state/AllianceMode.h"

// A member who can be ticked.
class SelectGuildPlayerItem : public BaseWidget {
public:
    struct Choice {
        GuildMember member;
        bool isSelected = false, isEditable = true;
    };
    explicit SelectGuildPlayerItem(Choice& choice);
    void showTick();

private:
    Choice& choice_;
};

// Lets the player tick any members of the own alliance, rank by rank. Those of all ranks are handed back together.
class SelectGuildPlayerView : public Picker {
public:
    using Choice = SelectGuildPlayerItem::Choice;

    explicit SelectGuildPlayerView(bool isExcludeMyself = false);

    void setSaveCallback(std::function<void(const std::vector<GuildMember>&)> callback) { save_ = std::move(callback); }
    void setQuitCallback(std::function<void()> callback);  // with one there is a button to leave the conversation
    // Ticks the members of these names; not editable, they stay ticked.
    void initSelectedState(const std::vector<std::string>& names, bool isEditable = true);

private:
    void handBack() override;
    void showRanks();
    void showRank(int rank);
    void selectAll(bool selected);
    std::vector<Choice*> shown();

    std::vector<Choice> choices_;  // never grows: rows refer to its elements
    int rank_ = 0;
    std::function<void(const std::vector<GuildMember>&)> save_;
    std::function<void()> quit_;
};
