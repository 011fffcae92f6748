/*
 * Turns saved numbers into volumes, a frame interval, sound switches and a picture depth;
 * g_saveCache, g_gameManager and g_musicManager must be set before either function runs.
 */
#include "core/settings.h"

#include "core/gameManager.h"
#include "core/musicManager.h"
#include "core/saveCache.h"
#include "stage/picture_depth.h"
#include "stage/sound.h"

void applyPowerSave() {
    const bool saves = g_saveCache->number("power_save") != 0;
    const double volume = saves ? 0.1 : 1.0;
    stage::sound::setMusicVolume(volume);
    stage::sound::setEffectsVolume(volume);
    g_gameManager->frameInterval = saves ? 1.0 / 30 : 1.0 / 60;
}

void initSettingForMain() {
    applyPowerSave();
    // Just the value 1 opens music or effects; 0 or another number closes them.
    g_saveCache->number("sound_music") == 1 ? g_musicManager->openMusic() : g_musicManager->closeMusic();
    g_saveCache->number("sound_sound") == 1 ? g_musicManager->openEffects() : g_musicManager->closeEffects();
    stage::setPictureDepth(g_saveCache->number("texture4_save") == 1, g_saveCache->number("textureFS_save") == 1);
}
