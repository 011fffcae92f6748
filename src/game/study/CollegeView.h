#pragma once

// Where generals study.
namespace CollegeView {
void open();
}
