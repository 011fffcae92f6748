#pragma once
#include <array>
#include <memory>
#include <optional>

#include "core/json.h"
#include "game/contests/replies.h"
#include "host/signal.h"

// The last known state of the archery contest. The main page writes it, and the windows that it opens read it.
struct ArrowMatchRecord {
    contests::Archer player_arrow;
    contests::ArcheryRules activity_para;
    long long end_time{};

    std::optional<int> advantageCamp() const;  // the country that has an advantage now; empty when none has
};

// Common parts of the archery windows.
namespace ActivityArrowMode {

using Record = std::shared_ptr<const ArrowMatchRecord>;
using Generals = std::array<int, 3>;  // general ids by slot, 0 for an empty one

struct Update {
    std::optional<long long> arrowNum{}, medals{};  // new stock
    std::optional<long long> addMedals{};
    std::optional<double> score{};  // best score of a turn
};
host::Signal<const Update&>& UpdateArrowMatchInfo();

struct Info {
    long long medals{}, arrowNum{};
    int doubtedShots{};  // shots of an ordered turn whose answer was lost, else 0
    int paidShots{};     // shots of a paid turn that wasn't shot yet, else 0
    int paidWind{};      // wind of that turn
};
const Info& getArrowInfo();
void setArrowInfo(const Update& info);
void keepTurn(int shots, int wind);  // keeps a paid turn for later

Json fieldsOf(const Generals& generals);

// Pays the arrows of a turn, unless they are paid already, then calls back with the wind. Nothing is called when that
// fails. Windows must pass `bound(…)`.
void reqpreArchery(const Generals& genIds, int arrowCount, std::function<void(int wind)> callback);

}  // namespace ActivityArrowMode

// The windows that the main page opens.
namespace activityArrowShootView {
// `onReqData` is called when the window closes after a shot.
void open(ActivityArrowMode::Record record, ActivityArrowMode::Generals generals, int shots, int wind,
          std::function<void()> onReqData);
}  // namespace activityArrowShootView
namespace activityArrowSelectGenView {
void open(ActivityArrowMode::Generals chosen, std::function<void(ActivityArrowMode::Generals)> saved);
}
namespace activityArrowShopView {
void open(long long arrowPrice);
}
namespace activityArrowExchangeView {
void open(ActivityArrowMode::Record record);
}
namespace activityArrowRankView {
void open(ActivityArrowMode::Record record);
}
