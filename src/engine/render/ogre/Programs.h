#pragma once

#include <OgrePrerequisites.h>

#include <map>
#include <string>

namespace engine
{
/// The shaders' programs, each compiled on first use, for each set of switches that is wanted.
class Programs
{
public:
    Programs(std::string folder, bool embedded) : folder(std::move(folder)), embedded(embedded) {}

    /// The file's name has the ending ".vert" or ".frag". Switches are "SHADOWS TEXTURE".
    Ogre::GpuProgramPtr Get(const std::string& file, const std::string& switches);

private:
    std::string Read(const std::string& file) const;

    std::string folder;
    bool embedded;
    std::map<std::string, Ogre::GpuProgramPtr> made;
};
}
