/*
 * Builds two decorations for the city: soldiers who pace between two points, and fires at fixed
 * places. A soldier drives himself: walk() ends in arrive(), which either turns him round or lets
 * him sit and speak before the next walk(). The counter for the tips is shared by all soldiers,
 * while direction and figures belong to each one.
 */
#include "game/city/homeLife.h"

#include <array>
#include <cmath>

#include "data/tables.h"
#include "game/city/homeMapLayer.h"
#include "host/fresh.h"
#include "host/random.h"
#include "kit/gameTools.h"

namespace {

struct Path {
    Vec2 front, back;  // on the way to `front` the soldier faces the viewer
    // At each end he sits down with a chance of one in this number.
    int sayOneIn;
    double speed;  // points a second
};
constexpr Path paths[] = {{{1780, 890}, {1720, 922}, 7, 20}, {{2800, 716}, {2460, 878}, 4, 30}};
constexpr double sayFor = 6;

struct Tips {
    int next = 1;
};
constinit host::Fresh<Tips> tips;  // shared, so that no two soldiers say the same

class Walker : public Node {
public:
    explicit Walker(const Path& path) : path_(path) {
        // The order matters: 0 and 1 walk, 2 and 3 sit, and in each pair the first faces the
        // viewer. show() and `sitting` count on it.
        static constexpr const char* frames[] = {"city_soldier_move_Zheng45_", "city_soldier_move_Bei45_",
                                                 "city_soldier_sit_Zheng45_", "city_soldier_sit_Bei45_"};
        for (int i = 0; i < 4; ++i) {
            figures_[i] = make<Image>(std::string(frames[i]) + "1.png");
            figures_[i]->setAnchor(0.5, 0.2);  // the feet
            figures_[i]->run(stage::forEver(stage::animate(gameTools::LoadFPSAni(frames[i]))));
        }
        // Starts between 0.2 and 0.8 of the way, so never at an end. On the first path 0.5 gives
        // (1750, 906).
        const double part = host::random(2, 8) / 10.0;
        setPosition(path.front.x + (path.back.x - path.front.x) * part,
                    path.front.y + (path.back.y - path.front.y) * part);
        walk(host::random(0, 1) != 0);
    }

private:
    enum { sitting = 2 };  // added to the index of the walking figure that faces the same way

    void show(int figure) {
        for (int i = 0; i < 4; ++i) figures_[i]->setVisible(i == figure);
    }

    void walk(bool toFront) {
        toFront_ = toFront;
        show(toFront ? 0 : 1);
        const Vec2 end = toFront ? path_.front : path_.back;
        // Time follows from the distance left, which keeps the speed even when he starts midway:
        // 34 points at 20 a second take 1.7 seconds.
        const double way = std::hypot(end.x - position().x, end.y - position().y);
        run(stage::sequence({stage::moveTo(way / path_.speed, end), stage::call([this] { arrive(); })}));
    }

    void arrive() {
        if (host::random(0, path_.sayOneIn - 1) != 0) return walk(!toFront_);
        show(sitting + (toFront_ ? 0 : 1));
        // Tips count from 1. With five of them, `next` is 6 after the last and goes back to 1
        // here.
        if (tips->next > static_cast<int>(g_data->city_tips.size())) tips->next = 1;
        homeMapLayer::showCitySoldierTips({position().x + 46, position().y + 30}, tips->next++, sayFor);
        // Waits as long as the tip is shown, then walks back the way he came.
        later(sayFor, [this] { walk(!toFront_); });
    }

    // Only a reference, so the path must outlive the walker; those in `paths` do.
    const Path& path_;
    std::array<Image*, 4> figures_{};
    bool toFront_ = false;
};

constexpr Vec2 fires[] = {{934, 1055}, {1071, 1028}, {950, 980},  {1091, 1026}, {994, 1063}, {862, 563}, {2370, 680},
                          {2937, 700}, {2462, 845},  {1686, 843}, {1206, 505},  {1924, 604}, {180, 548}};

}  // namespace

NodePtr homeMapTispSoldier::create() {
    // Loaded before the walkers, whose constructor already asks for their frames.
    stage::loadSheet("animeFps/city/city_move");
    auto people = std::make_shared<Node>();
    for (const Path& path : paths) people->make<Walker>(path);
    return people;
}

NodePtr homeMapFire::create() {
    auto city = std::make_shared<Node>();
    for (const Vec2 place : fires) {
        const auto fire = gameTools::LoadVelaAni("TongYongChengNeiHuo");
        fire->setPosition(place);
        city->add(fire);
        fire->play("ChengQiangHuo");
    }
    return city;
}
