#pragma once
#include <array>
#include <memory>
#include <optional>

#include "core/json.h"
#include "game/contests/replies.h"
#include "host/signal.h"

// The archery contest as the server told it last. The main page writes it, the windows that it opens read it.
struct ArrowMatchRecord {
    contests::Archer player_arrow;
    contests::ArcheryRules activity_para;
    long long end_time{};

    std::optional<int> advantageCamp() const;  // nothing outside every window
};

// What the archery windows share.
namespace ActivityArrowMode {

using Record = std::shared_ptr<const ArrowMatchRecord>;
using Generals = std::array<int, 3>;  // in the order of the slots; 0 for an empty one

struct Update {
    std::optional<long long> arrowNum{}, medals{};  // held now
    std::optional<long long> addMedals{};
    std::optional<double> score{};  // the best of a turn
};
host::Signal<const Update&>& UpdateArrowMatchInfo();

struct Info {
    long long medals{}, arrowNum{};
    int doubtedShots{};  // of a turn that was ordered, and whose answer was lost
    int paidShots{};     // of a turn that waits to be shot: its arrows are gone
    int paidWind{};      // and the wind that it had
};
const Info& getArrowInfo();
void setArrowInfo(const Update& info);
void keepTurn(int shots, int wind);  // paid, and not shot

Json fieldsOf(const Generals& generals);

// Pays the arrows of a turn, unless they are paid already; only then it calls back, with the wind. A window hands over
// `bound(…)`.
void reqpreArchery(const Generals& genIds, int arrowCount, std::function<void(int wind)> callback);

}  // namespace ActivityArrowMode

// The windows that the main page opens.
namespace activityArrowShootView {
// `onReqData` is called when it closes after a shot.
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
