#include "data/presentation.h"

#include "data/fields.h"

namespace data {

template Fields fieldsOf<Sprite>();
template Fields fieldsOf<GeneralAnims>();
template Fields fieldsOf<SkillAnims>();
template Fields fieldsOf<BuffAnims>();
template Fields fieldsOf<Sounds>();
template Fields fieldsOf<ParticleAnims>();
template Fields fieldsOf<Plist>();
template Fields fieldsOf<Frames>();

}  // namespace data
