#pragma once
#include <array>

#include "data/settings.h"
#include "game/observatory/CorReward.h"
#include "kit/DropItemView.h"

// The pages of the observatory, and their common parts.
namespace observatory {

class Page : public BaseWidget {
public:
    virtual bool getInAni() const { return false; }  // while true, the window neither changes its page nor closes
};

std::shared_ptr<Page> drawPage(DrawResult::Tab kind);  // astrology or meteors
std::shared_ptr<Page> combinePage(std::function<void()> closeWin);
std::shared_ptr<Page> sacrificePage();
std::shared_ptr<Page> decomposePage(std::function<void()> updateTopRes);

inline constexpr std::array armourPieces{51001, 51002, 51003, 51004, 51005, 51006};
enum Ticket { astrologyTicket = 52001, meteorTicket = 52002, offering = 52005 };

bool isHeld(int item);
inline long long wholeSetting(data::Setting setting) { return static_cast<long long>(data::setting(setting)); }

// The server time at which the next free draw of that kind can begin.
std::int64_t endOfPause(DrawResult::Tab kind);
bool isPauseOver(DrawResult::Tab kind);

void showPrice(Node& chip, const DrawPrice& price);  // fills the layout "TheObservatory_price"

}  // namespace observatory
