#pragma once

// The study hall, where idle generals gain experience.
namespace studyHall {
void open();
}
