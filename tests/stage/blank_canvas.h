/*
 * Stands in for a real canvas where code that draws should run through its calls without a window
 * or graphics behind it.
 */
#pragma once
#include "stage/canvas.h"

// A canvas that draws nothing. Everything counts as being on the screen.
class BlankCanvas : public stage::Canvas {
public:
    void enter(const stage::Transform&, stage::Color, std::string_view) override {}
    // Claims success for each name, so a caller that asks this canvas does not learn of a missing
    // picture.
    bool load(std::string_view) override { return true; }
    // A caller that skips what lies off the screen finds nothing to skip here, so its drawing code
    // still runs.
    bool offScreen(const stage::Transform&, stage::Size) const override { return false; }
    void picture(const stage::PicturePtr&, const stage::Rect&, bool, bool) override {}
    void part(const stage::PicturePtr&, const stage::Rect&, const stage::Rect&) override {}
    void nine(const stage::PicturePtr&, const stage::Rect&, const stage::Insets&) override {}
    void box(const stage::Box&, const stage::Rect&) override {}
    void text(const stage::TextBlock&, const stage::TextStyle&, stage::Vec2) override {}
    void triangles(const stage::PicturePtr&, std::span<const stage::Vertex2>) override {}
    void clip(const stage::Rect&) override {}
    void unclip() override {}
    void uniform(std::string_view, std::span<const float>) override {}
    void sampler(std::string_view, const stage::PicturePtr&) override {}
};
