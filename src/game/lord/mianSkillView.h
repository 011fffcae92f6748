#pragma once

// The lord's active skills.
namespace mianSkillView {
void createLayer();
}
