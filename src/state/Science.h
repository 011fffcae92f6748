#pragma once
#include <array>
#include <string>
#include <utility>
#include <vector>

#include "core/Retry.h"
#include "state/ScienceMode.h"

namespace data {
struct Science;
}

// One kind of research and its present level.
class ScienceItem {
public:
    explicit ScienceItem(int typeId);

    int getTypeId() const { return typeId_; }
    const data::Science* getBaseInfo() const { return baseInfo_; }      // the learnt level, or the first one
    const data::Science* getNextBaseInfo() const { return nextInfo_; }  // the next level; null at the top
    int level() const { return curLevel_; }
    int maxLevel() const { return maxLevel_; }
    long long getEndTime() const { return endTime_; }

    bool isLearning() const { return status_ > 0; }
    bool isLearningEnd() const;  // the time is over, but the server hasn't confirmed the end
    bool isFinishToTop() const { return status_ == 0 && curLevel_ >= maxLevel_; }
    void setLearningEnd() { status_ = 0; }  // the server has confirmed the end

    // The values that the display of this research depends on.
    struct Stage {
        int level = -1;
        long long end = 0;  // server time; 0 while nothing runs
        bool operator==(const Stage&) const = default;
    };
    Stage stage() const { return {curLevel_, isLearning() ? endTime_ : 0}; }

    std::pair<std::string, std::string> getCurNextBufVal() const;  // texts of the bonus now and after the next level

private:
    friend class Science;
    void initServerInfo(const PlayerScience& record);

    int typeId_, status_ = -1, curLevel_ = 0, maxLevel_ = 0;
    long long endTime_ = 0;
    const data::Science *baseInfo_, *nextInfo_;
};

// The player's research, as the server has sent it last.
class Science {
public:
    static constexpr int types = 143;
    enum State { learnable = 1, atTop, learning, unmet, buildingTooLow };

    static Science& instance();

    ScienceItem& item(int typeId);            // 1 to `types`
    std::vector<ScienceItem>& getModeData();  // by type
    State getStateByType(int typeId);
    bool isLearned(int scienceId);  // false for an unknown one

    struct Price {
        long long seconds{}, gems{};
    };
    Price getNeedTimeMoney(const ScienceItem& item);  // for the rest of the running research, or for the next level

    struct Learning {
        std::string name;  // empty while nothing is researched
        ScienceItem* item = nullptr;
    };
    Learning getLearningScience();

    // Reports a research whose time is over to the server, and fetches its new state. It can be called at any time:
    // only one report is under way, and the pause before the next one grows.
    void checkSciIsFinishAsync();
    // The callback runs whenever an item may have changed.
    void follow(host::Life life, const std::function<void()>& changed);

    static int getScienceBuildLevel();  // the institute's level; 0 without one

private:
    void update();

    std::vector<ScienceItem> items_;
    unsigned version_ = 0;
    int visit_ = 0;
    Retry report_{{.first = 1, .longest = 30, .tries = 0}};
    std::pair<int, long long> reported_;  // kind and end time of the research in `report_`
    host::Signal<> reportEnded_;
};
