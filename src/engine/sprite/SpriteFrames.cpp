/*
 * Turns a frame number into a picture name for the sprite on the same object.
 */
#include "SpriteFrames.h"

#include "Sprite.h"

namespace engine
{
namespace
{
const Registered<SpriteFrames> registered;
}

void SpriteFrames::Describe(Fields<SpriteFrames>& fields) { fields.Add("pictures", &SpriteFrames::pictures); }

// A negative number becomes a huge index, so at() throws for it too.
void SpriteFrames::SetFrame(int number) { Get<Sprite>()->SetPictureName(pictures.at(std::size_t(number))); }
}
