#pragma once
#include <functional>
#include <string>
#include <vector>

#include "kit/Picker.h"
#include "state/AllianceMode.h"

// A member of the alliance with a tick box.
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

// Lets the player tick members of the own alliance, rank by rank. The result holds the ticked members of all ranks.
class SelectGuildPlayerView : public Picker {
public:
    using Choice = SelectGuildPlayerItem::Choice;

    explicit SelectGuildPlayerView(bool isExcludeMyself = false);

    void setSaveCallback(std::function<void(const std::vector<GuildMember>&)> callback) { save_ = std::move(callback); }
    void setQuitCallback(std::function<void()> callback);  // also shows a button to leave the conversation
    // Ticks the members with these names. With editable = false they stay ticked.
    void initSelectedState(const std::vector<std::string>& names, bool isEditable = true);

private:
    void handBack() override;
    void showRanks();
    void showRank(int rank);
    void selectAll(bool selected);
    std::vector<Choice*> shown();

    std::vector<Choice> choices_;  // never grows, because rows refer to its elements
    int rank_ = 0;
    std::function<void(const std::vector<GuildMember>&)> save_;
    std::function<void()> quit_;
};
