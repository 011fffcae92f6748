#pragma once
#include <array>
#include <string>
#include <utility>
#include <vector>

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

    void checkSciIsFinishAsync();  // tells the server of research whose time is up

    static int getScienceBuildLevel();  // of the institute; 0 without one

private:
    void update();

    std::vector<ScienceItem> items_;
    unsigned version_ = 0;
};
