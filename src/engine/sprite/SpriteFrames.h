#pragma once

#include "engine/object/Component.h"

#include <string>

namespace engine
{
/// The pictures that the sprite on its object can show, by number.
class SpriteFrames : public Component
{
public:
    std::vector<std::string> pictures;

    static void Describe(Fields<SpriteFrames>& fields);

    void SetFrame(int number);
};
}
