/*
 * Shows the management menu with the entries the player's rank allows, and the page of the chosen
 * entry beside them. The constructor filters the table of entries into pages_, which turns a menu
 * index back into a Page. Selecting an entry first passes mayOpen, which handles the camp and
 * leaving by itself, and then changePage replaces the page.
 */
#include "game/alliance/AllianceManageLayer.h"

#include "game/alliance/alliancePages.h"
#include "game/alliance/allianceParts.h"

namespace AllianceManageLayer {
namespace {

using alliance::leader, alliance::lowest, alliance::officer;

// Both bounds are inclusive. Leaving ends at officer, so a leader sees dissolving instead.
struct Entry {
    Page logicIdx;
    const char* caption;
    int least, most = leader;  // ranks that see the entry
};
constexpr Entry entries[] = {
    {ranking, "allianceRankList", lowest},          {declaration, "modifyAllianceDesc", officer},
    {notice, "modifyAllianceNotice", officer},      {recruit, "modifyAllianceRecruitCondition", officer},
    {camp, "modifyAllianceCamp", officer},          {name, "modifyAllianceName", leader},
    {shortName, "modifyAllianceShortName", leader}, {flag, "modifyAllianceIcon", leader},
    {rankNames, "modifyAllianceRankName", leader},  {dissolve, "allianceDissolve", leader},
    {leave, "exitAlliance", lowest, officer},
};

class Management : public alliance::MenuWindow {
public:
    explicit Management(Page first) : MenuWindow("allianceManage", [this](int entry) { changePage(pages_[entry]); }) {
        for (const Entry& entry : entries) {
            // Skipped entries shift the indexes. An officer gets ranking, declaration, notice,
            // recruit, camp and leave, so leave is entry 5 there though it is last of eleven in
            // the table.
            if (rank() < entry.least || rank() > entry.most) continue;
            // pages_ and the menu must grow together, or an index would lead to the wrong page.
            pages_.push_back(entry.logicIdx);
            addEntry(g_tr(entry.caption));
        }
        // Two entries open a window or a question instead of a page.
        menu_.mayOpen = [this](int entry) {
            if (pages_[entry] == camp) AllianceManageCamp::open();
            if (pages_[entry] == leave) alliance::leave(*this, [this] { close(); });
            return pages_[entry] != camp && pages_[entry] != leave;
        };
        const auto found = std::ranges::find(pages_, first);
        // A page the rank may not see falls back to the first entry. A common member who asks for
        // notice lands on ranking.
        if (!pages_.empty()) menu_.select(found == pages_.end() ? 0 : static_cast<int>(found - pages_.begin()));
    }

private:
    void changePage(Page page) {
        // Pages aren't kept: coming back to one builds it anew, without anything typed before.
        container().removeChildren();
        container().add(create(page));
    }

    NodePtr create(Page page) {
        switch (page) {
            case declaration:
            case notice:
                return AllianceManageAdsLayer::create(page == notice);
            case Page::name:
            case shortName:
                return AllianceManageNameLayer::create(page == shortName);
            case recruit:
                return AllianceManageRecruitLayer::create();
            case flag:
                return AllianceManageIconLayer::create();
            case rankNames:
                return AllianceManageRankNameLayer::create();
            case dissolve:
                return AllianceManageDissolutionLayer::create([this] {
                    close();
                    toast("allianceDissolutionSuccess");
                });
            // Reached for ranking. The camp and leave entries are turned away by mayOpen.
            default:
                return AllianceRankingListLayer::create();
        }
    }

    std::vector<Page> pages_;  // pages by menu entry
};

}  // namespace

void open(Page page) { openWindow<Management>(page); }

}  // namespace AllianceManageLayer
