#pragma once
#include <span>

#include "core/localization.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"
#include "kit/airBox.h"
#include "state/AllianceMode.h"
#include "state/format.h"

// Common parts of the alliance's windows.
namespace alliance {

enum Rank { lowest = 1, officer = 4, leader = 5 };
int ownRank();  // 0 outside an alliance; may ask the server, so read it once for a list

// A window for members. It closes when the player has left the alliance and, unless `rankChanged` is overridden, when
// the player's rank changes.
class Window : public BaseLayer {
protected:
    enum class Closing { sounds, silent };
    explicit Window(std::string_view layout, Closing closing = Closing::sounds);
    virtual void rankChanged() { close(); }
    virtual void closedByPlayer() {}
    int rank() const { return rank_; }

private:
    int rank_;
};

// A window for members with a menu at its left and a page at its right.
class MenuWindow : public Window {
protected:
    MenuWindow(const char* title, std::function<void(int entry)> show);
    void addEntry(std::string_view caption);
    void setBadge(int entry, std::string_view text);  // "" hides it
    ListView& freshList();                            // replaces the page
    Node& container() const { return ui("container"); }

    Tabs menu_;
};

// A search with pages of results. Its owner has the buttons `btn_prev` and `btn_next`.
class Paging {
public:
    struct Search {
        const char *method, *nothingFound;
        int perPage;
        std::function<Json(const std::string& keyword)> fields;
        std::function<void(const Value& results)> show;
    };
    Paging(Bound& owner, Search search);
    void doSearch(std::string keyword);
    void doSearchMore(bool isNext);
    void rewind() { turnTo(0); }

private:
    void ask(int page, std::function<void(const Value&)> done);
    void turnTo(int page);

    Bound& owner_;
    Search search_;
    std::string keyword_;
    int page_ = 0;
};

// The values of a threshold that two arrows change: from 0 to `top` in steps of `step`, then from 0 again.
struct Steps {
    int step, top;
};
inline constexpr Steps levelSteps{10, 50}, powerSteps{500, 5000}, memberSteps{10, 100};
void wireStepper(Node& row, Steps steps, long long value, std::function<void(int)> changed);

// Lets the player choose one of several areas, which gets a tick. Area n stands for entry n of `values`.
void wireChoice(Node& areas, std::vector<int> values, int chosen, std::function<void(int)> changed);

std::string typedIn(const Node& root, std::string_view editBox);  // trimmed
int lettersOf(std::string_view text);
bool hasDoublePunctuation(std::string_view text);

void showFlag(Image& image, int iconId);
void showAmount(Node& chip, int currency, std::string_view amount);  // chip: a panel of the style "chip"
void showPrice(Node& chip, int costId);
std::string campTag(int camp);  // "[魏]", or ""

std::string lastOnlineText(std::int64_t lastOnlineTime);
std::vector<GuildMember> idleMembers();  // members away for more than two days, without the leader

// Asks the player first. `left` runs when the player has left the alliance.
void leave(Node& asker, std::function<void()> left);

}  // namespace alliance
