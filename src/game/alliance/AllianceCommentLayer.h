#pragma once

// The message board of the alliance.
namespace AllianceCommentLayer {
void open();
}
