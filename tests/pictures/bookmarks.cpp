/*
 * Pictures the windows for bookmarks and for jumping to a tile, each given 0.3 seconds to open.
 */
#include "core/sceneManager.h"
#include "doors/mapwindows.h"
#include "tests/pictures/gallery.h"

namespace bookmarks_pictures {

SCREEN(bookmarks) {
    collectLayer::open();
    play.wait(0.3);
}

SCREEN(bookmark_new) {
    collectLayer::add({612, 604});
    play.wait(0.3);
}

SCREEN(jump_to_tile) {
    jumpMapLayer::open();
    play.wait(0.3);
}

}  // namespace bookmarks_pictures
