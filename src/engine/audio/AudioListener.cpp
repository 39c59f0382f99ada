/*
 * Defines the one file-local Registered object for AudioListener, whose class is header-only.
 */
#include "AudioListener.h"

namespace engine
{
namespace
{
const Registered<AudioListener> registered;
}
}
