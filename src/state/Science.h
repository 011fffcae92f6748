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

// One kind of research.
class ScienceItem {
public:
    explicit ScienceItem(int typeId);

    int getTypeId() const { return typeId_; }
    const data::Science* getBaseInfo() const { return baseInfo_; }      // the level learnt, or the first one
    const data::Science* getNextBaseInfo() const { return nextInfo_; }  // the level to learn; nothing at the top
    int level() const { return curLevel_; }
    int maxLevel() const { return maxLevel_; }
    long long getEndTime() const { return endTime_; }

    bool isLearning() const { return status_ > 0; }
    bool isLearningEnd() const;  // its time is up, the server has yet to say so
    bool isFinishToTop() const { return status_ == 0 && curLevel_ >= maxLevel_; }
    void setLearningEnd() { status_ = 0; }  // the server has said so

    // What a picture of it depends on.
    struct Stage {
        int level = -1;
        long long end = 0;  // 0 while it rests
        bool operator==(const Stage&) const = default;
    };
    Stage stage() const { return {curLevel_, isLearning() ? endTime_ : 0}; }

    std::pair<std::string, std::string> getCurNextBufVal() const;  // the bonus now and after the next level, as texts

private:
    friend class Science;
    void initServerInfo(const PlayerScience& record);

    int typeId_, status_ = -1, curLevel_ = 0, maxLevel_ = 0;
    long long endTime_ = 0;
    const data::Science *baseInfo_, *nextInfo_;
};

// The player's research. Every question reads the newest state that the server sent.
class Science {
public:
    static constexpr int types = 143;
    enum State { learnable = 1, atTop, learning, unmet, buildingTooLow };

    static Science& instance();

    ScienceItem& item(int typeId);            // 1 to `types`
    std::vector<ScienceItem>& getModeData();  // in the order of their types
    State getStateByType(int typeId);
    bool isLearned(int scienceId);  // an unknown one is not

    struct Price {
        long long seconds{}, gems{};
    };
    Price getNeedTimeMoney(const ScienceItem& item);  // of the running research, or of the next level

    struct Learning {
        std::string name;  // empty while nothing is studied
        ScienceItem* item = nullptr;
    };
    Learning getLearningScience();

    // Tells the server of a research whose time is up, and fetches what has become of it. Anybody may call it at any
    // time: one report is under way at most, and the next waits for a growing pause.
    void checkSciIsFinishAsync();
    // Calls back whenever an item may have changed.
    void follow(host::Life life, const std::function<void()>& changed);

    static int getScienceBuildLevel();  // of the institute; 0 without one

private:
    void update();

    std::vector<ScienceItem> items_;
    unsigned version_ = 0;
    int visit_ = 0;
    Retry report_{{.first = 1, .longest = 30, .tries = 0}};
    std::pair<int, long long> reported_;  // the kind and the end that `report_` is about
    host::Signal<> reportEnded_;
};
