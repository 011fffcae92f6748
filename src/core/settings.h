#pragma once

// What the saved settings of g_saveCache do to this device.
void initSettingForMain();  // all of them, at start
void applyPowerSave();      // after a change of "power_save": quieter, and half as many frames
