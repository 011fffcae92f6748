#pragma once

// Where a stronghold can be taken.
namespace strongholdFindView {
void open();
}
