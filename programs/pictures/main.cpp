// usage: pictures FOLDER [PART OF A NAME]
// pictures --readme FOLDER     saves the pictures that the README shows, small enough to be committed
#include <SDL2/SDL_image.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <string_view>

#include "programs/checkout.h"
#include "stage/picture.h"
#include "stage/window.h"
#include "tests/pictures/gallery.h"
#include "tests/play/complaints.h"
#include "tests/play/worlds.h"

namespace {

// Must match names in screens(), or renewReadme reports failure.
constexpr const char* inReadme[] = {"city", "game_marches", "panel_guild_2_attack", "arena_duel_aiming"};

// Goes by way of a full PNG, which is read back, saved as a JPG and then deleted, whether or not
// the JPG worked.
bool saveSmall(stage::Window& window, const std::filesystem::path& folder, const std::string& name) {
    const std::string whole = folder / (name + ".png"), small = folder / (name + ".jpg");
    if (!window.savePicture(whole)) return false;
    SDL_Surface* picture = IMG_Load(whole.c_str());
    constexpr int quality = 80;
    // A picture that couldn't be loaded is null: it counts as not saved, and SDL_FreeSurface
    // accepts it.
    const bool saved = picture && IMG_SaveJPG(picture, small.c_str(), quality) == 0;
    SDL_FreeSurface(picture);
    std::filesystem::remove(whole);
    return saved;
}

int renewReadme(stage::Window& window, const std::filesystem::path& folder) {
    int saved = 0;
    for (const Screen& screen : screens()) {
        if (std::ranges::find(inReadme, screen.name) == std::end(inReadme)) continue;
        // A new game for each screen, so that nothing one screen did shows up in the next.
        Play play(aGrownPlayer());
        screen.show(play);
        window.draw();
        saved += saveSmall(window, folder, screen.name);
    }
    // The result is the exit code: 0 only if all the listed pictures were saved. A name that no
    // screen has leaves the count short.
    return saved == std::ssize(inReadme) ? 0 : 1;
}

void listFallbacks(const Complaints& complaints) {
    std::map<std::filesystem::path, std::string> sealed;  // names by folder
    // Groups the names by folder without folder or ending, so a/x.png and a/y.png become one line,
    // "a/: x y".
    for (const std::filesystem::path path : stage::sealedPictures())
        sealed[path.parent_path()] += " " + path.stem().string();
    std::puts("Shown as a seal, for want of a file:");
    for (const auto& [folder, names] : sealed) std::printf("  %s/:%s\n", folder.c_str(), names.c_str());
    std::printf("Raw text keys, missing animations and sounds, errors: %zu\n", complaints.all().size());
    for (const std::string& complaint : complaints.all()) std::printf("  %s\n", complaint.c_str());
}

}  // namespace

int main(int argc, char** argv) {
    const bool readme = argc > 2 && argv[1] == std::string_view("--readme");
    const std::filesystem::path folder = readme ? argv[2] : argc > 1 ? argv[1] : "pictures";
    // Empty without a second argument, and an empty text is found in every name, so all screens
    // are saved. With "guild", panel_guild_2_attack is among those that match.
    const std::string wanted = argc > 2 ? argv[2] : "";
    std::filesystem::create_directories(folder);
    prepareProcess({checkout::art(), checkout::res()});
    stage::Window& window = stage::Window::open();
    if (readme) return renewReadme(window, folder);

    // Made before the first screen is shown, so that it is there for whatever the screens complain
    // about; listFallbacks prints it at the end.
    const Complaints complaints;
    int saved = 0;
    // Takes the screens once in each shape, and the suffix keeps the files apart: city.png and
    // city-4to3.png.
    for (const auto& [suffix, size] : {std::pair{"", stage::Size{1280, 720}}, {"-4to3", stage::Size{1024, 768}}}) {
        window.resize(size);
        for (const Screen& screen : screens()) {
            if (screen.name.find(wanted) == std::string::npos) continue;
            Play play(aGrownPlayer());
            screen.show(play);
            window.draw();
            saved += window.savePicture(folder / (screen.name + suffix + ".png"));
        }
    }
    std::printf("%d pictures in %s\n", saved, folder.c_str());
    listFallbacks(complaints);
    // Also fails if nothing was saved, such as when no screen's name contains the wanted part.
    return testing::Test::HasFailure() || saved == 0;
}
