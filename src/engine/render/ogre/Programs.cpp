/*
 * Builds shader programs from text files and keeps them by file and switches. Get puts the version
 * and the switches in front of the text, which Read assembles with its includes, and compiles the
 * whole.
 */
#include "Programs.h"

#include "engine/data/Log.h"
#include "engine/data/ResourceStore.h"

#include <OgreHighLevelGpuProgram.h>
#include <OgreHighLevelGpuProgramManager.h>

#include <sstream>

namespace engine
{
namespace
{
/// Reads a shader with the files that it includes.
std::string Read(const std::string& name)
{
    const std::shared_ptr<std::string> source = Resources().Load<std::string>("shaders/" + name);
    if (!source)
    {
        Log().Error("The shader \"" + name + "\" is missing");
        return "";
    }
    std::istringstream lines(*source);
    std::string text, line;
    // The name starts after the 10 characters of the directive and loses its ending: from
    // "fog.glsl" remains "fog". Includes may be nested but not circular, as nothing would end the
    // recursion.
    while (std::getline(lines, line))
        if (line.starts_with("#include \""))
            text += Read(line.substr(10, line.rfind(".glsl") - 10));
        else
            text += line + "\n";
    return text;
}
}

Ogre::GpuProgramPtr Programs::Get(const std::string& file, const std::string& switches)
{
    // The order of the switches counts: swapped, they make a second program.
    Ogre::GpuProgramPtr& program = made[file + " " + switches];
    if (program)
        return program;

    // GLSL wants the version before everything else, so the switches follow it.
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
    // Stored even after an error, which is thus logged only once.
    return program = made;
}
}
