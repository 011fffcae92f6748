// Two windows with a list of chapters at the left: ways to more power, and answers to frequent questions.
#include "core/Consts.h"
#include "core/localization.h"
#include "data/tables.h"
#include "doors/advisor.h"
#include "doors/city.h"
#include "doors/frame.h"
#include "doors/lord.h"
#include "doors/mapwindows.h"
#include "doors/tasks.h"
#include "game/advisor/RaidersView.h"
#include "game/advisor/advisorTargets.h"
#include "kit/BaseLayer.h"
#include "kit/Tabs.h"
#include "kit/richText.h"
#include "state/PlayerBuildMode.h"
#include "state/TaskMode.h"

namespace {

// Unlike advisor::findBuild, this marks no button at the building, and it does nothing when the
// player has no tavern.
void toTavern() {
    if (const auto tavern = g_PlayerBuildMode->FindBuild_OriginID(m_BuildOriginType::bar))
        changeMapScene::gotoHomeAndOpenInterface_Place(tavern->position);
}

struct Way {
    int action;
    void (*go)();
};

namespace PowerUpType = Consts::PowerUpType;
// Looked up by action, so the order is free. Of two entries with the same action, the search would
// find just the first.
constexpr Way ways[] = {
    {PowerUpType::trainInfantry, advisor::findBuild<m_BuildOriginType::infantry>},
    {PowerUpType::trainCavalry, advisor::findBuild<m_BuildOriginType::cavalry>},
    {PowerUpType::trainArcher, advisor::findBuild<m_BuildOriginType::archers>},
    {PowerUpType::trainVehicles, advisor::findBuild<m_BuildOriginType::car>},
    {PowerUpType::buildTrap, advisor::findBuild<m_BuildOriginType::workshop>},
    {PowerUpType::club, toTavern},
    {PowerUpType::equipStarUp, advisor::findBuild<m_BuildOriginType::smithy>},
    {PowerUpType::science, advisor::findBuild<m_BuildOriginType::institute>},
    {PowerUpType::talent, [] { MasterTalentView::createLayer(); }},
    {PowerUpType::master, MasterView::createLayer},
    {PowerUpType::buildUp, [] { g_TaskMode->guideToBuildMainTask(); }},
    {PowerUpType::fight, [] { changeMapScene::changeToWorld(false, searchMasterView::open); }},
    {PowerUpType::mission, TaskMainLayer::open},
    {PowerUpType::observatory, homeBuilding::enterObservatory},
    {PowerUpType::shrine, homeBuilding::enterShrine},
};

// The text of a chapter. Its height follows the text.
class FaqItemView : public BaseWidget {
public:
    // The height stays 0 until show has measured a text, so show has to run before the cell is
    // placed in a list.
    explicit FaqItemView(double width) {
        LoadUI("power2");
        setSize({width, 0});
        text_ = gameTools::createRichText(ui<Label>("Text_1"), "");
    }

