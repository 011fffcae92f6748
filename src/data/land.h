#pragma once
#include <string>
#include <vector>

// What the land of the big maps is made of. An area, 12 x 12 tiles, is drawn from one of a few templates.
struct AreaTemplate {
    std::string ground;  // a picture of the whole area
    struct Plant {
        double x{}, y{};  // in tiles; its lower middle stands there
        std::string picture;
    };
    std::vector<Plant> growth;  // what grows on open land
    struct Thing {
        int x{}, y{};
        std::string picture;
    };
    std::vector<Thing> layer_1;  // whatever stands there takes its tile

    bool takes(int x, int y) const;
};

namespace data {

const AreaTemplate& areaTemplate(int number);                      // "worldmap/mapRes/map_N.json"
int areaTemplateOf(const std::string& map, int areaX, int areaY);  // map: "world" and so on; 0 where none is set
void forgetLand();                                                 // the files are read anew; no template may be held

}  // namespace data
