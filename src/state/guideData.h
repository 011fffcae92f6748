#pragma once
#include <deque>
#include <vector>

#include "core/json.h"
#include "data/guide.h"
#include "host/signal.h"

class GuideInfo;

// A step of a guide. Two guides may share a row of the table; each then has its own GuideStep.
class GuideStep {
public:
    GuideStep(const data::GuideSteps& config, GuideInfo& guide, int index)
        : config_(&config), guide_(&guide), index_(index) {}

    const data::GuideSteps& getConfig() const { return *config_; }
    GuideInfo& getGuideInfo() const { return *guide_; }
    int getId() const;                    // id of its guide
    int index() const { return index_; }  // its number in the guide, from 1
    bool getIsLastOneStep() const;

private:
    const data::GuideSteps* config_;
    GuideInfo* guide_;
    int index_;
};

// A guide and the player's progress in it.
class GuideInfo {
public:
    GuideInfo(const data::Guide_tigger& config, bool isOutOfOrderType);
    GuideInfo(const GuideInfo&) = delete;

    // The guide's row. Only guides without an order have start conditions; in an ordered guide these are empty.
    const data::Guide_tigger& getConfig() const { return config_; }
    int getGuideId() const { return config_.id; }
    bool getIsOutOfOrderType() const { return outOfOrder_; }
    const std::vector<GuideStep>& getGuideSteps() const { return steps_; }

    // The next step to show; the last step if the guide is finished.
    const GuideStep& getCurrentStep() const { return steps_.at(static_cast<std::size_t>(index_ - 1)); }
    int getCurrentStepIdx() const { return index_; }
    void setCurrentStepIdx(int index) { index_ = index; }
    bool getIsFinished() const { return finished_; }
    void setIsFinished(bool finished) { finished_ = finished; }
    void goNextStep();

    int setbacks = 0;         // how often it has got stuck since the player entered the game
    bool passedOver = false;  // given up until the player enters the game again

private:
    data::Guide_tigger config_;
    std::vector<GuideStep> steps_;
    int index_ = 1;
    bool outOfOrder_, finished_ = false;
};

// The guides of the tutorial, and those of them that the server has saved as done.
class GuideData {
public:
    // Builds all guides anew and marks the ordered ones up to that id as finished. An unknown id before the last one
    // switches the tutorial off.
    void setCurrentGuideInfoById(int guideId);
    void setServerOutOfOrderGuideInfo(const std::vector<int>& ids);  // marks these as finished
    void forget();                                                   // for the next player who logs in

    std::deque<GuideInfo>& getOutOfOrderGuides() { return m_outOfOrderGuides; }  // by priority
    GuideInfo* getCurrentGuideInfo();  // the first ordered guide that isn't finished
    int getFinalStepId() const { return m_guides.empty() ? 0 : m_guides.back().getGuideId(); }

    // Takes the field `steps` of a reply. Missing values stay as they were.
    void takeProgress(const Value& steps);
    int getCurrentServerStepId() const { return m_currentServerStepId; }
    const std::vector<int>& getSavedOutOfOrderStepIds() const { return m_currentServerOutOfStepIds; }
    bool isSaved(const GuideInfo& guide) const;
    // The field `steps` for a request; null when there is nothing to save.
    Json progressOf(const GuideInfo& guide) const;

    // These functions wait for the server and ignore failures.
    void saveIdOnStepShow(const GuideStep& step);
    void saveIdOnStepClose(const GuideStep& step);
    void save(const GuideInfo& guide);

    host::Signal<> completed;  // raised just before the last ordered guide is saved
    bool guideEnabled = true;

private:
    std::deque<GuideInfo> m_guides, m_outOfOrderGuides;
    int m_currentServerStepId = 0;
    std::vector<int> m_currentServerOutOfStepIds;
};

inline GuideData* g_guideData = nullptr;