    void show(int key) {
        constexpr double margin = 16;
        text_->setRichText(g_tr(key));
        // The width is set first, so that the text wraps and its height can be read. The next line
        // then fixes both. In a cell 416 wide the text gets 400.
        text_->setRichSize(width() - margin);
        text_->setRichSize(width() - margin, text_->getRichSize().height);
        text_->setAnchor(0, 0);
        // Half of the margin lies below the text and half above it: a text 100 high sits at 8 in a
        // cell 116 high.
        text_->setPosition(0, margin / 2);
        setSize({width(), text_->height() + margin});
    }

private:
    // Made once in the constructor; show refills the same node.
    gameTools::MarkupText* text_;
};

class Book : public BaseLayer {
protected:
    // Fills the window and opens the first chapter. `turned` is called for each chapter that opens.
    template <class Row>
    void bind(std::string_view layout, const data::Table<Row>& chapters, std::function<void(const Row&)> turned = {}) {
        loadUI(layout);
        setPicture("Image_adviser", RaidersView::adviser);
        closeOn("close_btn", Taps::silent);
        // Wired before the tabs are added and selected, because selecting the first one has to
        // reach this callback. It keeps a reference to the table, so the table must outlive the
        // window; both books pass tables of g_data.
        menu_.wire(*this, {}, [this, &chapters, turned = std::move(turned)](int index) {
            // The tab's index serves as the row's index. This holds because the loop below adds
            // one tab for each row, in table order.
            const Row& chapter = chapters.begin()[index];
            showText(chapter.name_id, chapter.desc_id);
            if (turned) turned(chapter);
        });
        for (const Row& chapter : chapters) addChapter(chapter.id, chapter.name_id);
        // An empty table has no tab to select, and the texts then stay as the layout has them.
        if (!chapters.empty()) menu_.select(0);
    }

private:
    void addChapter(int id, int name) {
        Button& button = ui<ListView>("ListView_menu").append(stage::loadLayout("power_left_menu"))->get<Button>("btn");
        button.setName("chapter_" + std::to_string(id));
        button.setCaption(g_tr(name));
        menu_.add(button);
    }

    void showText(int title, int text) {
        setText("Text_title", g_tr(title));
        ListView& list = ui<ListView>("ListView_text");
        const auto cell = std::make_shared<FaqItemView>(list.width());
        // Filled before it is appended, so that the list gets a cell with its final height.
        cell->show(text);
        // Takes out the text of the chapter shown before.
        list.clear();
        list.append(cell);
    }

    Tabs menu_;
};

class PowerBook : public Book {
public:
    PowerBook() {
        // The row type is spelled out because the compiler can't deduce it from a lambda given for
        // a std::function.
        bind<data::Powerup_Guide>("power", g_data->powerup_guide, [this](const auto& page) { setButton(page); });
    }

private:
    void setButton(const data::Powerup_Guide& page) {
        Node& panel = ui("Panel_buttons");
        // The panel is used again for each chapter, so the buttons of the last one have to go
        // first.
        panel.removeChildren();
        for (const data::GuideAction& action : data::guideActions(page, level_)) {
            const auto way = std::ranges::find(ways, action.action, &Way::action);
            if (way == std::end(ways)) continue;  // buttons without a known destination are left out
            Node& cell = *panel.add(stage::loadLayout("power_anniu"));
            cell.setName("way_" + std::to_string(action.action));
            cell.get<Button>("Button_gn1").setCaption(g_tr(action.label));
            // `way` points into the constant table, so it stays valid for as long as the button
            // exists.
            actOn(cell.get("Button_gn1"), [this, way] {
                way->go();
                close();
            });
        }
        // Comes after the loop, since the positions depend on the final number of buttons.
        spread(panel);
    }

    // Sets the cells' x by their number. In a room of 600 with cells 100 wide, three cells use the
    // odd formula, 500 / 4 * i, and get 125, 250 and 375, so the middle one is centred. Two cells
    // use the even one, which centres each in its half: 100 and 400. An empty panel skips the
    // loop, so nothing is divided by zero.
    static void spread(const Node& panel) {
        const std::size_t count = panel.children().size();
        const double n = static_cast<double>(count), room = panel.width();
        for (double i = 1; const NodePtr& cell : panel.children()) {
            const double w = cell->width();
            cell->setPosition(count % 2 ? (room - w) / (n + 1) * i : room / n * (i - 0.5) - w / 2, 0);
            ++i;
        }
    }

    // Initialized before the constructor's body runs. That matters, as bind opens the first
    // chapter there and setButton reads the level at once.
    int level_ = g_PlayerBuildMode->getMainCityBuilding_lv();
};

class FaqBook : public Book {
public:
    FaqBook() { bind("power1", g_data->faq_guide); }
};

}  // namespace

void PowerView::open() { openWindow<PowerBook>(); }
void FaqView::open() { openWindow<FaqBook>(); }
