/*
 * Instantiates rowsOf for the records that name pictures, animations, particles and sounds, so
 * that other files can link to it.
 */
#include "data/presentation.h"

#include "data/fields.h"

namespace data {

template Rows rowsOf<Sprite>();
template Rows rowsOf<GeneralAnims>();
template Rows rowsOf<SkillAnims>();
template Rows rowsOf<BuffAnims>();
template Rows rowsOf<Sounds>();
template Rows rowsOf<ParticleAnims>();
template Rows rowsOf<Plist>();
template Rows rowsOf<Frames>();

}  // namespace data
