// usage: pictures FOLDER [PART OF A NAME]
#include <cstdio>
#include <filesystem>

#include "stage/picture.h"
#include "stage/window.h"
#include "tests/pictures/gallery.h"
#include "tests/play/worlds.h"

// The list is built at the first call, so it is ready even when another file adds to it during
// static initialisation, whatever order the files come in.
std::vector<Screen>& screens() {
    static std::vector<Screen> all;
    return all;
}

int main(int argc, char** argv) {
    const std::filesystem::path folder = argc > 1 ? argv[1] : "pictures";
    const std::string wanted = argc > 2 ? argv[2] : "";
    std::filesystem::create_directories(folder);
    prepareProcess({ART, RES});
    stage::Window& window = stage::Window::open();

    int saved = 0;
    // The suffix keeps the two sizes apart, as in vip.png and vip-4to3.png.
    for (const auto& [suffix, size] : {std::pair{"", stage::Size{1280, 720}}, {"-4to3", stage::Size{1024, 768}}}) {
        window.resize(size);
        for (const Screen& screen : screens()) {
            // An empty wanted is found in every name, so leaving out the second argument shows all
            // screens.
            if (screen.name.find(wanted) == std::string::npos) continue;
            Play play(aGrownPlayer());
            screen.show(play);
            window.draw();
            saved += window.savePicture(folder / (screen.name + suffix + ".png"));
        }
    }
    std::printf("%d pictures in %s\n", saved, folder.c_str());
    std::puts("Shown as a seal, for want of a file:");
    for (const std::string& path : stage::sealedPictures()) std::printf("  %s\n", path.c_str());
    // A filter that matches nothing also ends with exit code 1.
    return testing::Test::HasFailure() || saved == 0;
}
