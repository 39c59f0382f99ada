#include "Programs.h"

#include "engine/data/Log.h"

#include <OgreHighLevelGpuProgram.h>
#include <OgreHighLevelGpuProgramManager.h>

#include <fstream>
#include <sstream>

namespace engine
{
std::string Programs::Read(const std::string& file) const
{
    std::ifstream input(folder + "/" + file);
    if (!input)
        Log().Error("The shader file " + folder + "/" + file + " is missing");
    std::string text, line;
    while (std::getline(input, line))
        if (line.starts_with("#include \""))
            text += Read(line.substr(10, line.rfind('"') - 10));
        else
            text += line + "\n";
    return text;
}

Ogre::GpuProgramPtr Programs::Get(const std::string& file, const std::string& switches)
{
    Ogre::GpuProgramPtr& program = made[file + " " + switches];
    if (program)
        return program;

    std::string source = embedded ? "#version 300 es\nprecision highp float;\n" : "#version 330 core\n";
    std::istringstream words(switches);
    for (std::string word; words >> word;)
        source += "#define " + word + "\n";
    const bool vertex = file.ends_with(".vert");
    const Ogre::HighLevelGpuProgramPtr made = Ogre::HighLevelGpuProgramManager::getSingleton().createProgram(
        file + " " + switches, Ogre::RGN_INTERNAL, embedded ? "glsles" : "glsl",
        vertex ? Ogre::GPT_VERTEX_PROGRAM : Ogre::GPT_FRAGMENT_PROGRAM);
    made->setSource(source + Read(file));
    made->load();
    if (made->hasCompileError())
        Log().Error("The shader " + file + " can't be compiled with \"" + switches + "\"");
    return program = made;
}
}
