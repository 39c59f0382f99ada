/*
 * Reads the settings from the content, exchanges the address, and lays the result over the same
 * path, so it must run before anything reads them.
 */
#pragma once

#include "engine/TestContent.h"
#include "engine/data/Text.h"

namespace Trevalo
{
/// Replaces the publisher's addresses in the shipped settings.
inline void UseServers(const std::string& address)
{
    const engine::ContentBytes settings = engine::OpenContent()->Read("Hubrex/Editor/editorConfig.xml");
    const std::string text(reinterpret_cast<const char*>(settings.bytes.data()), settings.bytes.size());
    engine::TestContent::Use({{"Hubrex/Editor/editorConfig.xml", engine::ReplaceAll(text, "http://127.0.0.1:8721", address)}});
}
}
