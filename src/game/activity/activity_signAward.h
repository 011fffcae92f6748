#pragma once

// The gifts for signing in day by day.
namespace activity_signAward {
void open();
}
