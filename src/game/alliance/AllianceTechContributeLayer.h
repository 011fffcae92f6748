#pragma once
#include "game/alliance/allianceReplies.h"
#include "kit/BaseLayer.h"

// Picture, name, level and stars of a technology, in a cell or in the panel.
void showAllianceTech(Node& view, const AllianceTech& tech, const std::string& levelPrefix);
inline bool isAtTop(const AllianceTech& tech) { return tech.Config.level == tech.Config.max_level; }

// One technology with everything that can be done for it now: donate, research or wait.
class AllianceTechContributeLayer : public BaseWidget {
public:
    AllianceTechContributeLayer();
    void setData(int scienceType);  // stays hidden until its state has arrived

    host::Signal<const AllianceTech&> redrawn;
    host::Signal<const PlayerGuildDonate&> fetched;
    host::Signal<> locked;  // raised when the alliance lacks stars for the technology

private:
    void refreshSeverData();
    void take(const Value& state);
    void showLock();
    void updateView();
    void showEffect();
    void showProgress(long long exp, long long needed);
    void showOffers();
    void showResearch();
    void runClock(const char* label, std::int64_t end, bool red, std::function<void()> ended = {});
    void scienceDonate(int button);
    void scienceUpHandler();

    AllianceTech tech_;
    DonateState state_;
    int clock_ = 0;
};
