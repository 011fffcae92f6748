#pragma once

// Put the saved settings of g_saveCache into effect on this device.
void initSettingForMain();  // all settings, at start
void applyPowerSave();      // after a change of "power_save": quieter, and half as many frames
