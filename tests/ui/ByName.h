#pragma once

#include "engine/data/Json.h"
#include "engine/object/World.h"
#include "engine/scene/ValueReader.h"

#include <gtest/gtest.h>

namespace Trevalo
{
/// Adds a component by its class name to an inactive object, with settings in the format of a scene file.
inline engine::Component& AddByName(engine::SceneObject& object, const std::string& name, const std::string& settings)
{
    const engine::Type* type = engine::Type::Find(name);
    if (!type)
        throw std::runtime_error("no class " + name);
    engine::Component* component = object.Add(*type);
    engine::ValueReader reader;
    reader.ReadFields(type->fields(), component, engine::Json::Parse(settings), name);
    EXPECT_EQ(reader.errors, std::vector<std::string>());
    return *component;
}
}
