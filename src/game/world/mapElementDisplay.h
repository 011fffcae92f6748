#pragma once
#include <memory>

#include "data/values.h"
#include "stage/widgets/image.h"
#include "state/map/mapRecords.h"

namespace data {
struct Map_Element;
}
class MapLayer;

// The pictures of elements. They are made anew whenever the element's record changes.

// The piece of an element that stands on one tile. Monsters, bosses and jade have a single animated piece.
class ElementBody : public stage::Image {
public:
    enum m_DisplayType { fixed = 1, dynamic };
    enum m_BackType { standby = 1, death };

    ElementBody(int piece, const data::Map_Element& row, const BuildServerData& build);  // `piece` counts from 0
    ElementBody(int piece, const data::Map_Element& row, const data::Ints& sprites);     // with these pictures

    m_DisplayType displayType() const { return type_; }
    // Whether a monster is seen there, and not only the empty edge of its picture.
    bool isMonsterAt(stage::Vec2 worldPosition) const;
    void playStandby();
    void playAttack(m_BackType then);
    void playDeath();
    void playAttackEffect(stage::Vec2 from);  // blows that hit a boss from that direction; others show none

private:
    void play(int sprite, int times, std::function<void()> then);

    m_DisplayType type_ = fixed;
    const data::Map_Element& row_;
};

// Nodes that an element adds to the map's other layers: effects below, around and above it, and its title. Each may be
// null.
struct ElementDress {
    stage::NodePtr low, mid, top, title;
};

// The plates above an element: name, level, owner and a boss's life. Null for elements without any.
namespace worldMapLayer_buildTitle {
stage::NodePtr create(const MapLayer& map, const BuildServerData& build, const data::Map_Element& row);
// Fills the plate "worldmap_Upgrade" with the flag and rank of the element's owner, and with `name` in the owner's
// colour.
void fillPlate(stage::Node& plate, const MapLayer& map, const BuildServerData& build, const std::string& name);
}  // namespace worldMapLayer_buildTitle

// A centred number whose digits are cut from one picture, in which the glyphs stand side by side, beginning with
// `first`.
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

// The effects of an element: fire, shield, seal, countdown, and the ring that shows its reach.
namespace worldMapLayer_buildEffect {
ElementDress create(const MapLayer& map, const BuildServerData& build, const data::Map_Element& row);
stage::NodePtr createRange(const MapLayer& map, const BuildServerData& build, const data::Map_Element& row, bool ours);
// Shows or hides the ring of a tower's reach. `top` may be null or have no ring.
void showRange(stage::Node* top, bool shown);
}  // namespace worldMapLayer_buildEffect
