// The study hall, where idle generals gain experience. No building of today's city leads there.
#pragma once

namespace studyHall {
void open();
}
