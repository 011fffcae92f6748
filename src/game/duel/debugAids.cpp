/*
 * Helps whoever edits the duel's tables, by drawing outlines and showing messages. Everything
 * depends on the debug flag of the version config: without it no outline is added and no message
 * appears, so callers needn't test it. The checks only report; they neither change values nor stop
 * the caller.
 */
#include "game/duel/debugAids.h"

#include "core/versionConfig.h"
#include "data/duel.h"
#include "kit/airBox.h"
#include "stage/canvas.h"

namespace duel::debugAids {
namespace {

constexpr int aboveAll = 999999999;

class Outline : public Node {
public:
    Outline(const std::vector<Point>& points, Color color) {
        for (std::size_t i = 0; i < points.size(); ++i) {
            // The remainder closes the shape: with four points, the last edge runs from point 3 to
            // point 0.
            const Point from = points[i], to = points[(i + 1) % points.size()];
            const Point side = heading(directionOf(to - from) + 90);
            // Two triangles per edge form a strip with the edge along its middle.
            for (const Point corner : {from - side, to - side, to + side, from - side, to + side, from + side})
                corners_.push_back({vec(corner), {}, color});
        }
    }

private:
    void draw(stage::Canvas& canvas) override { canvas.triangles(nullptr, corners_); }
    std::vector<stage::Vertex2> corners_;
};

void toast(const std::string& text, Ctp ctp = Ctp::error) {
    if (versionConfig().debug) g_airBox->show(text, ctp);
}

}  // namespace

void outlineFloor(Node& field, const data::Duel_map_para& floor) {
    if (!versionConfig().debug) return;
    std::vector<Point> corners;
    // The list holds x and y in turn. An odd number at the end is ignored, so seven numbers give
    // three corners.
    for (std::size_t i = 0; i + 1 < floor.move_range.size(); i += 2)
        corners.push_back({static_cast<double>(floor.move_range[i]), static_cast<double>(floor.move_range[i + 1])});
    field.add(std::make_shared<Outline>(corners, Color{0, 255, 0, 255}), aboveAll);
}

void outlineBody(Node& figure) {
    if (!versionConfig().debug) return;
    std::vector<Point> circle;
    // Sixty points, the last at 354 degrees; Outline joins it to the first.
    for (int angle = 0; angle < 360; angle += 6) circle.push_back(heading(angle) * m_RoleRadius);
    figure.add(std::make_shared<Outline>(circle, Color{255, 0, 255, 128}), aboveAll);
}

void checkReach(const Reach& reach) {
    if (reach.angle > 360) toast("攻击范围超过360！检查配置！");
    // The smallest of width, far limit and angle decides, so a reach from 50 to 51 is reported for
    // its width of 1. Both messages can appear for one reach.
    if (std::min({reach.max - reach.min, reach.max, reach.angle}) < 2)
        toast("攻击距离或角度不符合正常逻辑！检查配置！");
}

void missingClip(std::string_view kind, std::string_view path, std::string_view clip) {
    toast("错误：" + std::string(kind) + " " + std::string(path) + " 没有动作 " + std::string(clip) +
          " 默认将不播放。");
}

void missingAttackFrame(std::string_view path) {
    toast("警告：特效 " + std::string(path) + " 没有攻击帧，默认将动画最后一帧作为攻击帧。", Ctp::warning);
}

}  // namespace duel::debugAids
