#pragma once

#include <OgrePrerequisites.h>

#include <map>
#include <string>

namespace engine
{
/// Shader programs, each compiled on first use for a set of switches.
class Programs
{
public:
    explicit Programs(bool embedded) : embedded(embedded) {}

    /// From content/shaders: "lit.vert" or "lit.frag", with switches like "SHADOWS TEXTURE".
    Ogre::GpuProgramPtr Get(const std::string& file, const std::string& switches);

private:
    bool embedded;
    std::map<std::string, Ogre::GpuProgramPtr> made;
};
}
