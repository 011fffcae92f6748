#pragma once
#include <memory>

#include "data/values.h"
#include "stage/widgets/image.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}
class MapLayer;

// How elements of a map look. All are made anew whenever their record changes.

// One tile's piece of an element. Monsters, bosses and treasures consist of one that moves.
class ElementBody : public stage::Image {
public:
    enum m_DisplayType { fixed = 1, dynamic };
    enum m_BackType { standby = 1, death };

    ElementBody(int piece, const data::Map_Element& row, const BuildServerData& build);  // pieces count from 0
    ElementBody(int piece, const data::Map_Element& row, const data::Ints& sprites);  // in another look than its usual

    m_DisplayType displayType() const { return type_; }
    void playStandby();
    void playAttack(m_BackType then);
    void playDeath();
    void playAttackEffect(stage::Vec2 from);  // a boss is hit from there; nothing for others

private:
    void play(int sprite, int times, std::function<void()> then);

    m_DisplayType type_ = fixed;
    const data::Map_Element& row_;
};

// What an element has beside its body: for each of these layers of the map one node, or nothing.
struct ElementDress {
    stage::NodePtr low, mid, top, title;
};

// Name, level, owner and, of a boss, his life, standing upright over the element; nothing for those that have none.
namespace worldMapLayer_buildTitle {
stage::NodePtr create(const MapLayer& map, const BuildServerData& build, const data::Map_Element& row);
// Fills the plate "worldmap_Upgrade" with the flag and rank of the element's owner, and with `name` in his colour.
void fillPlate(stage::Node& plate, const MapLayer& map, const BuildServerData& build, const std::string& name);
}  // namespace worldMapLayer_buildTitle

// A number, around its middle, in glyphs that stand side by side in one picture from `first` on.
class Digits : public stage::Node {
public:
    struct Font {
        const char* picture;
        char first;
        int glyphs;
        stage::Size glyph;
    };
    Digits(std::string text, const Font& font);

    const std::string& text() const { return text_; }

private:
    void draw(stage::Canvas& canvas) override;

    std::string text_;
    Font font_;
    stage::PicturePtr picture_;
};

// Fire, shields, seals, countdowns, rings.
namespace worldMapLayer_buildEffect {
ElementDress create(const MapLayer& map, const BuildServerData& build, const data::Map_Element& row);
stage::NodePtr createRange(const MapLayer& map, const BuildServerData& build, const data::Map_Element& row, bool ours);
// Shows how far a tower reaches, or no longer; does nothing for what has no ring.
void showRange(stage::Node* top, bool shown);
}  // namespace worldMapLayer_buildEffect
