#pragma once
#include <string>
#include <vector>

// The ground of the big maps. Each area of 12 x 12 tiles is drawn from one of a few templates.
struct AreaTemplate {
    std::string ground;  // a picture of the whole area
    struct Plant {
        double x{}, y{};  // position of the lower middle, in tiles
        std::string picture;
    };
    std::vector<Plant> growth;  // plants on open land
    struct Thing {
        int x{}, y{};
        std::string picture;
    };
    std::vector<Thing> layer_1;  // things that occupy their tile

    bool takes(int x, int y) const;
};

namespace data {

const AreaTemplate& areaTemplate(int number);                      // "worldmap/mapRes/map_N.json"
int areaTemplateOf(const std::string& map, int areaX, int areaY);  // `map` is "world" and so on; 0 if none is set
// Makes the files be read again; no template may be in use.
void forgetLand();

}  // namespace data
