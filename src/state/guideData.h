#pragma once
#include <deque>
#include <vector>

#include "core/json.h"
#include "data/guide.h"
#include "host/signal.h"

class GuideInfo;

// One step within one guide: a row that two guides share gives two of these.
class GuideStep {
public:
    GuideStep(const data::GuideSteps& config, GuideInfo& guide, int index)
        : config_(&config), guide_(&guide), index_(index) {}

    const data::GuideSteps& getConfig() const { return *config_; }
    GuideInfo& getGuideInfo() const { return *guide_; }
    int getId() const;                    // of its guide
    int index() const { return index_; }  // in its guide, from 1
    bool getIsLastOneStep() const;

private:
    const data::GuideSteps* config_;
    GuideInfo* guide_;
    int index_;
};

// A guide, and how far the player has come in it.
class GuideInfo {
public:
    GuideInfo(const data::Guide_tigger& config, bool isOutOfOrderType);
    GuideInfo(const GuideInfo&) = delete;

    // An ordered guide is one without the further conditions.
    const data::Guide_tigger& getConfig() const { return config_; }
    int getGuideId() const { return config_.id; }
    bool getIsOutOfOrderType() const { return outOfOrder_; }
    const std::vector<GuideStep>& getGuideSteps() const { return steps_; }

    // The step that comes next; a finished guide stays on its last one.
    const GuideStep& getCurrentStep() const { return steps_.at(static_cast<std::size_t>(index_ - 1)); }
    int getCurrentStepIdx() const { return index_; }
    void setCurrentStepIdx(int index) { index_ = index; }
    bool getIsFinished() const { return finished_; }
    void setIsFinished(bool finished) { finished_ = finished; }
    void goNextStep();

    int setbacks = 0;         // how often it has got stuck since the player came
    bool passedOver = false;  // given up until he comes again

private:
    data::Guide_tigger config_;
    std::vector<GuideStep> steps_;
    int index_ = 1;
    bool outOfOrder_, finished_ = false;
};

// The guides of the tutorial, and the server's account of which are done.
class GuideData {
public:
    // Builds all guides anew and goes on after the ordered one with that id. One that nobody knows switches the
    // tutorial off.
    void setCurrentGuideInfoById(int guideId);
    void setServerOutOfOrderGuideInfo(const std::vector<int>& ids);  // these are finished
    void forget();                                                   // another player logs in

    std::deque<GuideInfo>& getOutOfOrderGuides() { return m_outOfOrderGuides; }  // in the order in which they are tried
    GuideInfo* getCurrentGuideInfo();  // the first ordered one that isn't finished
    int getFinalStepId() const { return m_guides.empty() ? 0 : m_guides.back().getGuideId(); }

    // A reply's `steps`; what it leaves out stays.
    void takeProgress(const Value& steps);
    int getCurrentServerStepId() const { return m_currentServerStepId; }
    const std::vector<int>& getSavedOutOfOrderStepIds() const { return m_currentServerOutOfStepIds; }
    bool isSaved(const GuideInfo& guide) const;
    Json progressOf(const GuideInfo& guide) const;  // a request's `steps`; null when the server has no need of it

    // These wait for the server, and don't mind a failure.
    void saveIdOnStepShow(const GuideStep& step);
    void saveIdOnStepClose(const GuideStep& step);
    void save(const GuideInfo& guide);

    host::Signal<> completed;  // the last ordered guide is about to be saved
    bool guideEnabled = true;

private:
    std::deque<GuideInfo> m_guides, m_outOfOrderGuides;
    int m_currentServerStepId = 0;
    std::vector<int> m_currentServerOutOfStepIds;
};

inline GuideData* g_guideData = nullptr;
